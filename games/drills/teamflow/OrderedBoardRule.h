#pragma once

#include "engine/scene/Template.h"
#include "games/drills/kit/DrillRule.h"
#include "games/drills/targets/HittableTarget.h"
#include "games/drills/teamflow/ClimbingTone.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionGameConfig.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionLevelSet.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionRoundController.h"
#include "games/drills/teamflow/TwoPlayerOrderedTargetSlot.h"

class FixedTargetLocationController;
class HealthController;
class HitBurst;
class LevelController;
class PopScore;
class ScoreController;

namespace TeamFlow {

// A board of fixed places on both players' sides, with numbers that they hit in order, together and for one
// score. It deals the numbers, judges touches and punishes mistakes; what becomes of a place that is free
// again is up to the rules that derive from it.
class OrderedBoardRule : public DrillRule {
public:
    // Set by the scene
    std::shared_ptr<const TwoPlayerOrderedReactionGameConfig> config =
        std::make_shared<const TwoPlayerOrderedReactionGameConfig>();
    std::vector<Ref<SceneObject>>
        players; // tagged "Player1" and "Player2", as their colliders and places are
    Ref<TwoPlayerOrderedReactionLevelSet> levelSet;
    Ref<FixedTargetLocationController> orderedTargetLocationController;
    Ref<FixedTargetLocationController> bonusTargetLocationController; // may be missing
    Template<HittableTarget> targetPrefab;
    Template<HitBurst> targetHitExplosionPrefab;
    Template<PopScore> popScorePrefab;

    // These are shown when play begins.
    Ref<ScoreController> scoreController;
    Ref<LevelController> levelController;   // may be missing in the Survival mode
    Ref<TimeController> timeController;     // of the Default mode
    Ref<HealthController> healthController; // of the Survival mode

    enum class LevelChangeReason { GoodHit, BadHit, Expired, None };

    // Lets rounds wait for a while, but not for ever.
    struct SkipRoundController {
        int maxCount = 0;
        int count = 0; // in the whole game

        bool TrySkipRound() {
            if (count > maxCount)
                return false;
            ++count;
            return true;
        }
    };

protected:
    using Slot = TwoPlayerOrderedTargetSlot;
    using Slots = std::vector<Ref<Slot>>;

    void OnStart() override;
    void OnFrame() override;
    void StartGame() override;
    void EndGame() override;

    virtual void SetupOrderedTargetSlots();
    virtual void HandleSlotAvailable(Slot& slot) = 0;
    virtual void HandlePointsWon(int points) = 0; // before the place is freed
    virtual void HandleLevelDown(LevelChangeReason reason);

    bool IsSurvival() const;
    const TwoPlayerOrderedReactionLevel& level() const; // throws if there is none
    void ScheduleRoundStart(float seconds);             // in place of any that is pending
    bool PlaceNextNumber(Slot& slot);                   // false when the last one has been placed
    void ScoreUpdate(int delta, const glm::vec3& place) const;
    static Slots SlotsIn(const Slots& slots, Slot::State state);

    std::shared_ptr<TwoPlayerOrderedReactionRoundController> roundController_ =
        std::make_shared<TwoPlayerOrderedReactionRoundController>();
    Slots orderedTargetSlots_;
    Slots bonusTargetSlots_;
    LevelChangeReason lastLevelChangeReason_ = LevelChangeReason::None;

private:
    // The board
    void InitGameComponents();
    void CreateSlots(
        const Ref<FixedTargetLocationController>& markers, const std::string& tagName, Slots& slots);
    void HandleRoundStart();
    bool IsGoodPose() const;
    Slots SlotsOf(const SceneObject& player) const;
    void SetupBonusTargetSlots();
    void PlaceNumber(Slot& slot, int number);
    void SizeColliders() const;
    void MoveIntoReach(Slot& slot) const;
    HittableTarget& PlaceTarget(Slot& slot, HittableTarget::State kind, float expiryTime);
    void ExpectNumbersOnBoard();
    void FreezeNumbers();
    void DismissRemainingTargets(TargetDisappearReason reason);

    // Touches
    void HandleTargetHit(const Ref<SceneObject>& target, const Ref<Collider>& hitCollider);
    void HandleBonusTargetHit(const Ref<SceneObject>& target, bool isWon);
    void HandleGoodHit(Slot& slot);
    void HandleRemainingOrderedTarget();
    void TargetGoodHitEffect(const Slot& slot);
    void HandleBadHit(Slot& slot);
    void HandleTimeExpired(Slot& slot);
    void HitExpectedTarget();
    bool AreNumbersDue() const;

    ClimbingTone hitTone_;
    SkipRoundController skipRoundController_;
    int highestNumber_ = 0; // placed since the round began
    bool isInvincibleAfterBadHit_ = false;
};

} // namespace TeamFlow
