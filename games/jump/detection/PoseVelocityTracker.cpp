/*
 * Turns the poses of one player into a history of heights in metres, with velocities and
 * accelerations derived from it. A detection passes the filters, its pixels are scaled to metres,
 * and the limited height is stored; the derivatives are then computed from the stored lists.
 * Listeners of OnValuePopulated run once a frame's values are in place. Each step reads the newest
 * entries, so the order within ProcessPoseDetected matters.
 */
#include "games/jump/detection/PoseVelocityTracker.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "games/jump/detection/GraphRenderer.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"
#include "pose/common/History.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace BunnyHop {

constexpr double metresPerInch = 0.0254;
constexpr double fpsWindowSeconds = 5;
constexpr float logIntervalSeconds = 10;
// At the picture's lower edge, where the network finds knees and feet in two places only. It has 18 rows.
constexpr double unsureShare = 0.1;

void PoseVelocityTracker::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
    if (showLog)
        CallEvery(logIntervalSeconds, [this] { LogFramesPerSecond(); });
}

void PoseVelocityTracker::HandlePoseDetection(const PoseDetection& detection) {
    // The first test keeps a probability of 0 from dropping a frame when 0 itself is drawn.
    const bool isDropped = dropFrameProbability > 0 && dropping_.Between(0, 1) <= dropFrameProbability;
    // The required player only has to be present; the values come from the target player, who may
    // be another one.
    if (!isDropped && detection.GetPlayerPose(requiredPlayerIndex))
        ProcessPoseDetected(detection);
}

void PoseVelocityTracker::ProcessPoseDetected(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(targetPlayerIndex);
    if (!player)
        return;
    MaintainArraySize();

    const auto& node = player->pose->nodes[std::size_t(targetNode)];
    if (player->pose->pixelsPerInch <= 0 || (skipNotDetectedNode && !node.isDetected))
        return;
    // When the picture was taken: the network needs now more time, now less, which would distort velocities.
    const double time = player->frameTime > 0 ? player->frameTime : Now().realSeconds();
    // Times must strictly increase, because the velocities divide by their differences. A picture
    // that comes twice or late is skipped.
    if (!nodePositions.empty() && time <= nodePositions.back().time)
        return;

    // This must come before AddPosition, since the smoothing takes the newest stored time as that
    // of the previous frame.
    pixelsPerInch_ = SmoothScale(player->pose->pixelsPerInch, time);
    const auto heightAt = [&](double y) {
        // Picture rows count downwards, heights upwards. In a picture 144 high, y = 50 at 1.27
        // pixels per inch gives 94 / 1.27 * 0.0254 = 1.88 m.
        return float((detection.frameSize.y - y) / pixelsPerInch_ * metresPerInch);
    };
    AddPosition({time, LimitChange(heightAt(node.y))});
    AddDerivatives();
    const double lowestSureY = detection.frameSize.y * (1 - unsureShare);
    const auto heightsOf = [&](const Pose::NodePair& nodes) {
        BodyHeights::Pair heights;
        for (std::size_t side = 0; side < heights.size(); ++side)
            if (nodes[side]->isDetected && nodes[side]->y < lowestSureY)
                heights[side] = heightAt(nodes[side]->y);
        return heights;
    };
    const Pose& pose = *player->pose;
    // These heights bypass LimitChange, so the chest's may differ from the newest stored position
    // even if the chest is the target node.
    bodyHeights = {time, heightAt(lowestSureY), heightAt(pose.Chest().y), heightsOf(pose.KneeList()),
        heightsOf(pose.AnkleList())};
    OnValuePopulated.Raise();
    TrackFps(time);
}

void PoseVelocityTracker::MaintainArraySize() {
    // Makes room before a frame adds at most one value to each list. As none grows beyond
    // slotCount, a regression that needs more samples than that would never start.
    for (History* history : {&nodePositions, &nodeInstantVelocities, &nodeVelocities, &nodeAccelerations})
        if (!history->empty() && std::ssize(*history) >= slotCount)
            history->pop_front();
}

double PoseVelocityTracker::SmoothScale(double pixelsPerInch, double time) const {
    const bool isSmoothed = scaleSmoothingSeconds > 0 && !nodePositions.empty();
    // The old scale's share decays with the time since the last frame: 0.05 s at a smoothing of
    // 0.5 s keeps exp(-0.1), about 90%. The first frame keeps nothing.
    const double keptShare =
        isSmoothed ? std::exp((nodePositions.back().time - time) / scaleSmoothingSeconds) : 0;
    return std::lerp(pixelsPerInch, pixelsPerInch_, keptShare);
}

