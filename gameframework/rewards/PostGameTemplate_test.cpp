/*
 * Plays shows after a game from the start of their flow to its end, and reads the texts and states
 * of the screens that come up. The fixture registers the demo scene and sets up the managers with
 * a small bunny hop screen that only records its stars. WaitFor moves the time on until a screen
 * exists, so the tests follow the screens in the order in which they appear. A flow that a test
 * starts itself is kept as a Task, which tells how it ended.
 */
#include "engine/ui/widgets/Slider.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/rewards/RewardManagers.h"
#include "gameframework/rewards/RewardsDemo.h"
#include "gameframework/testing/TestGameScene.h"
#include "progression/ProgressManager.h"
#include "progression/RewardManager.h"
#include "progression/postgame/BunnyHopSummaryView.h"
#include "progression/postgame/ClaimRewardResultView.h"
#include "progression/postgame/ClaimRewardView.h"
#include "progression/postgame/RewardProgressView.h"
#include "progression/postgame/RewardTileView.h"
#include "progression/postgame/ScoreSummaryView.h"
#include "progression/testing/SampleMods.h"

using namespace RewardSystem;

namespace {

class PostGameShow : public TestGameScene {
protected:
    PostGameShow()
        : TestGameScene([](GameCatalogue& games) { games.AddScene("RewardsDemo", BuildRewardsDemo); }) {
        AddRewardManagers({SampleMods()}, {},
            ViewTemplate<BunnyHopSummaryView>({.name = "BunnyHopSummary"}, [this](BunnyHopSummaryView& view) {
                view.showResult = [this](const BunnyHopGameResult& result) { shownStars = result.stars; };
            }));
        person.frameSeconds = 0.1f;
    }

    static Task<Ref<PostGameUIViewManager>> EndGame(int points, std::shared_ptr<BaseGameResult> result) {
        return RewardManager::Instance()->StartPostGameSummaryFlow(
            {.activityPointsToGain = points, .gameResult = std::move(result)});
    }

    // If no T turns up in time, the test counts as failed but runs on, and the returned Ref is
    // empty. The extra 0.1 s lets a new screen live for a moment before its texts are read.
    template <class T> Ref<T> WaitFor() {
        EXPECT_TRUE(person.WaitAtMost(12, [] { return bool(Find<T>()); })) << TypeName<T>();
        person.Wait(0.1f);
        return Find<T>();
    }

    float shownStars = 0;
};

} // namespace

TEST_F(PostGameShow, TheDemoPlayerBreaksTheChestByHandAndNotByStandingThere) {
    DemoSkill::Shared() = DemoSkill::StandingStill();
    Load("RewardsDemo");
    const Ref<ScoreSummaryView> score = WaitFor<ScoreSummaryView>();
    person.Wait(1);
    // This is the score that RunShow hands in. The demo first tops the coins up to 21 of 30, so
    // its 9 points fill the bar exactly.
    EXPECT_EQ(score->scoreValueLabel->text(), "128");
    EXPECT_EQ(WaitFor<RewardProgressView>()->progressText->text(), "30/30 (+9)");

    const Ref<ClaimRewardView> chest = WaitFor<ClaimRewardView>();
    person.frameSeconds = 0.25f; // each frame goes through the network from here on
    person.Wait(4);
    // Four seconds with a player who stands still must leave the chest shut. Only the change of
    // DemoSkill below may open it.
    EXPECT_FALSE(chest->isChestOpened().value());
    DemoSkill::Shared() = DemoSkill::Good();
    EXPECT_TRUE(person.WaitAtMost(4, [&] { return chest->isChestOpened().value(); }));
    WaitFor<ClaimRewardResultView>();
    EXPECT_TRUE(person.WaitAtMost(12, [] { return !Find<PostGameUIViewManager>(); }));
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
}

