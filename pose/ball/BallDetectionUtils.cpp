/*
 * Picks the part of the frame to search, runs the detector on it and maps the boxes back.
 * DetectBalls chains the two other functions and makes the region square in between, as the
 * network's input is.
 */
#include "pose/ball/BallDetectionUtils.h"

#include "pose/ball/BallDetector.h"
#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"

#include <opencv2/core.hpp>

namespace BallDetectionUtils {

cv::Rect2d ComputeBallDetectionRoi(cv::Size frameSize, const PlayerPose* playerPose) {
    const cv::Rect2d wholeFrame(0, 0, frameSize.width, frameSize.height);
    if (!playerPose || !playerPose->pose || !playerPose->pose->rawBox)
        return wholeFrame;
    const Pose& pose = *playerPose->pose;
    // 67 * 1.8 = 120.6 inches, so a player at 2 pixels per inch gets a square of about 241 pixels.
    const double side =
        pose.pixelsPerInch * kEstimatedHeightInInches * kHeightScaleRateForBallDetectionRoiEdge;
    const cv::Rect2d region =
        BasicUtils::CreateRect(OpenCVUtils::Center(*pose.rawBox), {side, side}) & wholeFrame;
    // In a frame of 256x144, a tenth is 3686 pixels. At 0.5 pixels per inch the square has only
    // 60.3² = 3636, so the whole frame is searched.
    return region.area() > 0.1 * wholeFrame.area() ? region : wholeFrame;
}

ObjectDetectionResult DetectBallsInRoi(
    const cv::Mat& frame, BallDetector& ballDetector, const cv::Rect2d& roi) {
    if (frame.empty())
        return {};
    ObjectDetectionResult result =
        ballDetector.Predict(BasicUtils::GetRoiWithPadding(frame, OpenCVUtils::ToRect2i(roi)));
    // A region 256 pixels wide has a scale of 2: a box 8 wide at x = 64 becomes 16 wide, 128 from
    // the region's left edge.
    const double xScale = roi.width / BallDetector::mlInputSize;
    const double yScale = roi.height / BallDetector::mlInputSize;
    for (auto& [rect, score] : result)
        rect = {roi.x + xScale * rect.x, roi.y + yScale * rect.y, xScale * rect.width, yScale * rect.height};
    return result;
}

ObjectDetectionResult DetectBalls(
    const cv::Mat& frame, BallDetector& ballDetector, const PlayerPose* playerPose) {
    const cv::Rect2d region = ComputeBallDetectionRoi(frame.size(), playerPose);
    // The longer side counts, so nothing of the region is lost. A whole frame of 256x144 becomes
    // 256x256 from y = -56, and the padding fills the rest.
    const double side = std::max(region.width, region.height);
    return DetectBallsInRoi(
        frame, ballDetector, BasicUtils::CreateRect(OpenCVUtils::Center(region), {side, side}));
}

} // namespace BallDetectionUtils
