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

void PointPlotter::Plot(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    if (!player || player->pose->pixelsPerInch <= 0)
        return;

    const double time = Now().realSeconds();
    const auto& hip = player->pose->RightHip();
    const std::array pixels {float(hip.y), float(hip.x), hip.z};
    std::array<TimedValue, 3> points;
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        averages_[i].Add((detection.frameSize.y - pixels[i]) / player->pose->pixelsPerInch);
        if (!previousAcross_) {
            firstPositions_[i] = averages_[i].value;
            graphs[i]->referenceStartX = time;
        }
        points[i] = {time, float(averages_[i].value - firstPositions_[i])};
        graphs[i]->AddValue(points[i]);
    }

    const TimedValue& across = points[1];
    if (previousAcross_ && (across.value > previousAcross_->value) != positiveSlope_) {
        positiveSlope_ = !positiveSlope_;
        NoteReversal(*previousAcross_);
    }
    previousAcross_ = across;
    label2->SetText(positiveSlope_ ? "last: up" : "last: down");
    label3->SetText(fmt::format("changes: {}", changeCount_));
}

void PointPlotter::NoteReversal(const TimedValue& point) {
    if (lastReversal_) {
        const int hundredthsOfASecond = RoundHalfToEven((point.time - lastReversal_->time) * 100);
        const double amplitude = RoundHalfToEven(std::abs(point.value - lastReversal_->value) * 100) / 100.0;
        label1->SetText(fmt::format("(vel: {}, amp: {})", (100 - hundredthsOfASecond) / 10.0, amplitude));
        ++changeCount_;
    }
    lastReversal_ = point;
}

} // namespace BunnyHop
