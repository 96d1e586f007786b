/*
 * Turns requests to jump, platform contacts and item triggers into speeds for a rigid body, with
 * one motion state that the animator is told as well. TryJump takes off through Jump, or keeps the
 * request until HandleContact sees a landing and hands over to TryPendingJump. OnLateFrame sets
 * the horizontal goal, and OnPhysicsStep makes a speed of it through HorizontalVelocity, while the
 * solver keeps the vertical part. The probes decide where a jump may start and when the player is
 * squeezed.
 */
#include "games/jump/ownphysics/JumpPlayer.h"

#include "engine/async/Task.h"
#include "engine/core/Log.h"
#include "engine/core/Rounding.h"
#include "engine/core/Smoothing.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Ref.h"
#include "games/jump/OptionalFeedbacks.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/detection/CollisionTracker.h"
#include "games/jump/detection/PoseNodeHorizontalPositionTracker.h"
#include "games/jump/ownphysics/JumpItems.h"

#include <fmt/format.h>

#include <stdexcept>

namespace BunnyHop {

constexpr float carrotSeconds = 5;
constexpr float developerBoostSeconds = 60;

Layers SqueezedLayer() { return LayerNamed("Squeezed"); }

void JumpPlayer::OnStart() {
    // A jump of height h is at h, coming down, after T seconds, if g = 8h/T² and Jump takes off
    // with h/T + gT/2. With h 1 and T 0.8, g is 12.5 and the speed 6.25: 6.25 × 0.8 − 12.5 × 0.8²
    // / 2 = 1.
    const float gravity = 8 * jumpingHeight / (jumpingDuration * jumpingDuration);
    rigidbody->gravityScale = gravity / glm::length(Physics::Current().gravity());
    SetMotionState(JumpMotionState::Idle);
    foot->colliding.Subscribe(*this, [this](bool isTouching) {
        if (!isTouching)
            lastLeavePlatformTime_ = Now().realSeconds();
    });

    Collider& collider = *object().Find<Collider>();
    collider.contactStayed.Subscribe(*this, [this](const Contact& contact) { HandleContact(contact); });
    // The end of whichever contact clears the flag; a platform that is still touched sets it again
    // in HandleContact.
    collider.contactEnded.Subscribe(
        *this, [this](const Contact&) { rigidBodyCollidingWithPlatform_ = false; });
    collider.triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleItem(other->object()); });
}

bool JumpPlayer::headColliding() const { return head->colliding.value(); }
bool JumpPlayer::onPlatform() const { return attachedToMovingPlatform || foot->colliding.value(); }
bool JumpPlayer::onPlatformLenient() const {
    return attachedToMovingPlatform || jumpableArea->colliding.value();
}

void JumpPlayer::SetPoint(int point) {
    point_ = point;
    scoreboard->UpdateScore(fmt::format("×{}", point), false);
}

void JumpPlayer::SetMotionState(JumpMotionState state) {
    jumpMotionState_ = state;
    animator->SetBool("jumping", state == JumpMotionState::Jumping);
    animator->SetBool("falling", state == JumpMotionState::Falling);
}

// ---- Jumping and landing -----------------------------------------------------------------------------

bool JumpPlayer::TryJump(std::optional<PlayerJumpingType> wanted) {
    const PlayerJumpingType type =
        wanted.value_or(boostJumpingPower_ ? PlayerJumpingType::Large : PlayerJumpingType::Small);
    if (!enableJump && type != PlayerJumpingType::Bounce)
        return false;

    // A jump leaves the platform too, so Jumping is excluded, or a second one could start in
    // mid-air. After 0.1 s off an edge the player still jumps; after 0.2 s the request is queued.
    const bool hasJustLeft =
        !IsJumping() && Now().realSeconds() - lastLeavePlatformTime_ < platformEdgeJumpTimeBuffer;
    // While rising, the jumpable area can touch a platform that is being passed, and a second jump
    // would start from it on the way up.
    const bool isRising = IsJumping() && rigidbody->velocity().y > 0;
    const bool mustWait = queuesJumpsWhileRising && isRising;
    if ((onPlatformLenient() && !mustWait) || hasJustLeft) {
        Jump(type);
        return true;
    }
    Log(LogLevel::Line, "Queuing pending jump.");
    pendingJumpRequest_ = PendingJump {Now().realSeconds(), type};
    return false;
}

