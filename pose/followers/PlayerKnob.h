#pragma once

#include "pose/followers/PlayerKnobCore.h"

#include <glm/glm.hpp>

// Stays between two nodes of a player, or on one.
class PlayerKnob : public PlayerKnobCore {
public:
    // Set by the scene, or by the game right after it has made the piece
    int playerIndex = 0;
    int startNodeIndex = 0;
    int endNodeIndex = 0;
    float knobRatio = 0;  // 0 is on the first node, 1 on the other; more is beyond
    float smoothTime = 0; // seconds that it lags behind

protected:
    bool UpdateKnob(const PoseDetection& detection) override;

private:
    glm::vec3 smoothDampVelocity_ {0};
};
