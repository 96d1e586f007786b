#pragma once

#include "foundation/common/Singleton.h"
#include "progression/postgame/PostGameUIViewManager.h"
#include "progression/rewards/RewardItemCatalog.h"

// Turns the effort of a game into coins, and coins into rewards.
class RewardManager : public Singleton<RewardManager> {
public:
    static constexpr int drawsPerChest = 5;

    // Set by the scene
    Template<PostGameUIViewManager> postGameUIViewManagerTemplate;
    std::shared_ptr<RewardItemCatalog> genericRewardItemCatalog; // none: nothing is drawn

    // Coins, mods and prizes are stored together before the first screen opens. Ends when the player has seen
    // everything. The screens still cover the game, also through a change of scene, and are the caller's to
    // take down: see ResetAndDestroy.
    Task<Ref<PostGameUIViewManager>> StartPostGameSummaryFlow(PostGameSummary summary);

    RewardItems SpendActivityPointsToDrawRewardItems(
        const RewardItemCatalog& catalog, int drawCountPerMaxAmount);
    RewardItems DrawRewardItems(
        const RewardItemCatalog& catalog, int drawCount); // and gives them to the player

protected:
    void OnFrame() override;

private:
    RewardItems PayOut(const PostGameSummary& summary);
};
