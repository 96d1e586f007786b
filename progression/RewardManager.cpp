#include "progression/RewardManager.h"

#include "engine/core/World.h"
#include "engine/input/Keys.h"
#include "engine/storage/SaveGames.h"
#include "foundation/Logger.h"
#include "foundation/configuration/Utils.h"
#include "progression/ProgressManager.h"
#include "progression/mods/ModManager.h"

static VirtualCurrencyStore& Coins() { return *ProgressManager::Instance()->activityCoinStore; }

Task<Ref<PostGameUIViewManager>> RewardManager::StartPostGameSummaryFlow(PostGameSummary summary) {
    const int coinsBefore = int(Coins().amount.value());
    const int mostCoins = int(Coins().maxAmount());
    RewardItems items;
    try {
        if (summary.activityPointsToGain > 0)
            items = PayOut(summary);
    } catch (const std::exception& error) { // on a full disk, for example: the show is also the way out
        Logger::LogError(std::string("The rewards cannot be stored: ") + error.what());
        summary.activityPointsToGain = 0;
    }

    if (!postGameUIViewManagerTemplate)
        throw std::runtime_error("Unable to instantiate PostGameUIViewManager.");
    const Ref<PostGameUIViewManager> screens = postGameUIViewManagerTemplate.Instantiate(object());
    World::Current().scenes.KeepThroughLoads(screens->object());
    screens->gameId = summary.gameId;
    co_await screens->StartPostGameSummaryFlow(
        summary.gameResult, coinsBefore, mostCoins, summary.activityPointsToGain, items);
    co_return screens;
}

// One transaction: whenever the program is killed, the coins are spent and the prizes stored, or neither.
RewardItems RewardManager::PayOut(const PostGameSummary& summary) {
    RewardItems items;
    try {
        Saved().InTransaction([&] {
            Coins().Gain(float(summary.activityPointsToGain), false);
            ModManager::Instance()->ConsumeActiveMods(summary.gameId);
            if (genericRewardItemCatalog)
                items = SpendActivityPointsToDrawRewardItems(*genericRewardItemCatalog, drawsPerChest);
        });
    } catch (...) {
        // Else a later save would store one half of what was rolled back.
        ProgressManager::Instance()->Initialize();
        ModManager::Instance()->LoadStateFromLocal();
        throw;
    }
    return items;
}

RewardItems RewardManager::SpendActivityPointsToDrawRewardItems(
    const RewardItemCatalog& catalog, int drawCountPerMaxAmount) {
    const int coinsPerBar = int(Coins().maxAmount());
    const int bars = coinsPerBar == 0 ? 0 : int(Coins().amount.value()) / coinsPerBar;
    Coins().Spend(Coins().maxAmount() * float(bars), false);
    return DrawRewardItems(catalog, bars * drawCountPerMaxAmount);
}

RewardItems RewardManager::DrawRewardItems(const RewardItemCatalog& catalog, int drawCount) {
    const RewardItems all = catalog.rewardItems();
    const DropTable dropTable = catalog.dropTable();
    RewardItems drawn;
    for (int i = 0; i < drawCount; ++i) {
        RewardItems obtainable; // anew each time: the last draw may have unlocked one
        std::ranges::copy_if(all, std::back_inserter(obtainable), &RewardItem::IsObtainable);
        if (obtainable.empty())
            break;
        drawn.push_back(PickRewardItem(obtainable, dropTable));
        drawn.back()->Obtain();
    }
    return RewardItem::AggregateItems(drawn);
}

// A shortcut for developers, with real coins. Key 5 takes its screens down.
void RewardManager::OnFrame() {
    if (Utils::isProduction() || !Utils::isModEnabled() || !WentDown(Key::R))
        return;
    Forget(StartPostGameSummaryFlow({.gameId = GameId::WhackAMole,
        .activityPointsToGain = 10,
        .gameResult = std::make_shared<ScoreGameResult>(2345)}));
}
