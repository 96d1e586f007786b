/*
 * Runs the show without a real game: it prepares the coins, starts the flow with a fixed score and
 * goes to the home screen, while a demo player looks after the chest.
 */
#include "gameframework/rewards/RewardsDemo.h"

#include "engine/audio/AudioListener.h"
#include "engine/core/World.h"
#include "foundation/configuration/Utils.h"
#include "gameframework/managers/BaseGameManager.h"
#include "progression/ProgressManager.h"
#include "progression/RewardManager.h"
#include "progression/postgame/BreakOpenChest.h"

void ChestDemoPlayer::Play() {
    const auto chest = World::Current().scenes.root().FindInChildren<RewardSystem::BreakOpenChest>();
    body().Relax();
    // An opened chest, or one that isn't ready yet, leaves the body relaxed.
    if (chest && chest->isInteractable && !chest->isOpened.value() && HasNoticed(*chest))
        Reach(chest->transform().position());
}

namespace {

constexpr int gainedCoins = 9;
constexpr int score = 128;

Task<void> RunShow() {
    VirtualCurrencyStore& coins = *ProgressManager::Instance()->activityCoinStore;
    // With a limit of 30 and 12 coins in store this adds 9, so the show starts at 21. If more than
    // 21 are there already, it adds nothing.
    coins.Gain(std::max(coins.maxAmount() - gainedCoins - coins.amount.value(), 0.0f), false);
    const PostGameSummary summary {
        .activityPointsToGain = gainedCoins, .gameResult = std::make_shared<ScoreGameResult>(score)};
    const Ref<PostGameUIViewManager> screens =
        co_await RewardManager::Instance()->StartPostGameSummaryFlow(summary);
    co_await World::Current().scenes.Load(BaseGameManager::homeUISceneName, LoadMode::Single);
    // Comes after the load, so that the screens cover the change of scene.
    co_await screens->ResetAndDestroy();
}

} // namespace

void BuildRewardsDemo(SceneObject& scene) {
    Utils::build().isModEnabled = true;
    scene.Add<AudioListener>();
    scene.Add<ChestDemoPlayer>();
    Forget(RunShow());
}