TEST_F(PostGameShow, WhoHasLeftThePictureOpensTheChestByKey) {
    LeaveOutDetection();
    const auto& catalog = RewardManager::Instance()->genericRewardItemCatalog;
    *catalog = {
        .modRewardItems = {std::make_shared<ModRewardItem>(RewardItemRarity::Rare, ModId::WaMPawLeft, 1)}};
    // With 25 coins in store and 10 points to gain, only 5 fit under the limit of 30, hence the
    // "+5".
    ProgressManager::Instance()->activityCoinStore->Gain(25, false);
    const auto flow = EndGame(10, std::make_shared<ScoreGameResult>(3));
    EXPECT_EQ(WaitFor<RewardProgressView>()->progressText->text(), "30/30 (+5)");
    const Ref<ClaimRewardView> chest = WaitFor<ClaimRewardView>();
    person.input.Tap(Key::Escape);
    person.input.Tap(Key::Return); // too early
    person.Wait(3.5f);
    EXPECT_FALSE(chest->isChestOpened().value());
    // The same key that did nothing right after the chest appeared opens it now, after 3.5 s.
    person.input.Tap(Key::Return);

    const auto tiles = WaitFor<ClaimRewardResultView>()->object().FindAllInChildren<RewardTileView>();
    ASSERT_EQ(tiles.size(), 1u);
    EXPECT_EQ(tiles[0]->title->text(), "+3");
    EXPECT_EQ(tiles[0]->progressLabel->text(), "Use\n(Durable)\nUnlocked!");
    EXPECT_TRUE(person.WaitAtMost(12, [&] { return !flow.IsRunning(); }));
}

// Ten coins of 30 leave the bar unfilled, so the flow ends without a view for claiming.
TEST_F(PostGameShow, WithoutAFullBarTheCoverFollowsTheCoins) {
    const auto result = std::make_shared<BunnyHopGameResult>();
    result->stars = 1.5f;
    const auto flow = EndGame(10, result);
    WaitFor<BunnyHopSummaryView>();
    EXPECT_EQ(shownStars, 1.5f);

    ASSERT_TRUE(person.WaitAtMost(12, [&] { return !flow.IsRunning(); }));
    const Ref<PostGameUIViewManager> screens = flow.result();
    const Ref<RewardProgressView> progress = screens->FindTopViewOfType<RewardProgressView>();
    EXPECT_EQ(progress->slider->value(), 10);
    EXPECT_TRUE(progress->hasFinishedRun);
    EXPECT_FALSE(screens->claimRewardView);
    // The screens have to outlive the change of scene with their whole stack, until
    // ResetAndDestroy takes them away and empties the Ref.
    Load("HomeUIScene");
    EXPECT_EQ(screens->viewStack.size(), 3u);
    Forget(screens->ResetAndDestroy());
    person.Wait(0.5f);
    EXPECT_FALSE(screens);
}

TEST_F(PostGameShow, GoesOnWithoutTheCoinsIfTheyCannotBePaidOut) {
    *RewardManager::Instance()->genericRewardItemCatalog = {
        .modRewardItems = {std::make_shared<ModRewardItem>(
            RewardItemRarity::Rare, ModId::SkipnikBull, 1)}}; // of no game here
    ProgressManager::Instance()->activityCoinStore->Gain(25, false);
    const auto flow = EndGame(10, std::make_shared<ScoreGameResult>(3));
    // The bar stays at the 25 coins from before, and the flow must still end as Succeeded and not
    // with an exception.
    EXPECT_EQ(WaitFor<RewardProgressView>()->progressText->text(), "25/30 (+0)");
    EXPECT_TRUE(person.WaitAtMost(12, [&] { return flow.status() == TaskStatus::Succeeded; }));
    world.TakeErrors();
}

// The exception stays in the task until result() is called, so the wait itself doesn't throw.
TEST_F(PostGameShow, AnUnknownResultEndsTheShowWithAnError) {
    const auto flow = EndGame(0, nullptr);
    ASSERT_TRUE(person.WaitAtMost(3, [&] { return !flow.IsRunning(); }));
    EXPECT_THROW(flow.result(), std::runtime_error);
}
