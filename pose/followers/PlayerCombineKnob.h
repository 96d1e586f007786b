#pragma once // not used by the application yet

#include "pose/body/NodeIndexWithRatio.h"
#include "pose/followers/PlayerKnobCore.h"

// Stays amid several nodes of the first player.
class PlayerCombineKnob : public PlayerKnobCore {
public:
    std::vector<NodeIndexWithRatio> nodeIndexAndRatioList; // set by the scene

protected:
    bool UpdateKnob(const PoseDetection& detection) override;
};
