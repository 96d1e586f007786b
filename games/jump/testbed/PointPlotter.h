#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "gameframework/kit/MovingAverage.h"
#include "games/jump/detection/GraphRenderer.h"
#include "games/jump/detection/TimedValue.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <deque>
#include <optional>

namespace BunnyHop {

// Plots the first player's right hip, smoothed and in inches, and counts how often its sideways motion turns
// round.
class PointPlotter : public Component {
public:
    // Set by the scene
    int slotCount = 0; // most points that are kept of each coordinate
    Ref<CvDetectionManager> cvDetectionManager;
    std::array<Ref<GraphRenderer>, 3> graphs; // height, across, depth
    Ref<Label> label1;                        // speed and amplitude of the last swing
    Ref<Label> label2;                        // its direction
    Ref<Label> label3;                        // the count

    // The last smoothed coordinates, in inches
    std::deque<TimedValue> pointYPositions;
    std::deque<TimedValue> pointXPositions;
    std::deque<TimedValue> pointZPositions;

    void MaintainArraySize(); // makes room for one more

protected:
    void OnStart() override;

private:
    static constexpr int smoothingWindow = 8;

    void Plot(const PoseDetection& detection);
    void NoteReversal(const TimedValue& point);

    std::array<MovingAverage, 3> averages_ {
        MovingAverage(smoothingWindow), MovingAverage(smoothingWindow), MovingAverage(smoothingWindow)};
    std::optional<std::array<float, 3>> firstPositions_;
    std::optional<TimedValue> lastReversal_;
    bool positiveSlope_ = false;
    int changeCount_ = 0;
};

} // namespace BunnyHop
