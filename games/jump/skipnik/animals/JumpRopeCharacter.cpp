/*
 * Makes an animal jump as often as its player did. Pending jumps are counted, and OnFrame passes a
 * changed count to the animator as a flag and a speed. The animator answers through its events: a
 * jump that starts takes one off the count, and a spin holds back updates until it stops. During
 * play, started jumps are also totalled to decide when to celebrate.
 */
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"

#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/toys/Toy.h"
#include "games/jump/skipnik/animals/AnimalAnimator.h"

#include <algorithm>
#include <stdexcept>

namespace JumpRope {

constexpr float minAnimatorSpeed = 1;
constexpr float maxAnimatorSpeed = 5;
// One pending jump gives 0.67, raised to 1; three give 2; eight give 5.33, cut to 5. So an animal
// that lags behind catches up.
constexpr float speedDenominator = 1.5f;
constexpr float spinSpeed = 0.5f;

void JumpRopeCharacter::OnCreated() {
    if (!animalAnimator)
        animalAnimator = object().Find<AnimalAnimator>();
}

void JumpRopeCharacter::OnStart() {
    if (mode > Mode::Wandering)
        throw std::out_of_range("mode");
    animalAnimator->jumpStarted.Subscribe(*this, [this] { StartJump(); });
    animalAnimator->spinStarted.Subscribe(*this, [this] { StartSpin(); });
    animalAnimator->spinStopped.Subscribe(*this, [this] { StopSpin(); });
    // The mode is read once here for the walk and the shadow, so it has to be set before the
    // start; a later change does not alter them.
    animalAnimator->isWalking = mode == Mode::Wandering;
    if (mode == Mode::Avatar && animalAnimator->toy)
        animalAnimator->toy->shadowRadius = 0;
}

float JumpRopeCharacter::shownHeight() const { return height * transform().localScale().y; }
bool JumpRopeCharacter::isLocked() const { return animalAnimator->toy->isLocked; }
void JumpRopeCharacter::SetLockedState(bool locked) { animalAnimator->toy->isLocked = locked; }
void JumpRopeCharacter::SetYaw(float degrees) { transform().SetLocalRotation(Yaw(degrees)); }
// Only a request: the spin begins when the current move has ended.
void JumpRopeCharacter::Celebrate() { animalAnimator->shouldCelebrate = true; }

void JumpRopeCharacter::OnClick() {
    if (voice)
        voice->Play();
    animalAnimator->Click();
}

void JumpRopeCharacter::StartSetup(std::function<void()> startJumpCallback) {
    startJumpCallback_ = std::move(startJumpCallback);
    mode = Mode::Setup;
}

void JumpRopeCharacter::StartGamePlay(
    int celebrationPeriod, Template<ParticleSystem> celebrationParticleSystem) {
    celebrationPeriod_ = celebrationPeriod;
    celebrationParticleSystem_ = std::move(celebrationParticleSystem);
    mode = Mode::GamePlay;
}

void JumpRopeCharacter::OnFrame() {
    if (!isCelebrating_ && pendingJumpCount_ != lastPendingJumpCount_)
        UpdateAnimator();
}

void JumpRopeCharacter::UpdateAnimator() {
    lastPendingJumpCount_ = pendingJumpCount_;
    animalAnimator->isJumping = pendingJumpCount_ > 0;
    if (pendingJumpCount_ > 0)
        animalAnimator->speed =
            std::clamp(float(pendingJumpCount_) / speedDenominator, minAnimatorSpeed, maxAnimatorSpeed);
}

void JumpRopeCharacter::StartJump() {
    constexpr float turnSeconds = 0.1f;
    constexpr int widestTurn = 15;
    if (startJumpCallback_)
        startJumpCallback_();
    if (mode == Mode::GamePlay) {
        ++totalJumpCount_;
        // A period of 0 turns celebrations off; with 10, the jumps 10, 20 and so on are followed
        // by a spin.
        if (celebrationPeriod_ > 0 && totalJumpCount_ % celebrationPeriod_ == 0)
            Celebrate();
        // From 165 to 194 degrees, so the animal keeps roughly facing the camera.
        const float yaw = float(180 - widestTurn + int(Rng().Below(2 * widestTurn)));
        Animate(LocalRotationOf(object()), Yaw(yaw), {.seconds = turnSeconds / animalAnimator->speed});
    }

    --pendingJumpCount_;
    lastPendingJumpCount_ = -1; // the next detected jump may restore the count before the next frame
    animalAnimator->isJumping = pendingJumpCount_ > 0;
}

void JumpRopeCharacter::StartSpin() {
    isCelebrating_ = true;
    // Without this, the animator would begin another spin when this one ends.
    animalAnimator->shouldCelebrate = false;
    // Half speed stretches the spin from 0.35 to 0.7 seconds. OnFrame leaves it alone while
    // isCelebrating_ is set.
    animalAnimator->speed = spinSpeed;
    if (celebrationParticleSystem_)
        celebrationParticleSystem_.InstantiateAt(
            transform().ToWorld({0, 0.2f * height, 0}) - glm::vec3(0, 0, 0.5f));
}

void JumpRopeCharacter::StopSpin() {
    isCelebrating_ = false;
    // The animator raises this event before it chooses its next move, so jumps that gathered
    // during the spin follow at once.
    UpdateAnimator();
}

} // namespace JumpRope
