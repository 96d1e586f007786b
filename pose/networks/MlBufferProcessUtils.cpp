/*
 * Makes buffers and images to fit a tensor, copies floats between them, and turns camera frames
 * into network input.
 */
#include "pose/networks/MlBufferProcessUtils.h"

#include "engine/nn/Network.h"

#include <opencv2/imgproc.hpp>

namespace MlBufferProcessUtils {

std::vector<float> CreateBuffer(const TensorDescription& tensorInfo) {
    return std::vector<float>(tensorInfo.elementCount());
}

cv::Mat CreateMat(const TensorDescription& tensorInfo) {
    const std::vector<int>& shape = tensorInfo.shape;
    if (shape.size() == 4)
        return cv::Mat(shape[1], shape[2], CV_32FC(shape[3]));
    return cv::Mat(1, int(tensorInfo.elementCount()), CV_32F);
}

bool LoadFloatArrayToMat(std::span<const float> dataArray, cv::Mat& mat) {
    if (!ValidateBufferAndMatDimension(dataArray, mat))
        return false;
    // One copy for all rows needs an image without gaps between them, as CreateMat makes it.
    std::copy(dataArray.begin(), dataArray.end(), mat.ptr<float>());
    return true;
}

void ConvertRgbaFrameToMobileNetInputFormat(
    const cv::Mat& frame, cv::Mat& outFrame, cv::Size targetInputSize) {
    // Shares the frame's pixels. Resizing to another size allocates new memory, so the frame stays
    // unchanged.
    cv::Mat resized = frame;
    if (frame.size() != targetInputSize)
        cv::resize(frame, resized, targetInputSize);
    cv::Mat withoutAlpha;
    cv::cvtColor(resized, withoutAlpha, cv::COLOR_RGBA2RGB);
    // Maps 0 to -1 and 255 to 1.
    withoutAlpha.convertTo(outFrame, CV_32F, 1 / 127.5, -1);
}

} // namespace MlBufferProcessUtils
