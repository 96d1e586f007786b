#pragma once

#include "foundation/ui/ViewManager.h"
#include "progression/PostGameSummary.h"
#include "progression/rewards/RewardItem.h"

namespace RewardSystem {
class BackgroundView;
class BaseSummaryView;
class BunnyHopSummaryView;
class ClaimRewardResultView;
class ClaimRewardView;
class GameOverView;
class RewardProgressView;
class SceneTransitionView;
class ScoreSummaryView;
} // namespace RewardSystem

// The show after a game: game over, the result, the coins, a chest and its prizes, a cover. It only shows
// what has been stored already. Its `templates` hold one for each screen.
class PostGameUIViewManager : public ViewManager {
public:
    // Set by the template
    Ref<RewardSystem::BackgroundView> backgroundView;

    GameId gameId {}; // that was played

    Ref<RewardSystem::ClaimRewardView> claimRewardView; // while there is a chest

    // Ends when the cover is closed.
    Task<void> StartPostGameSummaryFlow(std::shared_ptr<BaseGameResult> gameResult, int currentActivityPoints,
        int maxActivityPoints, int activityPointsToGain, RewardItems rewardItems);

    Task<void> Reset(); // takes all screens down
    // Goes on when its caller has gone with the game's scene.
    Task<void> ResetAndDestroy();

    Task<void> ShowBackground();
    Task<Ref<RewardSystem::GameOverView>> OpenGameOverView();
    Task<Ref<RewardSystem::ScoreSummaryView>> OpenScoreResultSummaryView(ScoreGameResult gameResult);
    Task<Ref<RewardSystem::BunnyHopSummaryView>> OpenBunnyHopSummaryView(BunnyHopGameResult gameResult);
    Task<Ref<RewardSystem::BaseSummaryView>> OpenGameResultSummaryView(
        std::shared_ptr<BaseGameResult> gameResult);
    Task<Ref<RewardSystem::RewardProgressView>> OpenRewardProgressView(int currentActivityPoints,
        int maxActivityPoints, int activityPointsToGain, bool hasFinishedRun = false);
    RewardSystem::ClaimRewardView& OpenClaimRewardView(); // not on the stack
    Task<Ref<RewardSystem::ClaimRewardResultView>> OpenClaimRewardResultView(RewardItems items);
    Task<Ref<RewardSystem::SceneTransitionView>> OpenSceneTransitionView();

protected:
    void OnFrame() override; // developers' keys, and no back key

private:
    template <class T> Task<Ref<T>> Open(Ref<T> view);
    Task<void> ClaimRewards(Ref<RewardSystem::RewardProgressView> progress, RewardItems items);
    Task<void> ShowSample();
};
