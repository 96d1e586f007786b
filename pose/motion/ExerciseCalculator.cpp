/*
 * Adds up how far the configured nodes move between successive poses, in inches weighted by
 * direction. While it is started, ProcessPoseDetection pairs each pose with the one before, and
 * ComputeAndUpdateExerciseValue drops impossible movements and stores the rest by node. Totals and
 * calories are worked out from these sums when asked for. Reset has to know the configs before
 * anyone asks, as it makes the entries which are read later.
 */
#include "pose/motion/ExerciseCalculator.h"

#include "engine/core/Time.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/body/PoseUtils.h"
#include "pose/common/BasicUtils.h"
#include "pose/drawing/Colors.h"

#include <opencv2/imgproc.hpp>

// A node that moves further than this is checked for a swap with the other side, and the next
// value says how close to the other's old place it must land.
static constexpr float flippingCheckTriggerThresholdInInches = 15;
static constexpr float flippingCaseJudgementThresholdInInches = 6;
static constexpr float nodeMovementTimeDiffThresholdInSeconds = 0.5f;
static constexpr float maxPossibleChestMovementThresholdInInches = 12;
static constexpr float maxPossibleNodeMovementThresholdInInches = 40;

void ExerciseCalculator::NodeExerciseValue::Add(const NodeExerciseValue& value) {
    upValue += value.upValue;
    downValue += value.downValue;
    horizontalValue += value.horizontalValue;
}

// Makes the entries for the configs, which must be set by now.
void ExerciseCalculator::OnCreated() { Reset(); }

void ExerciseCalculator::OnStart() {
    // Stays subscribed while stopped, so starting and stopping only change the flag. The manager
    // must be set.
    cvDetectionManager->capturePoseDetection.Subscribe(*this, [this](const PoseDetection& detection) {
        if (started_)
            ProcessPoseDetection(detection);
    });
    if (autoStart)
        StartRunning();
}

void ExerciseCalculator::Reset() {
    started_ = false;
    // The readers use at(), which throws for a node without an entry. Configs that are added later
    // need another Reset.
    for (const NodeExerciseComputationConfig& config : configs)
        curNodeExerciseValueByNodeIndex_[config.nodeIndex] =
            accumulatedNodeExerciseValueByNodeIndex_[config.nodeIndex] = {};
}

float ExerciseCalculator::ComputeTotalExerciseValue() const {
    float total = 0;
    for (const NodeExerciseComputationConfig& config : configs)
        total += accumulatedNodeExerciseValueByNodeIndex_.at(config.nodeIndex).Total();
    return total;
}

// With a rate of 0.5, a total of 12 makes 6. The rate starts at 0, which gives 0.
float ExerciseCalculator::GetTotalCalories() const {
    return ComputeTotalExerciseValue() * exerciseValueToCaloriesConversionRate;
}

void ExerciseCalculator::ProcessPoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player)
        return;
    const double now = Now().physicsSeconds();
    // Distances are divided by the scale of the current pose only, so the previous one may lack
    // it. After too long a pause, a movement says nothing about the way in between.
    if (lastPose_ && player->pose->pixelsPerInch != 0
        && now - lastPoseTimestamp_ <= nodeMovementTimeDiffThresholdInSeconds)
        ComputeAndUpdateExerciseValue(*lastPose_, *player->pose);
    // Kept even if nothing was counted, so the next pose is compared with this one.
    lastPoseTimestamp_ = now;
    lastPose_ = player->pose;
}

static float InchesBetween(const PoseNode& a, const PoseNode& b, double pixelsPerInch) {
    return float(PoseUtils::NodeDistance(a, b) / pixelsPerInch);
}

// If the whole body has jumped, nothing about it can be trusted.
static bool IsChestNodeMovementPossible(const Pose& prevPose, const Pose& curPose) {
    // A chest that is missing in either pose rules out the step as well.
    return prevPose.Chest().isDetected && curPose.Chest().isDetected
        && InchesBetween(prevPose.Chest(), curPose.Chest(), curPose.pixelsPerInch)
        < maxPossibleChestMovementThresholdInInches;
}

