/*
 * Blends the toy's pose from three smoothed values, which follow the controller's velocity and
 * contact with the ground. Landings and Spin only set a value going; OnFrame brings them all
 * together.
 */
#include "games/jump/bunnyhop/character/HeroAnimation.h"

#include "engine/core/Time.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "gameframework/toys/ToyPose.h"

#include <algorithm>
#include <cmath>

namespace BunnyHop {

constexpr float facingTheCamera = 180;
constexpr float turnDegrees = 25;
constexpr float takeOffStretch = 0.15f;
constexpr float landingSquash = 0.2f;
constexpr float fastRise = 3; // units a second

// Exponential smoothing that is the same at every frame rate.
static void Approach(float& value, float goal, float seconds) {
    // After `seconds`, about 37% of the distance to the goal is left, whether in one frame or in
    // many.
    value = std::lerp(goal, value, std::exp(-Now().frameSeconds() / seconds));
}

void HeroAnimation::OnStart() {
    controller->landed.Subscribe(*this, [this] { squash_ = 1; });
}

void HeroAnimation::Spin() {
    spinDegrees_ = 0;
    // Two whole turns, so the toy ends up facing as it did before.
    Animate(
        PropertyOf(*this, &HeroAnimation::spinDegrees_), 720, {.seconds = 1.2f, .easing = Easing::OutCubic});
}

void HeroAnimation::OnFrame() {
    const glm::vec2 velocity = controller->velocity;
    Approach(flight_, controller->IsGrounded() ? 0 : 1, 0.05f);
    Approach(squash_, 0, 0.09f);
    // Full heading is reached at 0.5 units a second already.
    Approach(heading_, std::clamp(velocity.x * 2, -1.0f, 1.0f), 0.08f);

    const float stride = std::abs(heading_) * float(std::sin(Now().gameSeconds() * 22));
    // The sign of the stride picks the leg, its size how far the leg swings; with no heading the
    // toy stands.
    const ToyPose walking =
        Mix(ToyPose(), stride > 0 ? ToyPoses::Walk() : ToyPoses::Walk().Mirrored(), std::abs(stride));
    ToyPose pose = Mix(walking, ToyPoses::Hop(), flight_);
    // Rising at 1.5 gives 1 + 0.15 x 0.5 = 1.075; a fresh landing gives 0.8.
    pose.stretch =
        1 + takeOffStretch * std::clamp(velocity.y / fastRise, 0.0f, 1.0f) - landingSquash * squash_;
    toy->SetPose(pose);
    toy->transform().SetLocalRotation(glm::angleAxis(
        glm::radians(facingTheCamera - turnDegrees * heading_ + spinDegrees_), glm::vec3(0, 1, 0)));
}

} // namespace BunnyHop