void JumpPlayer::Jump(PlayerJumpingType type, std::optional<float> targetHeight) {
    if (type > PlayerJumpingType::Bounce)
        throw std::logic_error("There is no such jump");
    if (!enableJump && type != PlayerJumpingType::Bounce)
        return;
    firstJump = true;
    SetMotionState(JumpMotionState::Jumping);
    animator->SetTrigger("takeOff");

    float height = type == PlayerJumpingType::Small ? jumpingHeight : boostedJumpHeight;
    if (type == PlayerJumpingType::Bounce)
        height = targetHeight.value_or(height);
    const float gravity = rigidbody->gravityScale * Physics::Current().gravity().y;
    rigidbody->SetVelocity(
        {rigidbody->velocity().x, height / jumpingDuration - gravity * jumpingDuration / 2});

    PlayIfPresent(boostJumpingPower_ ? powerUpTakeOffFeedbacks : takeOffFeedbacks);
    onJump.Raise();
}

void JumpPlayer::HandleContact(const Contact& contact) {
    if (contact.other->object().tag != "JumpPlatform")
        return;
    rigidBodyCollidingWithPlatform_ = true;
    // Relative speeds up to 0.5 round to 0 and count as landed. The 6.25 of a take-off does not,
    // so a contact that still lasts then does not end the jump.
    if (!InAir() || RoundHalfToEven(contact.relativeVelocity.y) != 0)
        return;

    onLandingPlatform.Raise();
    PlayIfPresent(landingFeedbacks);
    animator->SetTrigger("landing");
    // Idle has to come first: the pending jump sets Jumping, which this would otherwise overwrite.
    SetMotionState(JumpMotionState::Idle);
    TryPendingJump();
}

void JumpPlayer::TryPendingJump() {
    if (!pendingJumpRequest_ || Now().realSeconds() - pendingJumpRequest_->time >= verticalJumpTimeBuffer)
        return;
    Jump(pendingJumpRequest_->type);
    pendingJumpRequest_.reset();
    Log(LogLevel::Line, "Triggered pending jump.");
}

// ---- Items -------------------------------------------------------------------------------------------

void JumpPlayer::HandleItem(SceneObject& item) {
    const Ref<JumpMushroom> mushroom = item.Find<JumpMushroom>();
    const Ref<JumpFruit> fruit = item.Find<JumpFruit>();
    const Ref<JumpGoal> goal = item.Find<JumpGoal>();
    if (item.tag == "JumpMushroom" && mushroom) {
        mushroom->TriggerHit();
        // TryBounce reads this height, so it is set first.
        bouncingHeight_ = mushroom->bouncingHeight;
        TryBounce();
    } else if (item.tag == "JumpCherry" && fruit) {
        // Read before OnConsumed is called: a fruit already consumed when it is met adds nothing.
        SetPoint(point_ + (fruit->consumed ? 0 : 1));
        fruit->OnConsumed();
    } else if (item.tag == "JumpItemCarrotGolden" && fruit) {
        fruit->OnConsumed();
        BoostJumpingPower(carrotSeconds);
    } else if (item.tag == "JumpGoal" && goal && !goal->triggered) {
        goal->triggered = true;
        PlayIfPresent(goal->feedbacks);
        if (jumpController)
            Forget(jumpController->PlayerReachedGoal());
    }
}

void JumpPlayer::BoostJumpingPower(float seconds) {
    boostJumpingPower_ = true;
    PlayIfPresent(powerUpFeedbacks);
    // The earlier end is dropped, so boosts replace each other: five seconds begun again after
    // three end at eight, not at five.
    CancelCalls();
    isBoostTimed_ = true;
    CallAfter(seconds, [this] { EndBoost(); });
}

