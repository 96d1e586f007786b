/*
 * Listens for ball hits on one paddle, given by its index in the simulation, and answers each with
 * a sudden growth that a tween takes back.
 */
#include "games/pong/court/VidirIrorPaddleHitAnimation.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "games/pong/run/QuantumRunnerManager.h"

namespace VidirIror {

static constexpr float popScale = 1.15f, popSeconds = 0.15f;

void VidirIrorPaddleHitAnimation::Initialize(QuantumRunnerManager& runner, std::size_t paddleEntity) {
    runner.Listen<EventVidirIrorBallHitPaddle>(
        *this, [this, paddleEntity](const EventVidirIrorBallHitPaddle& hit) {
            if (hit.paddleEntity != paddleEntity)
                return;
            // Set at once and not tweened, so another hit within the 0.15 seconds jumps to 1.15
            // again.
            transform().SetLocalScale(glm::vec3(popScale));
            Animate(
                LocalScaleOf(object()), glm::vec3(1), {.seconds = popSeconds, .easing = Easing::InQuadratic});
        });
}

} // namespace VidirIror
