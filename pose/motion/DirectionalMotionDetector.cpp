/*
 * Keeps the recent places of one node and measures how far it has come along a given direction.
 * Each pose detection first updates the history and then searches it for the best starting place,
 * so a slow stroke counts as long as it fits into the time window. Whether the last result was
 * enough is remembered, to give each stroke its own number.
 */
#include "pose/motion/DirectionalMotionDetector.h"

#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/drawing/Colors.h"
#include "pose/motion/AveragePixelsPerInch.h"

#include <opencv2/imgproc.hpp>

void DirectionalMotionDetector::OnStart() {
    nodeHistory_ = History<NodeHistoryItem>(validTimeWindow);
    if (cvDetectionManager)
        cvDetectionManager->capturePoseDetection.Subscribe(*this, [this](const PoseDetection& detection) {
            UpdateNodeHistory(detection);
            DetectMotion();
        });
}

void DirectionalMotionDetector::UpdateNodeHistory(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player)
        return;
    // The time moves on even if the node isn't seen and nothing is added.
    nodeHistory_.UpdateCurrentFrameTime(player->frameTime);
    if (const PoseNode& node = player->pose->nodes.at(nodeIndex); node.isDetected)
        nodeHistory_.Add({node, player->pose->pixelsPerInch}, player->frameTime);
}

// The longest way from any place in the history to the newest one.
void DirectionalMotionDetector::DetectMotion() {
    const double pixelsPerInch =
        AveragePixelsPerInch(nodeHistory_, [](const NodeHistoryItem& item) { return item.pixelPerInch; });
    // No scale, so no inches. This also ends a stroke, and the next one gets a new number. Beyond
    // here the history has at least one item, which front() needs.
    if (pixelsPerInch == 0) {
        lastHasEnoughMotion_ = false;
        captureDetection.Raise({});
        return;
    }

    // Only the direction matters: (0, -3) gives the same as (0, -1).
    const cv::Point2d unit = OpenCVUtils::Unit(OpenCVUtils::ToPoint(direction));
    const auto& history = nodeHistory_.ItemsFromNewToOld();
    const cv::Point2d end = history.front().item.node.ToPoint();
    DirectionalMotionDetection detection;
    double longest = 0;
    for (const TimedItem<NodeHistoryItem>& older : history) {
        const cv::Point2d start = older.item.node.ToPoint();
        // Upwards, from y = 80 to y = 60, is (0, -20) · (0, -1) = 20 pixels. Movement to the side
        // adds nothing.
        const double projection = (end - start).dot(unit);
        // Skips the newest place itself, which gives 0, and ways backwards. Of equal ways the
        // later start stays.
        if (projection <= longest)
            continue;
        longest = projection;
        detection.startPt = OpenCVUtils::ToVector2(start);
        detection.endPt = OpenCVUtils::ToVector2(end);
    }

    detection.projectionInInches = longest / pixelsPerInch;
    detection.hasEnoughMotion = detection.projectionInInches > moveLengthThresholdInInches;
    // Counts only the step from too little to enough: false, true, true, false, true gives 0, 1,
    // 1, 1, 2.
    if (detection.hasEnoughMotion && !lastHasEnoughMotion_)
        ++curContinuousDetectionId_;
    detection.continuousDetectionId = curContinuousDetectionId_;
    lastHasEnoughMotion_ = detection.hasEnoughMotion;
    lastMaxProjectionForDebugging_ = longest;
    captureDetection.Raise(detection);
}

void DirectionalMotionDetector::DrawOnDebugFrame(cv::Mat& frame) {
    static const std::array debugColorPool {Colors::blueColor, Colors::greenColor, Colors::yellowColor};
    const cv::Point2d origin = OpenCVUtils::ToPoint(debugDrawOrigin);
    const cv::Point2d way = OpenCVUtils::Unit(OpenCVUtils::ToPoint(direction))
        * lastMaxProjectionForDebugging_ * debugDrawLengthScaler;
    // The colour changes with the number, so that two strokes in a row can be told apart.
    if (lastHasEnoughMotion_)
        cv::line(frame, origin, origin + way, debugColorPool[curContinuousDetectionId_ % 3], 4);
    else
        cv::line(frame, origin, origin + way, Colors::orangeColor, 2);
}