float PoseVelocityTracker::LimitChange(float height) const {
    if (nodePositions.empty())
        return height;
    const float previous = nodePositions.back().value;
    const float change = height - previous;
    // Changes are measured from the stored height, not from the last raw one, so a slow drift gets
    // through once it adds up to more than the threshold.
    if (std::abs(change) <= displacementThreshold)
        return previous;
    // With an upper bound of 0.1, a leap of 0.3 is spread over several frames.
    return previous + std::clamp(change, -displacementUpperbound, displacementUpperbound);
}

void PoseVelocityTracker::AddPosition(const TimedValue& position) {
    nodePositions.push_back(position);
    // An initialTime of 0 means that no position has come yet. The first one sets the common left
    // edge of the graphs and the zero of the displacement graph.
    if (initialTime == 0) {
        initialTime = position.time;
        initialPosition = position.value;
        for (const Ref<GraphRenderer>& graph :
            {displacementGraph, velocityGraph, regressedVelocityGraph, regressedAccelerationGraph})
            if (graph)
                graph->referenceStartX = initialTime;
    }
    PopulateValueToGraph(displacementGraph, {position.time, position.value - initialPosition});
}

void PoseVelocityTracker::AddDerivatives() {
    const auto [time, height] = nodePositions.back();
    if (nodePositions.size() >= 2) {
        const TimedValue& before = nodePositions[nodePositions.size() - 2];
        instantDisplacement = height - before.value;
        instantVelocity = {time, float(instantDisplacement / (time - before.time))};
        nodeInstantVelocities.push_back(instantVelocity);
        PopulateValueToGraph(velocityGraph, instantVelocity);
    }
    if (std::ssize(nodePositions) >= velocityRegressionSampleSize) {
        regressedVelocity = {time, CalculateRegression(nodePositions, velocityRegressionSampleSize)};
        nodeVelocities.push_back(regressedVelocity);
        PopulateValueToGraph(regressedVelocityGraph, regressedVelocity);
    }
    // This is a slope of slopes, so it starts later: with 3 samples for each regression, the first
    // acceleration needs 5 positions.
    if (std::ssize(nodeVelocities) >= accelerationRegressionSampleSize) {
        regressedAcceleration = {time, CalculateRegression(nodeVelocities, accelerationRegressionSampleSize)};
        nodeAccelerations.push_back(regressedAcceleration);
        PopulateValueToGraph(regressedAccelerationGraph, regressedAcceleration);
    }
}

// Times count from the first point: squares of absolute times would cancel all digits.
float PoseVelocityTracker::CalculateRegression(const History& values, int sampleSize) {
    const auto first = values.end() - sampleSize;
    double timeSum = 0, valueSum = 0, productSum = 0, squareSum = 0;
    for (auto sample = first; sample != values.end(); ++sample) {
        const double time = sample->time - first->time;
        timeSum += time;
        valueSum += sample->value;
        productSum += time * sample->value;
        squareSum += time * time;
    }
    // The slope of the least-squares line. Times 0, 1, 2 with values 0, 2, 4 give (3 * 10 - 3 * 6)
    // / (3 * 5 - 3 * 3) = 2. It takes at least two samples, or the divisor is 0.
    return float(
        (sampleSize * productSum - timeSum * valueSum) / (sampleSize * squareSum - timeSum * timeSum));
}

void PoseVelocityTracker::TrackFps(double time) {
    while (!trackedFrameTimes_.empty() && trackedFrameTimes_.front() < time - fpsWindowSeconds)
        trackedFrameTimes_.pop_front();
    trackedFrameTimes_.push_back(time);
    // The count is divided by the whole window, so the value climbs during the first five seconds:
    // after one second at 30 frames it is about 6.
    fps.Set(float(double(trackedFrameTimes_.size()) / fpsWindowSeconds));
}

void PoseVelocityTracker::LogFramesPerSecond() const {
    // One position spans no time to divide by.
    if (nodePositions.size() < 2)
        return;
    const double seconds = nodePositions.back().time - nodePositions.front().time;
    Log(LogLevel::Line,
        fmt::format("PoseVelocityTracker Frames per second: {}", double(nodePositions.size()) / seconds));
}

void PoseVelocityTracker::PopulateValueToGraph(const Ref<GraphRenderer>& graph, const TimedValue& value) {
    if (graph)
        graph->AddValue(value);
}

void PoseVelocityTracker::HighlightDotInGraph(
    const Ref<GraphRenderer>& graph, const TimedValue& value, int highlightStyleIndex) {
    if (graph)
        graph->HighlightDot(value, highlightStyleIndex);
}

} // namespace BunnyHop
