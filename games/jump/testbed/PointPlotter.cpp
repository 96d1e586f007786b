/*
 * Turns each detected pose into three smoothed hip coordinates, draws them relative to the first
 * ones, and looks for turns in the sideways motion. Plot does this once per detection, and calls
 * NoteReversal when the direction differs from the last one. A swing is what lies between two such
 * turns.
 */
#include "games/jump/testbed/PointPlotter.h"

#include "engine/core/Rounding.h"
#include "engine/core/Time.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"

#include <fmt/format.h>

namespace BunnyHop {

void PointPlotter::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { Plot(detection); });
}

// Runs before the new points are added, so dropping one leaves room for one. The check for empty
// guards pop_front when slotCount is 0.
void PointPlotter::MaintainArraySize() {
    for (std::deque<TimedValue>* points : {&pointYPositions, &pointXPositions, &pointZPositions})
        if (!points->empty() && std::ssize(*points) >= slotCount)
            points->pop_front();
}

void PointPlotter::Plot(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    // Without a player or a scale the frame is left out entirely, as the scale is divided by
    // below.
    if (!player || player->pose->pixelsPerInch <= 0)
        return;

    MaintainArraySize();
    const double time = Now().realSeconds();
    const auto& hip = player->pose->RightHip();
    const std::array pixels {float(hip.y), float(hip.x), hip.z};
    std::array<float, 3> smoothed;
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        // Image rows count downwards, so the frame's height minus the row grows upwards: row 60 of
        // 144 at 2 pixels an inch is 42 inches.
        averages_[i].Add((detection.frameSize.y - pixels[i]) / player->pose->pixelsPerInch);
        smoothed[i] = float(averages_[i].value);
    }
    // The first smoothed values become the graphs' zero, and their time the start of the axis.
    if (!firstPositions_) {
        firstPositions_ = smoothed;
        for (const Ref<GraphRenderer>& graph : graphs)
            graph->referenceStartX = time;
    }
    for (std::size_t i = 0; i < graphs.size(); ++i)
        graphs[i]->AddValue({time, smoothed[i] - firstPositions_->at(i)});

    const auto [height, across, depth] = smoothed;
    if (!pointXPositions.empty()) {
        const TimedValue& previous = pointXPositions.back();
        const bool isRising = across > previous.value;
        // The slope is known only one point late, so the turn was at the previous point. Equal
        // values count as not rising.
        if (isRising != positiveSlope_)
            NoteReversal(previous);
        positiveSlope_ = isRising;
    }
    pointYPositions.push_back({time, height});
    pointXPositions.push_back({time, across});
    pointZPositions.push_back({time, depth});
    label2->SetText(positiveSlope_ ? "last: up" : "last: down");
    label3->SetText(fmt::format("changes: {}", changeCount_));
}

void PointPlotter::NoteReversal(const TimedValue& point) {
    // The first turn has no partner, so it is only remembered; the count starts with the second.
    if (lastReversal_) {
        const int hundredthsOfASecond = RoundHalfToEven((point.time - lastReversal_->time) * 100);
        const double amplitude = RoundHalfToEven(std::abs(point.value - lastReversal_->value) * 100) / 100.0;
        // A quicker swing gives a higher number: 0.55 seconds give 4.5, a whole second gives 0.
        label1->SetText(fmt::format("(vel: {}, amp: {})", (100 - hundredthsOfASecond) / 10.0, amplitude));
        ++changeCount_;
    }
    lastReversal_ = point;
}

} // namespace BunnyHop
