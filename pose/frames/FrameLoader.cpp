/*
 * Cuts the middle out of a picture, scales it, then turns it and flips it, in that order.
 * LoadProcessFrame passes its settings to the static EditProcessFrame and reuses one output Mat;
 * the two AspectFill functions work out which part to cut.
 */
#include "pose/frames/FrameLoader.h"

#include "engine/render/Image.h"
#include "pose/common/BasicUtils.h"
#include "pose/common/ConfigurableInt.h"

#include <opencv2/imgproc.hpp>

const cv::Mat& FrameLoader::LoadProcessFrame(const Image& picture) {
    // Wraps the picture's bytes without a copy, so it must not outlive this call.
    const cv::Mat rawFrame(picture.size().y, picture.size().x, CV_8UC4,
        const_cast<std::uint8_t*>(picture.bytes().data())); // only read
    EditProcessFrame(rawFrame, outputFrame_, settings_.targetSize, settings_.shouldMirrorFrame,
        settings_.shouldUnSideDownFrame, settings_.extraRotation ? settings_.extraRotation->value : 0);
    return outputFrame_;
}

void FrameLoader::EditProcessFrame(const cv::Mat& rawFrame, cv::Mat& outputFrame, cv::Size targetSize,
    bool shouldMirror, bool shouldTurnUpsideDown, int rotationAngle) {
    // Brings the angle into 0 to 359: -90 becomes 270, 450 becomes 90.
    const int angle = (rotationAngle % 360 + 360) % 360;
    const bool isSideways = angle == 90 || angle == 270;
    // The quarter turn below swaps the sides, so a target of 360 x 640 is first made as 640 x 360.
    const cv::Size size = isSideways ? cv::Size(targetSize.height, targetSize.width) : targetSize;
    const cv::Rect roi = AspectFillRoi(double(size.height) / size.width, rawFrame.size());
    cv::resize(rawFrame(roi), outputFrame, size);

    if (isSideways)
        cv::rotate(
            outputFrame, outputFrame, angle == 90 ? cv::ROTATE_90_CLOCKWISE : cv::ROTATE_90_COUNTERCLOCKWISE);
    const bool isHalfTurn = angle == 180; // a flip both ways
    // Two flips the same way cancel out: a mirrored half turn leaves just the flip upside down.
    BasicUtils::FlipFrame(outputFrame, shouldMirror != isHalfTurn, shouldTurnUpsideDown != isHalfTurn);
}

cv::Size2d FrameLoader::AspectFillSize(double ratio, cv::Size2d inputSize) {
    return {std::min(inputSize.width, inputSize.height / ratio),
        std::min(inputSize.width * ratio, inputSize.height)};
}

cv::Rect FrameLoader::AspectFillRoi(double ratio, cv::Size inputSize) {
    const cv::Size2d size = AspectFillSize(ratio, inputSize);
    return {cvRound((inputSize.width - size.width) * 0.5), cvRound((inputSize.height - size.height) * 0.5),
        cvRound(size.width), cvRound(size.height)};
}
