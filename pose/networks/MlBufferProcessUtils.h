#pragma once

#include <opencv2/core/mat.hpp>

#include <span>

struct TensorDescription;

// Between the plain numbers of a network and images.
namespace MlBufferProcessUtils {

// Tensors have batch, rows, columns and channels; those of fewer dimensions are a row of numbers.
std::vector<float> CreateBuffer(const TensorDescription& tensorInfo);
cv::Mat CreateMat(const TensorDescription& tensorInfo);

template <class T> bool ValidateBufferAndMatDimension(std::span<const T> buffer, const cv::Mat& mat) {
    return buffer.size() == mat.total() * std::size_t(mat.channels());
}

// Row by row, all channels of a pixel together. An image of another size stays as it is: false.
bool LoadFloatArrayToMat(std::span<const float> dataArray, cv::Mat& mat);

// Three floats for each pixel of an RGBA frame, from -1 to 1.
void ConvertRgbaFrameToMobileNetInputFormat(
    const cv::Mat& frame, cv::Mat& outFrame, cv::Size targetInputSize);

} // namespace MlBufferProcessUtils
