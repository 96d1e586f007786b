/*
 * Each frame it reads the velocity of the body on its object and passes x and y on to the
 * animators, as plain speeds, as directions, or both, depending on the two flags; with neither
 * set, nothing is sent.
 */
#pragma once

#include "engine/motion/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

#include <cmath>
#include <vector>

namespace Bomblin {

// Tells animators how the body on its object moves.
class VelocityBasedAnimationTriggers : public Component {
public:
    // Set by the scene
    std::vector<Ref<Animator>> animators;
    bool emitVelocity = false;  // "velocityX" and "velocityY"
    bool emitDirection = false; // "directionX" and "directionY": -1, 0 or 1
    float maxSpeedConsideredIdle = 0.01f;

protected:
    void OnFrame() override {
        const glm::vec2 velocity = object().Find<RigidBody>()->velocity();
        for (const Ref<Animator>& animator : animators) {
            if (emitVelocity) {
                animator->SetFloat("velocityX", velocity.x);
                animator->SetFloat("velocityY", velocity.y);
            }
            if (emitDirection) {
                animator->SetInt("directionX", DirectionOf(velocity.x));
                animator->SetInt("directionY", DirectionOf(velocity.y));
            }
        }
    }

private:
    int DirectionOf(float speed) const {
        // The limit itself counts as idle: at 0.01, a speed of 0.01 gives 0, 0.02 gives 1 and
        // -0.02 gives -1.
        if (std::abs(speed) <= maxSpeedConsideredIdle)
            return 0;
        return speed > 0 ? 1 : -1;
    }
};

} // namespace Bomblin