void JumpPlayer::EndBoost() {
    isBoostTimed_ = false;
    boostJumpingPower_ = false;
    StopIfPresent(powerUpFeedbacks);
}

// ---- Every step --------------------------------------------------------------------------------------

void JumpPlayer::OnPhysicsStep() {
    EscapeSqueeze();
    const float sideways = HorizontalVelocity();
    rigidbody->SetVelocity({sideways, rigidbody->velocity().y});
    const bool isMoving = std::abs(sideways) > movementFeedbacksVelocityThreshold;
    animator->SetFloat("xVelocity", isMoving ? sideways : 0);
    if (isMoving && onPlatform())
        PlayIfPresent(movingFeedbacks);

    if (autoJump)
        TryJump();
    // Holds after the top of a jump and after walking off an edge alike. Without the last check
    // the trigger would be set again at each step.
    if (!onPlatform() && rigidbody->velocity().y < 0 && !IsFalling()) {
        SetMotionState(JumpMotionState::Falling);
        animator->SetTrigger("startToFall");
    }
    animator->SetFloat("yVelocity", rigidbody->velocity().y);
}

// Touched above and below, it changes layer, and it changes back only when foot, body and solver
// contact are all free. Becoming solid earlier could leave it stuck inside a platform; between the
// two cases the layer stays.
void JumpPlayer::EscapeSqueeze() {
    if (headColliding() && foot->colliding.value())
        object().layer = SqueezedLayer();
    else if (!foot->colliding.value() && !body->colliding.value() && !rigidBodyCollidingWithPlatform_)
        object().layer = defaultLayer;
}

float JumpPlayer::HorizontalVelocity() {
    constexpr float slowestPull = 0.1f, keyGain = 10;
    if (horizontalControlType == HorizontalControlType::Keyboard)
        return rigidbody->velocity().x + HorizontalAxis() * movementSpeed * keyGain;
    if (horizontalControlType == HorizontalControlType::SpringJointAffector) {
        const float pull = springJointReceiver->velocity().x;
        return std::abs(pull) < slowestPull ? 0 : pull;
    }
    if (horizontalControlType != HorizontalControlType::SmoothDamping)
        throw std::out_of_range("horizontalControlType");
    const float x = transform().position().x;
    // SmoothDamp gives the next place; the way there divided by the step's length is the speed
    // that reaches it in one step.
    return (SmoothDamp(x, targetX_, smoothDampingVelocity_, smoothDampingTime, Time::physicsStepSeconds) - x)
        / Time::physicsStepSeconds;
}

void JumpPlayer::OnLateFrame() {
    // With a manager the goal is rounded to its grid: for a step of 0.25, a pose at 0.6 is 2.4
    // steps, so 2, which gives 0.5.
    const float step = jumpController ? movementPrecision * jumpController->levelGridScale : 0;
    const auto poseX = float(poseNodeHorizontalPositionTracker->xPos);
    if (disablePoseController)
        targetX_ += HorizontalAxis() * movementSpeed;
    else
        targetX_ = step > 0 ? float(RoundHalfToEven(poseX / step)) * step : poseX;

    // The receiver goes back to the player each frame, so the spring spans what is left of the way
    // even when something holds the player up.
    springJointRigidbody->transform().SetPosition({targetX_, 0, 0});
    springJointReceiver->transform().SetPosition({transform().position().x, 0, 0});
}

void JumpPlayer::OnFrame() {
    constexpr int controlTypeCount = 3;
    if (WentDown(Key::Up))
        TryJump();
    disablePoseController ^= WentDown(Key::P);
    autoJump ^= WentDown(Key::A);
    if (WentDown(Key::H))
        horizontalControlType = HorizontalControlType((int(horizontalControlType) + 1) % controlTypeCount);
    if (!WentDown(Key::S))
        return;
    if (isBoostTimed_) {
        CancelCalls();
        isBoostTimed_ = false;
    } else {
        BoostJumpingPower(developerBoostSeconds);
    }
}

} // namespace BunnyHop
