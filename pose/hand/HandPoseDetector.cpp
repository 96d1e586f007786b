/*
 * Finds a hand by cutting out a square around its box, turning that so that the forearm points up,
 * and giving it to the landmark network. The nodes come back in pixels of the turned square, so
 * they are turned back and then moved to the square's place in the frame. Without a box, a wrist
 * or an elbow there is no pose.
 */
#include "pose/hand/HandPoseDetector.h"

#include "pose/body/Pose.h"
#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/hand/HandPoseDrawingUtils.h"

#include <opencv2/imgproc.hpp>

HandPoseDetector::HandPoseDetector(bool enablePerformanceLogs)
    : handLandmarkDetector_("hand_landmark", ProcessorType::GPU),
      benchmarkTimer_("HandPose", enablePerformanceLogs) {}

// Twice and a half the size of the hand, in whole pixels.
static cv::Rect RegionAround(const cv::Rect2d& handBox) {
    // Just the width counts: a box of 40 x 40 at (30, 30) gives 100 x 100 at (0, 0).
    const double side = 2.5 * handBox.width;
    return OpenCVUtils::ToRect2i(BasicUtils::CreateRect(OpenCVUtils::Center(handBox), {side, side}));
}

// Turns the forearm upright, in degrees.
static double AngleOf(const cv::Point2d& forearm) {
    const cv::Point2d direction = OpenCVUtils::Unit(forearm);
    // The y axis points down, so -y is the cosine of the angle to upright. Rounding can push it
    // just past 1, where acos gives NaN. A forearm to the right, (1, 0), gives 90, which OpenCV
    // turns counterclockwise, so it ends up pointing up.
    const double angle = std::acos(std::clamp(-direction.y, -1.0, 1.0)) * 180 / M_PI;
    return direction.x > 0 ? angle : -angle;
}

HandPoseDetection HandPoseDetector::DetectHandPose(
    const cv::Mat& frame, const Pose& pose, int handIndex, bool outputDebugFrame) {
    HandPoseDetection detection {.handIndex = handIndex};
    const std::optional<cv::Rect2d>& handBox = pose.handBoxes.at(handIndex);
    const PoseNode& wrist = *pose.WristList().at(handIndex);
    const PoseNode& elbow = *pose.ElbowList().at(handIndex);
    if (!handBox || !wrist.isDetected || !elbow.isDetected)
        return detection;
    const cv::Rect region = RegionAround(*handBox);
    // If wrist and elbow coincide, there is no direction to turn by.
    const cv::Point2d forearm = wrist.ToPoint() - elbow.ToPoint();
    if (region.empty() || forearm == cv::Point2d())
        return detection;

    benchmarkTimer_.Record("preprocess");
    const cv::Mat crop = BasicUtils::GetRoiWithPadding(frame, region);
    const cv::Point2f center(float(crop.cols) * 0.5f, float(crop.rows) * 0.5f);
    const cv::Mat turn = cv::getRotationMatrix2D(center, AngleOf(forearm), 1);
    cv::Mat upright;
    // Goes into a new Mat, so drawing on it below cannot change the frame.
    cv::warpAffine(crop, upright, turn, crop.size());

    detection.handPose = handLandmarkDetector_.Detect(upright, benchmarkTimer_);
    benchmarkTimer_.Record("post process");
    if (detection.handPose) {
        // Draw before the nodes are moved: here they still match the turned picture.
        if (outputDebugFrame)
            HandPoseDrawingUtils::DrawPose(upright, *detection.handPose, 4, std::nullopt, 2);
        detection.debugImage = upright;
        cv::Mat turnBack;
        cv::invertAffineTransform(turn, turnBack);
        // First the turn, then the offset, as the turn is about the middle of the crop. With a
        // region of 100 x 100 at (200, 100), a node at (50, 50) stays there and then lands on
        // (250, 150).
        detection.handPose->ApplyTransform(turnBack);
        detection.handPose->ApplyOffset(region.x, region.y);
    }
    benchmarkTimer_.Finalize(200);
    return detection;
}
