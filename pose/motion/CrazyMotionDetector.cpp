/*
 * Compares each new pose of one player with the poses shortly before it and reports energy and
 * turns. HandlePoseDetection feeds the pose history, then DetectMotion turns pixels into inches,
 * adds up the configured nodes and raises the event. The way of each node since its last turn is
 * kept from pose to pose, apart from the histories. OnFrame can raise made-up events without any
 * pose.
 */
#include "pose/motion/CrazyMotionDetector.h"

#include "engine/core/Time.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/drawing/Colors.h"
#include "pose/motion/AveragePixelsPerInch.h"

#include <fmt/format.h>
#include <opencv2/imgproc.hpp>

void CrazyMotionDetector::OnStart() {
    // The histories are built with a window of 0, so they need the scene's values before the first
    // pose arrives.
    ResetHistory();
    if (cvDetectionManager)
        cvDetectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

// A changed time window takes effect only here. The accumulated ways and the debug counts stay.
void CrazyMotionDetector::ResetHistory() {
    poseHistory_ = History<std::shared_ptr<Pose>>(validTimeWindow);
    energyHistory_ = History<float>(energyHistoryTimeWindow);
}

void CrazyMotionDetector::OnFrame() {
    const float now = float(Now().physicsSeconds());
    // The last time starts at 0, so the first event also waits for more than one interval.
    if (!triggerAutoEvent || now <= lastAutoEventTime_ + autoEventInterval)
        return;
    lastAutoEventTime_ = now;
    // Goes straight to the listeners: neither the histories nor the debug counts learn of it.
    captureDetection.Raise({100, 100, 1, 1});
}

void CrazyMotionDetector::HandlePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player)
        return;
    poseHistory_.UpdateCurrentFrameTime(player->frameTime);
    energyHistory_.UpdateCurrentFrameTime(player->frameTime);
    poseHistory_.Add(player->pose, player->frameTime);
    DetectMotion();
}

void CrazyMotionDetector::DetectMotion() {
    const double pixelsPerInch =
        AveragePixelsPerInch(poseHistory_, [](const auto& pose) { return pose->pixelsPerInch; });
    // Without a scale there is nothing to divide by, and a movement needs two poses.
    if (pixelsPerInch == 0 || poseHistory_.ItemsFromNewToOld().size() < 2)
        return;

    const TimedItem<std::shared_ptr<Pose>>& current = poseHistory_.ItemsFromNewToOld().front();
    CrazyMotionDetection detection;
    for (const NodeConfig& config : nodeConfigs) {
        // Throws if the index is outside the pose, before it is used unchecked below.
        const PoseNode& node = current.item->nodes.at(config.nodeIndex);
        const std::optional<cv::Point2d> previous = PreviousPosition(config.nodeIndex);
        if (!node.isDetected || !previous)
            continue;
        // With 2 pixels to the inch, 12 pixels right and 16 down are (6, 8), a length of 10
        // inches.
        const glm::vec2 inches = OpenCVUtils::ToVector2((node.ToPoint() - *previous) / pixelsPerInch);
        glm::vec2& accumulated = accumulatedChangeByNodeIndex_[config.nodeIndex];
        const float threshold = config.directionChangeReferenceThresholdInInches;
        // The result is 0 or 1 for each node, so several nodes can turn in the same pose.
        detection.xReps += UpdateAccumulatedChangeAndAnnounceRep(accumulated.x, inches.x, threshold);
        detection.yReps += UpdateAccumulatedChangeAndAnnounceRep(accumulated.y, inches.y, threshold);
        detection.curEnergy += glm::length(inches) / config.largeMotionReferenceSizeInInches;
    }
    // Skipped nodes count as still: if one of two moves by its reference size, the energy is 0.5.
    // nodeConfigs must not be empty.
    detection.curEnergy /= float(nodeConfigs.size());

    // Added first, so that the average includes the present energy.
    energyHistory_.Add(detection.curEnergy, current.frameTime);
    for (const TimedItem<float>& energy : energyHistory_.ItemsFromNewToOld())
        detection.avgEnergy += energy.item / float(energyHistory_.ItemsFromNewToOld().size());

    lastEnergyForDebugging_ = detection.curEnergy;
    allXRepsForDebugging_ += detection.xReps;
    allYRepsForDebugging_ += detection.yReps;
    captureDetection.Raise(detection);
}

// Starts behind the current pose and takes the newest one that shows the node. After a gap the
// movement therefore covers all the time since the node was last seen.
std::optional<cv::Point2d> CrazyMotionDetector::PreviousPosition(int nodeIndex) const {
    const auto& history = poseHistory_.ItemsFromNewToOld();
    for (std::size_t i = 1; i < history.size(); ++i)
        if (const PoseNode& node = history[i].item->nodes[nodeIndex]; node.isDetected)
            return node.ToPoint();
    return std::nullopt;
}

bool CrazyMotionDetector::UpdateAccumulatedChangeAndAnnounceRep(
    float& accumulated, float change, float threshold) {
    // Positive only if both have the same sign, so the way goes on. A change of 0 ends it.
    if (accumulated * change > 0) {
        accumulated += change;
        return false;
    }
    // The change that ends a way is the start of the next. With a threshold of 2, the changes 1,
    // 1, -0.5 give true at the last one and leave -0.5. Ways towards smaller values are negative
    // and can't reach a positive threshold.
    return std::exchange(accumulated, change) >= threshold;
}

void CrazyMotionDetector::DrawOnDebugFrame(cv::Mat& frame) {
    const cv::Point2d origin = OpenCVUtils::ToPoint(debugDrawOrigin);
    cv::line(frame, origin, origin + cv::Point2d(0, lastEnergyForDebugging_ * debugDrawLengthScaler),
        Colors::orangeColor, 4);
    cv::putText(frame, fmt::format("x: {}", allXRepsForDebugging_), origin + cv::Point2d(10, 20),
        cv::FONT_HERSHEY_PLAIN, 2, Colors::pink2Color);
    cv::putText(frame, fmt::format("y: {}", allYRepsForDebugging_), origin + cv::Point2d(10, 40),
        cv::FONT_HERSHEY_PLAIN, 2, Colors::green2Color);
}
