#pragma once

#include "engine/core/Rect.h"
#include "games/drills/kit/DistanceMeter.h"
#include "games/drills/kit/SoloDrillRule.h"
#include "games/drills/reaction/ReactionDrillConfig.h"
#include "games/drills/targets/HittableTarget.h"

class PoseDetection;

namespace Reaction {

// The reaction drill of one player. Round after round, targets appear beside the player and wait to be struck
// before their time is over; some must not be touched. It gets faster with every level. Who stands far from
// the camera has longer ways, and gets more for each hit.
class ReactionDrillRule : public SoloDrillRule {
public:
    enum class State { Initialized, Idle, TargetAvailable, WaitForDribble }; // the last one only with a ball

    // Set by the scene
    std::shared_ptr<const ReactionDrillConfig> config = std::make_shared<const ReactionDrillConfig>();
    Template<HittableTarget> targetTemplate;

protected:
    enum class HitPart { Foot, Hand, Knee, Ball };

    void StartGame() override;
    void EndGame() override;

    // What drills with a ball do in their own way
    virtual void TransitionToTargetAvailableState();
    virtual Rect AreaForTargets(float radius) const;
    virtual std::optional<HittableTarget::State> KindOfSecondTarget(HittableTarget::State first) const;
    virtual std::optional<HitPart> HitPartOf(
        const Ref<Collider>& collider) const; // nothing if it doesn't count
    virtual void HandleIgnoredHit(HittableTarget&) {}
    virtual void PlayHitSound(HitBurst& burst, const std::shared_ptr<AudioClip>& clip);

    bool IsDoubleDue() const { return currentRep_ == nextDoubleRep_; }
    bool IsAvoidDue() const { return currentRep_ == nextAvoidRep_; }

    State currentState_ = State::Initialized;

private:
    void HandlePoseResult(const PoseDetection& detection);
    void MeasurePlayer(const Pose& pose);
    bool HasDistanceBonus() const { return distance_.Sees(config->preferredWidthInMeters); }
    float ReachableWidth() const;

    // Rounds
    void TransitionToIdleState();
    void HandleRoundExpiryAndStateTransition();
    void GenerateTargets(float duration);
    HittableTarget& AddTarget(glm::vec2 position, HittableTarget::State kind, float duration);
    int RecomputeNextRound(int next, bool isEnabled, int interval) const;
    bool HasTargetsToHit() const;

    // Hits
    void HandleTargetHit(const Ref<SceneObject>& target, const Ref<Collider>& collider);
    void HandleCorrectHit(HittableTarget& target, HitPart part);
    void HandleIncorrectHit(HittableTarget& target);
    void Celebrate(const glm::vec3& position, int score);

    // What is known of the player. Places are in the world.
    DistanceMeter distance_;
    glm::vec2 poseFrameSize_ {0};
    float playerWidth_ = 0; // between the elbows
    float chestX_ = 0;
    float hipsY_ = 0;

    std::vector<Ref<HittableTarget>> remainingTargets_;
    int currentRep_ = 0; // rounds so far
    int nextAvoidRep_ = -1;
    int nextDoubleRep_ = -1;
    float currentRoundDuration_ = 0;
    int streak_ = 0; // hits without a miss
};

} // namespace Reaction
