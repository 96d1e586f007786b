#pragma once

#include "engine/async/Event.h"
#include "engine/motion/Animator.h"
#include "engine/motion/EffectSequence.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/hud/Scoreboard.h"

#include <optional>

namespace BunnyHop {

class BunnyHopGameManager;
class CollisionTracker;
class PoseNodeHorizontalPositionTracker;

enum class JumpMotionState { Idle, Jumping, Falling };
enum class PlayerJumpingType { Small, Large, Bounce };

// Where a squeezed player is until it is free: the scene lets it pass through platforms.
Layers SqueezedLayer();

// A hero that the physics solver moves, as an alternative to the platformer's. Its gravity and take-off speed
// follow from how high and how long a jump shall be. Up jumps, and P lets the arrows steer.
//
// For developers, A jumps all the time, H tries the next way of steering, and S starts a boost, or lets it
// last.
class JumpPlayer : public Component {
public:
    enum class HorizontalControlType { SpringJointAffector, SmoothDamping, Keyboard };

    // Set by the scene
    float verticalJumpTimeBuffer = 0.25f;     // seconds for which a jump that is asked for in the air waits
    float platformEdgeJumpTimeBuffer = 0.15f; // and for which one can jump after leaving a platform
    float movementSpeed = 0.1f;               // of the keys
    bool enableJump = true;
    bool queuesJumpsWhileRising = false; // where the probes pass through one-way platforms
    Ref<RigidBody> rigidbody;
    Ref<Animator> animator;
    float jumpingDuration = 0.8f; // a jump is at its height after so long, on its way down
    float jumpingHeight = 1;
    float boostedJumpHeight = 2;
    Ref<PoseNodeHorizontalPositionTracker> poseNodeHorizontalPositionTracker;
    Ref<Scoreboard> scoreboard;
    Ref<BunnyHopGameManager> jumpController; // may be missing
    Ref<CollisionTracker> head, body, foot, jumpableArea;
    float movementFeedbacksVelocityThreshold = 0.2f;
    bool autoJump = false;
    bool disablePoseController = false;
    float movementPrecision = 0.25f; // the steps of its goal, in cells of the manager's grid
    HorizontalControlType horizontalControlType = HorizontalControlType::SpringJointAffector;
    float smoothDampingTime = 0.1f;
    Ref<RigidBody> springJointRigidbody; // stands at its goal, and pulls
    Ref<RigidBody> springJointReceiver;  // this one, whose speed the player takes
    // All may be missing.
    Ref<EffectSequence> movingFeedbacks, takeOffFeedbacks, landingFeedbacks, powerUpFeedbacks,
        powerUpTakeOffFeedbacks;

    bool firstJump = false;                // has been made
    bool attachedToMovingPlatform = false; // counts as standing
    Event<> onLandingPlatform;
    Event<> onJump;

    JumpMotionState jumpMotionState() const { return jumpMotionState_; }
    bool IsIdle() const { return jumpMotionState_ == JumpMotionState::Idle; }
    bool IsJumping() const { return jumpMotionState_ == JumpMotionState::Jumping; }
    bool IsFalling() const { return jumpMotionState_ == JumpMotionState::Falling; }
    bool InAir() const { return !IsIdle(); }
    bool headColliding() const;
    bool onPlatform() const;
    bool onPlatformLenient() const;
    bool isBoosted() const { return boostJumpingPower_; }
    int point() const { return point_; }
    void SetPoint(int point);

    // Whether it has jumped now; else the jump waits for the landing. Without a type it is large during a
    // boost.
    bool TryJump(std::optional<PlayerJumpingType> type = {});
    bool TrySmallJump() { return TryJump(PlayerJumpingType::Small); }
    bool TryLargeJump() { return TryJump(PlayerJumpingType::Large); }
    void TryBounce() { Jump(PlayerJumpingType::Bounce, bouncingHeight_); }
    void Jump(PlayerJumpingType type, std::optional<float> targetHeight = {});
    void OnJumpDetected() { TryJump(); }
    void BoostJumpingPower(float seconds);

protected:
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    struct PendingJump {
        double time; // real seconds
        PlayerJumpingType type;
    };

    void SetMotionState(JumpMotionState state);
    void HandleContact(const Contact& contact);
    void TryPendingJump();
    void HandleItem(SceneObject& item);
    void EscapeSqueeze();
    float HorizontalVelocity();
    void EndBoost();

    JumpMotionState jumpMotionState_ = JumpMotionState::Idle;
    double lastLeavePlatformTime_ = -1;
    std::optional<PendingJump> pendingJumpRequest_;
    int point_ = 0;
    float bouncingHeight_ = 0;
    bool boostJumpingPower_ = false;
    bool isBoostTimed_ = false;
    float targetX_ = 0;
    float smoothDampingVelocity_ = 0;
    bool rigidBodyCollidingWithPlatform_ = false;
};

} // namespace BunnyHop