// In inches. None if the node isn't seen, jumps, or has traded places with the one on the other side.
static glm::vec2 ComputeValidMovementVector(
    int nodeIndex, int flippingNodeIndex, const Pose& prevPose, const Pose& curPose) {
    const PoseNode& previous = prevPose.nodes.at(nodeIndex);
    const PoseNode& current = curPose.nodes.at(nodeIndex);
    const float length = InchesBetween(previous, current, curPose.pixelsPerInch);
    // Exactly 40 inches still count.
    if (!previous.isDetected || !current.isDetected || length > maxPossibleNodeMovementThresholdInInches)
        return glm::vec2(0);
    // A left wrist that lands 16 inches away, but 2 inches from where the right one was, counts as
    // swapped. At 14 inches this isn't asked, since hands may be close to each other.
    if (flippingNodeIndex >= 0 && length > flippingCheckTriggerThresholdInInches
        && InchesBetween(prevPose.nodes.at(flippingNodeIndex), current, curPose.pixelsPerInch)
            < flippingCaseJudgementThresholdInInches)
        return glm::vec2(0);
    return (current.ToVector2() - previous.ToVector2()) / float(curPose.pixelsPerInch);
}

// Judges the body first and then each node by itself, so one bad node doesn't spoil the others.
void ExerciseCalculator::ComputeAndUpdateExerciseValue(const Pose& prevPose, const Pose& curPose) {
    if (!IsChestNodeMovementPossible(prevPose, curPose))
        return;
    for (const NodeExerciseComputationConfig& config : configs) {
        const glm::vec2 movement =
            ComputeValidMovementVector(config.nodeIndex, config.flippingNodeIndex, prevPose, curPose);
        // Rows grow downwards, so up is negative y. With the default factors, (1, -2) gives 2 * 4
        // up, 0 down and 1 * 2 sideways: 10.
        const NodeExerciseValue value {.upValue = std::max(-movement.y, 0.0f) * config.upFactor,
            .downValue = std::max(movement.y, 0.0f) * config.downFactor,
            .horizontalValue = std::abs(movement.x) * config.horizontalFactor};
        curNodeExerciseValueByNodeIndex_[config.nodeIndex] = value;
        accumulatedNodeExerciseValueByNodeIndex_[config.nodeIndex].Add(value);
    }
}

void ExerciseCalculator::DrawOnDebugFrame(cv::Mat& frame) {
    int lineNumber = 0;
    // The line is as long as the latest step, while the number beside it is the sum.
    const auto drawLine = [&](float length, float value, int digits, const std::string& prefix) {
        const cv::Point2f start(0, float(lineNumber++ * 20 + 30));
        const cv::Point2f end = start + cv::Point2f(length * lineScalerForDebugDrawing, 0);
        cv::line(frame, start, end, Colors::blueColor, 6);
        cv::putText(frame, prefix + BasicUtils::ToString(value, digits), end + cv::Point2f(10, 0),
            cv::FONT_HERSHEY_PLAIN, 1.5, Colors::blueColor);
    };
    for (const NodeExerciseComputationConfig& config : configs) {
        const NodeExerciseValue& current = curNodeExerciseValueByNodeIndex_.at(config.nodeIndex);
        const NodeExerciseValue& accumulated = accumulatedNodeExerciseValueByNodeIndex_.at(config.nodeIndex);
        drawLine(current.upValue, accumulated.upValue, 1, {});
        drawLine(current.downValue, accumulated.downValue, 1, {});
        drawLine(current.horizontalValue, accumulated.horizontalValue, 1, {});
        // Leaves a gap between nodes: the first starts at row 30, the second at row 110.
        ++lineNumber;
    }
    drawLine(0, ComputeTotalExerciseValue(), 1, {});
    drawLine(0, GetTotalCalories(), 2, "kcal:");
}
