#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioClip.h"
#include "engine/motion/Animator.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WeldJoint.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/kit/NodeChaser.h"
#include "games/party/kit/PoseNodeAttacker.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/shakeitoff/ShakeDetector.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameConfig.h"
#include "pose/body/PoseDetection.h"

#include <memory>
#include <optional>
#include <set>

namespace Bomblin::ShakeItOff {

struct AttackerConfig {
    int playerIndex = 0; // on whom it sits, or sat last
    NodeKey nodeLabel = NodeKey::Nose;
    int attackerTemplateIndex = 0;
    std::set<NodeKey> allowedSecondaryTargets; // to which it may stick after a flight
};

enum class StickyAttackerState { MovingToInitialTarget, AttachedToTarget, DetachedFromInitialTarget };

// A burr. It is welded to a body that follows a point of a player, so the force in the weld tells how hard it
// is shaken. Once it has let go, it flies and may stick to the other player.
class StickyAttacker : public PoseNodeAttacker {
public:
    // Set by the template
    std::shared_ptr<const ShakeItOffGameConfig> gameConfig = std::make_shared<ShakeItOffGameConfig>();
    Ref<SceneObject> picture; // these three may be missing
    Ref<ParticleSystem> trail;
    Ref<Animator> eyesAnimator;                       // gets "isShaking"
    std::array<Ref<StandingNose>, playerCount> noses; // of those at whom it flies; may be missing
    std::shared_ptr<AudioClip> jointCreatedAudioClip;
    std::shared_ptr<AudioClip> jointBrokenAudioClip;

    // In flight
    float gravityInFlight = 1;
    float radiusInFlight = 1; // as a share of its radius

    // Letting go earns a point less for each second that it took.
    int pointsForInitialRemoval = 10;
    int pointsForSecondaryRemoval = 5;
    int pointsForGettingHitFromDetached = -20;

    Event<ScoreChangedEvent> jointCreatedListener; // after a flight
    Event<ScoreChangedEvent> jointBrokenListener;
    Event<> leftInitialTarget; // once: it was shaken off, or found no room

    Ref<SceneObject> initialTarget; // after which it flies until it sticks there; may be missing

    void SetConfig(const AttackerConfig& config) { config_ = config; }
    const AttackerConfig& config() const { return config_; }
    StickyAttackerState state() const { return state_; }

    void PoseDetected(const PoseDetection& poseDetection) override;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    void HandleTouch(SceneObject& other);
    std::optional<NodeKey> SecondaryTargetAmong(const CustomLabel& labels) const;
    void StickTo(SceneObject& node);
    void NoteForce();
    void Resize(float share) const; // of its radius
    glm::vec2 AimedAtOpponent(glm::vec2 velocity) const;
    float RelativeSizeOfOpponent() const;
    void LetGo(glm::vec2 velocity);

    AttackerConfig config_;
    StickyAttackerState state_ = StickyAttackerState::MovingToInitialTarget;
    bool isDetachedFromInitialTarget_ = false;
    Ref<RigidBody> body_;
    Ref<SceneObject> poseNode_; // that it sticks to
    Ref<NodeChaser> poseNodeFollower_;
    Ref<WeldJoint> fixedJoint_;
    glm::vec2 strongestForce_ {0}; // in the joint, since the last pose
    ShakeDetector shakeDetector_;
    double timeInitiallyStuck_ = 0; // in game seconds
    Ref<CircleCollider> circle_;    // if that is its shape
    float radius_ = 0;
};

} // namespace Bomblin::ShakeItOff
