#include "progression/postgame/PostGameUIViewManager.h"

#include "engine/async/Waits.h"
#include "engine/input/Keys.h"
#include "engine/ui/Canvas.h"
#include "foundation/configuration/Utils.h"
#include "progression/RewardManager.h"
#include "progression/postgame/BunnyHopSummaryView.h"
#include "progression/postgame/ClaimRewardResultView.h"
#include "progression/postgame/ClaimRewardView.h"
#include "progression/postgame/PlainViews.h"
#include "progression/postgame/RewardProgressView.h"
#include "progression/postgame/ScoreSummaryView.h"

using namespace RewardSystem;

// The application has another SceneTransitionView, for loading games.
using CoverView = RewardSystem::SceneTransitionView;

static constexpr float secondsBeforeChest = 2; // in which the camera starts

Task<void> PostGameUIViewManager::StartPostGameSummaryFlow(std::shared_ptr<BaseGameResult> gameResult,
    int currentActivityPoints, int maxActivityPoints, int activityPointsToGain, RewardItems rewardItems) {
    co_await ShowBackground();
    const Ref<GameOverView> gameOver = co_await OpenGameOverView();
    co_await gameOver->AutoTransit(true);
    const Ref<BaseSummaryView> result = co_await OpenGameResultSummaryView(gameResult);
    co_await result->AutoTransit(true);
    const Ref<RewardProgressView> progress = co_await OpenRewardProgressView(
        currentActivityPoints, maxActivityPoints, activityPointsToGain, gameResult->HasFinishedRun());
    co_await progress->AutoTransit(false);
    if (!rewardItems.empty())
        co_await ClaimRewards(progress, rewardItems);
    const Ref<CoverView> cover = co_await OpenSceneTransitionView();
    co_await cover->AutoTransit(false);
}

Task<void> PostGameUIViewManager::ClaimRewards(Ref<RewardProgressView> progress, RewardItems items) {
    const Ref<ClaimRewardView> chest = OpenClaimRewardView();
    claimRewardView = chest;
    co_await Delay(secondsBeforeChest);
    chest->StartAnimation();
    co_await CloseView(progress);
    co_await Until([chest] { return !chest || chest->isChestOpened().value(); });
    const Ref<ClaimRewardResultView> prizes = co_await OpenClaimRewardResultView(items);
    chest->object().SetActive(false); // it is covered now, and its camera no longer needed
    co_await prizes->AutoTransit(false);
}

Task<void> PostGameUIViewManager::Reset() {
    if (claimRewardView)
        claimRewardView->object().Destroy();
    if (viewStack.empty())
        co_return;
    // What the cover hides must not shine through while it fades.
    if (const Ref<CoverView> cover = FindTopViewOfType<CoverView>())
        for (const Ref<View>& view : viewStack)
            view->canvas().SetEnabled(view == Ref<View>(cover));
    co_await CloseViewsAbove(backgroundView, Animated::Yes);
    co_await CloseView(backgroundView);
}

Task<void> PostGameUIViewManager::ResetAndDestroy() {
    co_await Reset();
    object().Destroy();
}

// ---- The screens -------------------------------------------------------------------------------------

template <class T> Task<Ref<T>> PostGameUIViewManager::Open(Ref<T> view) {
    co_await OpenView(view);
    co_return view;
}

Task<void> PostGameUIViewManager::ShowBackground() {
    backgroundView->canvas().SetEnabled(true);
    backgroundView->canvas().order = 0; // every opening adds the base order
    return OpenView(backgroundView);
}

Task<Ref<GameOverView>> PostGameUIViewManager::OpenGameOverView() {
    return Open(Ref(GetTemplate<GameOverView>().Instantiate(object())));
}

Task<Ref<ScoreSummaryView>> PostGameUIViewManager::OpenScoreResultSummaryView(ScoreGameResult gameResult) {
    ScoreSummaryView& view = GetTemplate<ScoreSummaryView>().Instantiate(object());
    view.gameResult = gameResult;
    return Open(Ref(view));
}

Task<Ref<BunnyHopSummaryView>> PostGameUIViewManager::OpenBunnyHopSummaryView(BunnyHopGameResult gameResult) {
    BunnyHopSummaryView& view = GetTemplate<BunnyHopSummaryView>().Instantiate(object());
    view.gameResult = gameResult;
    return Open(Ref(view));
}

Task<Ref<BaseSummaryView>> PostGameUIViewManager::OpenGameResultSummaryView(
    std::shared_ptr<BaseGameResult> gameResult) {
    if (const auto* score = dynamic_cast<ScoreGameResult*>(gameResult.get()))
        co_return co_await OpenScoreResultSummaryView(*score);
    if (const auto* bunnyHop = dynamic_cast<BunnyHopGameResult*>(gameResult.get()))
        co_return co_await OpenBunnyHopSummaryView(*bunnyHop);
    throw std::runtime_error("Unable to cast BaseGameResult and open game result summary view.");
}

Task<Ref<RewardProgressView>> PostGameUIViewManager::OpenRewardProgressView(
    int currentActivityPoints, int maxActivityPoints, int activityPointsToGain, bool hasFinishedRun) {
    RewardProgressView& view = GetTemplate<RewardProgressView>().Instantiate(object());
    view.currentActivityPoints = currentActivityPoints;
    view.maxActivityPoints = maxActivityPoints;
    view.activityPointsToGain = activityPointsToGain;
    view.hasFinishedRun = hasFinishedRun;
    view.gameId = gameId;
    return Open(Ref(view));
}

ClaimRewardView& PostGameUIViewManager::OpenClaimRewardView() {
    ClaimRewardView& view = GetTemplate<ClaimRewardView>().Instantiate(object());
    view.baseSortingOrder = baseSortingOrder;
    view.Initialize();
    return view;
}

Task<Ref<ClaimRewardResultView>> PostGameUIViewManager::OpenClaimRewardResultView(RewardItems items) {
    ClaimRewardResultView& view = GetTemplate<ClaimRewardResultView>().Instantiate(object());
    view.items = std::move(items);
    view.UpdateView();
    return Open(Ref(view));
}

Task<Ref<CoverView>> PostGameUIViewManager::OpenSceneTransitionView() {
    return Open(Ref(GetTemplate<CoverView>().Instantiate(object())));
}

// ---- For developers ----------------------------------------------------------------------------------

void PostGameUIViewManager::OnFrame() {
    if (Utils::isProduction())
        return;
    if (WentDown(Key::Digit4))
        Forget(ShowSample());
    if (WentDown(Key::Digit5))
        Forget(Reset());
}

// Changes no coins and no mods.
Task<void> PostGameUIViewManager::ShowSample() {
    const std::shared_ptr<RewardItemCatalog>& catalog = RewardManager::Instance()->genericRewardItemCatalog;
    RewardItems items = catalog ? catalog->rewardItems() : RewardItems(RewardManager::drawsPerChest);
    items.resize(std::min<std::size_t>(items.size(), RewardManager::drawsPerChest));
    return StartPostGameSummaryFlow(std::make_shared<ScoreGameResult>(1234), 0, 100, 30, items);
}
