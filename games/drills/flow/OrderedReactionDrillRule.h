#pragma once

#include "games/drills/flow/OrderedReactionDrillConfig.h"
#include "games/drills/kit/DistanceMeter.h"
#include "games/drills/kit/SoloDrillRule.h"
#include "games/drills/targets/HittableTarget.h"

class PoseDetection;

namespace ReactionFlow {

// Numbered targets appear on fixed spots around the player, and must be hit in order; bonus targets come
// last. Rounds that are cleared lead to higher levels with more targets, a mistake leads down.
class OrderedReactionDrillRule : public SoloDrillRule {
public:
    enum class State { Initialized, Idle, TargetAvailable };
    enum class TargetPos { Pos0, Pos1, Pos2, Pos3, Pos4, Pos5 }; // row by row, the left one first

    // Set by the scene
    std::shared_ptr<const OrderedReactionDrillConfig> config =
        std::make_shared<const OrderedReactionDrillConfig>();
    Template<HittableTarget> targetTemplate;

    State currentState() const { return currentState_; }

protected:
    void StartGame() override;
    void EndGame() override;

private:
    enum class Outcome { Cleared, Failed };

    void GenerateTargetPositions();
    glm::vec3 PositionOf(TargetPos spot) const;
    glm::vec3 InterpolatePos(float x, float y) const;
    void HandlePoseResult(const PoseDetection& detection);
    bool HasDistanceBonus() const { return distance_.Sees(config->preferredWidthInMeters); }

    // Rounds
    void TransitionToTargetAvailableState();
    void GenerateTargets(float duration);
    void HandleRoundExpiryAndStateTransition();
    void EndRound(Outcome outcome, TargetDisappearReason reason);
    void TransitionToIdleState(Outcome outcome);
    bool AreNumbersDone() const;

    // Hits
    void HandleTargetHit(const Ref<SceneObject>& target, const Ref<Collider>& collider);
    void HandleCorrectHit(HittableTarget& target);
    void Burst(HittableTarget& target, int points, const std::shared_ptr<AudioClip>& sound, float pitch);

    DistanceMeter distance_;
    State currentState_ = State::Initialized;
    std::vector<glm::vec3> targetPosList_;
    std::vector<Ref<HittableTarget>> remainingTargets_; // the next one to hit first
};

} // namespace ReactionFlow
