#include "pose/networks/MlBufferProcessUtils.h"

#include <opencv2/imgproc.hpp>

namespace MlBufferProcessUtils {

bool LoadFloatArrayToMat(std::span<const float> dataArray, cv::Mat& mat) {
    if (!ValidateBufferAndMatDimension(dataArray, mat))
        return false;
    std::copy(dataArray.begin(), dataArray.end(), mat.ptr<float>());
    return true;
}

void ConvertRgbaFrameToMobileNetInputFormat(
    const cv::Mat& frame, cv::Mat& outFrame, cv::Size targetInputSize) {
    cv::Mat resized = frame;
    if (frame.size() != targetInputSize)
        cv::resize(frame, resized, targetInputSize);
    cv::Mat withoutAlpha;
    cv::cvtColor(resized, withoutAlpha, cv::COLOR_RGBA2RGB);
    withoutAlpha.convertTo(outFrame, CV_32F, 1 / 127.5, -1);
}

} // namespace MlBufferProcessUtils
