#pragma once

#include "engine/scene/Template.h"
#include "games/drills/duel/TwoPlayerReactionGameConfig.h"
#include "games/drills/kit/DrillRule.h"
#include "games/drills/targets/HittableTarget.h"

class HitBurst;
class PopScore;
class RandomLocationTargetGenerator;
class ScoreController;
class TargetTypePoolController;

namespace ReactionDuel {

class TwoPlayerScoreController;

// Two players get the same targets, each in their own half of the picture. The sooner one is hit, the more it
// is worth; spikes cost points.
class TwoPlayerReactionGameRule : public DrillRule {
public:
    struct HitEvent {
        HittableTarget::State state;
        std::int64_t ms; // Unix time
        std::string tagName;
    };

    // Set by the scene
    std::shared_ptr<const TwoPlayerReactionGameConfig> config =
        std::make_shared<const TwoPlayerReactionGameConfig>();
    std::vector<Ref<SceneObject>> players; // tagged "Player1" and "Player2", as their colliders are
    Ref<RandomLocationTargetGenerator> targetGenerator;
    Ref<TargetTypePoolController> poolController;
    Template<HittableTarget> targetPrefab;
    Template<HitBurst> targetHitExplosionPrefab;
    Template<PopScore> popScorePrefab;

    // These are shown when play begins, and may be missing.
    Ref<TimeController> timeController;
    Ref<SceneObject> gameUi;
    Ref<TwoPlayerScoreController> twoPlayerScoreController;

    std::vector<HitEvent> hitEvents; // all that counted, in order

protected:
    void StartGame() override;
    void EndGame() override;
    void OnFrame() override;

private:
    void InitComponents();

    // Rounds
    void HandleRoundStart();
    void GenerateTargets(const SceneObject& player, const std::vector<glm::vec3>& positions,
        const std::vector<HittableTarget::State>& kinds);
    void EndRound(TargetDisappearReason reason);
    void DismissTargetsOf(const std::string& tagName);

    // Hits
    void HandleTargetHit(const Ref<SceneObject>& target, const Ref<Collider>& hitCollider);
    bool IsValidHit(HittableTarget& target, const Collider& hitCollider);
    void HandleGoodHit(HittableTarget& target);
    void HandleBadHit(HittableTarget& target);
    int CalculateScore(const HittableTarget& target) const;
    void ScoreUpdateWithTag(int delta, const HittableTarget& target) const;

    std::vector<Ref<HittableTarget>> targets_;
};

} // namespace ReactionDuel
