#include "games/jump/skipnik/animals/AnimalAnimator.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace JumpRope {

constexpr float jumpSeconds = 0.45f;
constexpr float spinSeconds = 0.35f; // at speed 1
constexpr float jumpLift = 0.23f;    // of the toy's height
constexpr float flightShare = 0.72f; // of a jump; the rest is the landing

void AnimalAnimator::OnStart() { breathOffset_ = double(object().id() % 20) / 10; }

void AnimalAnimator::Click() {
    move_ = Move::Hop;
    phase_ = 0;
}

void AnimalAnimator::OnLateFrame() {
    if (move_ != Move::Idle)
        phase_ += speed * Now().frameSeconds() / (move_ == Move::Spin ? spinSeconds : jumpSeconds);
    if (move_ == Move::Idle || phase_ >= 1)
        BeginNextMove();
    if (toy)
        toy->SetPose(move_ == Move::Idle ? IdlePose() : MovePose());
}

void AnimalAnimator::BeginNextMove() {
    if (move_ == Move::Spin)
        spinStopped.Raise();

    phase_ = 0.05f; // off the ground in this very frame
    if (shouldCelebrate) {
        move_ = Move::Spin;
        spinStarted.Raise();
    } else if (isJumping) {
        move_ = Move::Jump;
        jumpStarted.Raise();
    } else {
        move_ = Move::Idle;
    }
}

ToyPose AnimalAnimator::IdlePose() const {
    constexpr float breathDepth = 0.015f, stepRate = 9;
    const double time = Now().gameSeconds() + breathOffset_;
    if (isWalking)
        return Mix(
            ToyPoses::Walk(), ToyPoses::Walk().Mirrored(), 0.5f + 0.5f * float(std::sin(stepRate * time)));
    return {.degrees = {}, .stretch = 1 + breathDepth * float(std::sin(glm::pi<double>() * time))};
}

// It leaves the ground at once, since the player is in the air already; the squash is that of the landing.
ToyPose AnimalAnimator::MovePose() const {
    const float flight = std::min(1.0f, phase_ / flightShare);
    const float arc = 4 * flight * (1 - flight);
    const float landing = std::max(0.0f, (phase_ - flightShare) / (1 - flightShare));

    ToyPose pose = Mix(ToyPose(), ToyPoses::Hop(), arc);
    pose.lift = jumpLift * arc;
    pose.stretch = 1 + 0.06f * arc - 0.14f * std::sin(glm::pi<float>() * landing);
    if (move_ == Move::Spin)
        pose.degrees["root"] = {0, 360 * flight, 0};
    return pose;
}

} // namespace JumpRope
