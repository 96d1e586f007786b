#pragma once

#include "engine/async/Event.h"
#include "engine/motion/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/kit/NodeChaser.h"
#include "games/party/kit/PoseNodeAttacker.h"
#include "pose/body/PoseDetection.h"

#include <optional>
#include <set>

namespace Bomblin::RocketWrangler {

enum class RocketAttackerState { Targeting, Live, Expired, DestroyedByHitTarget, DestroyedByHitBoundary };

struct RocketAttackerConfig {
    int playerIndex = 0;
    CustomLabel::Key targetNodeKey = CustomLabel::Key::Nose;
    int attackerTemplateIndex = 0;
    Ref<SceneObject> target; // that point of the player's body
    float velocity = 0;
    float lifespan = 0;                    // seconds of the hunt
    std::set<CustomLabel::Key> validNodes; // that may be hunted
};

// The red mark on the point that a rocket hunts.
class RocketTargetPoseNodeFollower : public NodeChaser {
public:
    RocketTargetPoseNodeFollower() { dampingTimeWindow = 0.1f; }

    CustomLabel::Key nodeKey = CustomLabel::Key::Nose;

    void TriggerDestroyTarget() const { object().Destroy(); }
};

// Drifts out of its cannon, then hunts its mark for a while. It turns slowly, so a late move escapes it.
class RocketAttacker : public PoseNodeAttacker {
public:
    static constexpr const char* boundaryTag = "Boundary";
    static constexpr float explosionSeconds = 0.75f;

    // Set by the template
    Template<RocketTargetPoseNodeFollower> nodeFollowingBehaviour;
    Ref<Animator> animator; // gets "explodeTrigger"
    Ref<SceneObject> rocketSprite;
    Ref<SceneObject> flame; // may be missing
    Ref<ParticleSystem> trailsParticleSystem;
    float rotateSpeed = 20; // degrees a second

    // One of these two ends every hunt.
    Event<RocketAttackerConfig> rocketExpiredListener; // it has missed
    Event<RocketAttackerConfig, glm::vec2> rocketHitTargetListener;

    void SetConfig(const RocketAttackerConfig& config); // right after it is made; its mark appears
    const RocketAttackerConfig& config() const { return config_.value(); }
    RocketAttackerState state() const { return state_; }
    void SetState(RocketAttackerState newState); // and does what belongs to it
    void EnableSpriteRenderer() const { rocketSprite->SetActive(true); }

    void PoseDetected(const PoseDetection&) override {}

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnDestroyed() override { EndHunt(); }

private:
    void BeginHunt();
    void EndHunt() const;
    void HandleTouch(const SceneObject& other);
    void Expire();
    void Explode();
    void Crash(bool hasMissed);

    std::optional<RocketAttackerConfig> config_;
    RocketAttackerState state_ = RocketAttackerState::Targeting;
    Ref<RigidBody> body_;
    Ref<RocketTargetPoseNodeFollower> poseNodeFollower_;
};

} // namespace Bomblin::RocketWrangler
