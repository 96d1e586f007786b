#pragma once

#include "games/pong/input/VidirIrorPaddleUtils.h"
#include "games/pong/input/VidirIrorPoseNodeFollower.h"
#include "games/pong/simulation/VidirIrorInput.h"
#include "games/pong/simulation/VidirIrorRuntimeConfig.h"

namespace VidirIror {

// Says where the local player wants the paddles: by the body, and for makers by mouse and touches too.
class VidirIrorQuantumInput : public Component {
public:
    // Set by the scene
    Ref<Camera> camera;
    PaddlePlaneRect paddlePlaneRect;
    std::vector<Ref<VidirIrorPoseNodeFollower>> poseNodeFollowers; // those that are active count
    bool keepsPaddlesInCourt = false;                              // however far a hand reaches

    VidirIrorInput PollInput(int player, VidirIrorGameMode mode) const;

private:
    void AddScreenPointToNormalizedPosition(std::vector<glm::vec2>& positions, glm::vec2 screenPoint) const;
};

} // namespace VidirIror
