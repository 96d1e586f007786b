#pragma once

#include "games/drills/dribble/DribbleDrillConfig.h"
#include "games/drills/reaction/ReactionDrillRule.h"

struct BallFlowDetection;
class GameUIManager;
class UIRectangle;
class View;

namespace DribbleDrill {

class DribbleController;

// The reaction drill with a ball: rounds only come while it bounces. Targets are hit with the free hand, or
// with the ball itself.
class DribbleDrillRule : public Reaction::ReactionDrillRule {
public:
    // Set by the scene
    void SetConfig(std::shared_ptr<const DribbleDrillConfig> dribbleConfig);
    Ref<DribbleController> dribbleController;
    Ref<GameUIManager> gameUIManager;      // in whose views the box is shown; may be missing
    Ref<UIRectangle> ballHintBox;          // shows where the ball is seen
    Ref<UIRectangle> containerRect;        // its parent, which covers the camera's picture
    std::vector<Ref<SceneObject>> effects; // switched on when the counting begins

    bool IsWaitingForDribble() const { return IsPlaying() && currentState_ == State::WaitForDribble; }

protected:
    void OnStart() override;
    void StartGame() override;
    void EndGame() override;

    void TransitionToTargetAvailableState() override;
    Rect AreaForTargets(float radius) const override;
    std::optional<HittableTarget::State> KindOfSecondTarget(HittableTarget::State first) const override;
    std::optional<HitPart> HitPartOf(const Ref<Collider>& collider) const override;
    void HandleIgnoredHit(HittableTarget& target) override { target.SetIsActive(true); }

private:
    void PlayHitSound(HitBurst& burst, const std::shared_ptr<AudioClip>& clip) override;
    void FollowViews();
    void SetupBallHintBox(const Ref<View>& view);
    void HandleBallFlowResult(const BallFlowDetection& detection);
    void HandleDribbleCountUpdate();

    std::shared_ptr<const DribbleDrillConfig> dribbleConfig_;
    Ref<UIRectangle> ownContainer_; // for while no view is open
};

} // namespace DribbleDrill
