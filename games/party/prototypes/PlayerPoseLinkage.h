#pragma once // not used by the application yet

#include "engine/core/Rounding.h"
#include "engine/core/Smoothing.h"
#include "engine/scene/SceneObject.h"

namespace Bomblin {

// Trails a point of a player's body, in steps of a hundredth.
class PlayerPoseLinkage : public Component {
public:
    // Set by the scene
    Ref<SceneObject> targetNode;
    glm::vec3 offset {0};
    bool lockX = false; // it moves along this axis alone
    bool lockY = false; // likewise, and wins
    float smoothTime = 0.3f;

protected:
    void OnFrame() override {
        const glm::vec3 goal = targetNode->transform().position() + offset;
        const glm::vec3 position = transform().position();
        const float x = Rounded(SmoothDamp(position.x, goal.x, velocity_.x, smoothTime));
        const float y = Rounded(SmoothDamp(position.y, goal.y, velocity_.y, smoothTime));
        transform().SetPosition({lockY ? offset.x : x, lockX && !lockY ? offset.y : y, offset.z});
    }

private:
    static float Rounded(float value) { return float(RoundHalfToEven(value * 100)) / 100; }

    glm::vec2 velocity_ {0};
};

} // namespace Bomblin
