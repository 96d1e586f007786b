/*
 * Plays whole rounds of one minigame in a test world and checks the states, the saved picture, the
 * reports and the ways out. The fixture loads the scene and records each state and each exit from
 * then on; the tests move time forward with Run and act through the screens, the keys or the core.
 * Several tests end a game twice on purpose, since everything that happens at the end must happen
 * once.
 */
#include "games/party/core/PartyGameCore.h"

#include "engine/testing/TestInput.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "foundation/session/Session.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/testing/TestReports.h"
#include "foundation/ui/AlertDialogView.h"
#include "gameframework/ingame/setup/AnimatedSetupInstruction.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/BestOfNMinigameSummaryView.h"
#include "games/party/core/JambooPartyGameSessionController.h"
#include "games/party/core/PartyGameUIManager.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/icebreaker/IceBreaker.h"
#include "games/party/testing/MinigameTest.h"
#include "media/collage/CollageDefinition.h"
#include "media/collage/FirstToFivePartyCollage.h"
#include "media/files/PartyFileManager.h"
#include "media/recording/SceneRecordingManager.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <vector>

namespace Bomblin {

using GameState = PartyGameCore::GameState;
using testing::ElementsAre;

class PartyGame : public MinigameTest {
protected:
    PartyGame() {
        Load(IceBreaker::Describe());
        // The list begins with Initializing, because subscribing passes on the present state too.
        core().state().Subscribe(core(), [this](GameState state) { states.push_back(state); });
        screens().onExitGame.Subscribe(core(), [this] { ++exits; });
    }

    static PartyGameUIManager& screens() { return *Find<PartyGameUIManager>(); }

    // The half second gives a question the time to open before a test looks for it.
    void TapStop() {
        screens().OnTapGameControlViewStopButton();
        Run(0.5f);
    }

    TestInput input;
    std::vector<GameState> states;
    int exits = 0;
};

TEST_F(PartyGame, GoesThroughEachStateOnceAndLeavesItsPicture) {
    GameDataStore::instance().enableThumbnailCapturer = true;
    core().recordingManager->recordingQuality = SceneRecorder::Quality::p360;
    Start();
    EXPECT_TRUE(Reported("start_game_setup").empty());
    // A negative score, to see that the sign survives on the summary and in the report.
    Find<MinigameRule>()->playerScores[1]->SetValue(-7);
    // Like two last hits in one step: the second call finds the state at Ending and does nothing.
    core().EnterEnding();
    core().EnterEnding();
    EXPECT_EQ(Find<TimeController>()->state, TimeController::TimeState::Ended);
    RunToTheEnd();
    // Late calls after the end. Neither may add a state to the list checked below.
    core().EnterEnding();
    core().OnInitialSetupDone();
    Run(5);

    EXPECT_THAT(states,
        ElementsAre(GameState::Initializing, GameState::Setup, GameState::Playing, GameState::Ending,
            GameState::Ended));
    EXPECT_EQ(exits, 0) << "the summary waits";
    const Ref<BestOfNMinigameSummaryView> summary = Find<BestOfNMinigameSummaryView>();
    EXPECT_EQ(summary->playerScoreBoxes[1]->text(), "-7");
    // The files are looked for in the background, so the path arrives some steps after the
    // summary.
    EXPECT_TRUE(world.StepUntil([&] { return !summary->model()->sessionThumbnailPath.value().empty(); }));
    EXPECT_TRUE(std::filesystem::exists(PartyFileManager::GetLocalSessionVideoThumbnailPath(
        core().session->localId, SceneRecorder::Quality::p360, PartyFileManager::Location::Temp)));

    const std::vector<CollageComponent> collage = FirstToFivePartyCollage::GetThumbnailComponents();
    ASSERT_EQ(collage.size(), 1u);
    EXPECT_EQ(collage[0].path, core().session->localId);
    // The 9 is what GetSaliencyScoreForGame gives for IceBreaker.
    EXPECT_EQ(collage[0].saliencyScore, 9);
    ASSERT_EQ(Reported("party_end_minigame").size(), 1u);
    EXPECT_EQ(Reported("party_end_minigame")[0]["player2Score"], "-7");
}

TEST_F(PartyGame, EndsAsAFinishedRoundInTheBackground) {
    Start();
    // No time is run after this: the picture must be in the collage as soon as the pause returns.
    world.application.SetPaused(true);
    EXPECT_FALSE(core().isEndedByStopButton);
    EXPECT_EQ(FirstToFivePartyCollage::GetThumbnailComponents().size(), 1u) << "without the wait";
}

TEST_F(PartyGame, EndsOnceIfItGoesToTheBackgroundWhileItWaits) {
    Start();
    // The game is now at Ending, with its last sound still to come. The pause falls into that wait
    // and must not save a second time.
    core().EnterEnding();
    world.application.SetPaused(true);
    RunToTheEnd();
    EXPECT_EQ(FirstToFivePartyCollage::GetThumbnailComponents().size(), 1u);
}

TEST_F(PartyGame, ReachesItsEndWithoutAScoreController) {
    // Too early, so it only logs an error. The round started next is a normal one.
    core().StopGame(true);
    Start();
    // EndSession now throws. The error is logged, but the game still has to reach its end.
    Find<JambooPartyGameSessionController>()->rightScoreController = {};
    TapStop();
    RunToTheEnd();
    EXPECT_TRUE(core().isEndedByStopButton);
    EXPECT_THAT(world.TakeErrors(),
        testing::IsSupersetOf({"Unexpected calling StopGame() while game has not started",
            "Right Score Controller is not set"}));
}

TEST_F(PartyGame, AsksBeforeAMatchIsLeftAndExitsOnce) {
    screens().stopGameAlert = PartyGameUIManager::StopGameAlert::JambooParty;
    screens().autoDismissSummary = true;
    Start();
    TapStop();
    // The left button goes back to the game, the right one below ends it.
    Find<AlertDialogView>()->OnTapLeftButton();
    Run(0.5f);
    EXPECT_TRUE(core().IsPlaying());

    TapStop();
    Find<AlertDialogView>()->OnTapRightButton();
    RunToTheEnd();
    EXPECT_TRUE(core().isEndedByStopButton);
    EXPECT_EQ(Reported("party__metagame_ended_early").size(), 1u);

    // The summary is open and will also close by itself. The key comes first, and the time run
    // afterwards must not bring a second exit.
    Run(1);
    input.Tap(Key::Return);
    EXPECT_EQ(exits, 1);
    Run(4);
    EXPECT_EQ(exits, 1);
}

TEST_F(PartyGame, WaitsForBothPlayersAndCountsDownOnItsRuleCard) {
    screens().gameSetupView->object().SetActive(true);
    // With one player missing the set-up must not reach its card, however long it runs.
    bodies[1].reset();
    Run(2);
    EXPECT_FALSE(Find<AnimatedSetupInstruction>());
    EXPECT_GT(core().videoInputCanvas->order, DrawOrder::effects); // no scenery before the players

    bodies[1] = Standing(0.89f);
    ASSERT_TRUE(RunUntil([] { return bool(Find<AnimatedSetupInstruction>()); }, 2));
    Run(0.5f);
    // One reading a second, from 5 down to 1. With the half second before, the game has to be
    // running after 5.5 seconds.
    for (int seconds = 5; seconds > 0; --seconds) {
        EXPECT_EQ(Find<AnimatedSetupInstruction>()->countdownLabel->text(),
            fmt::format("GAME WILL START IN {} SEC...", seconds));
        Run(1);
    }
    EXPECT_TRUE(core().IsPlaying());
    EXPECT_LT(core().videoInputCanvas->order, DrawOrder::backdrop);
}

TEST_F(PartyGame, IsLeftByTheBackKeyIfNobodyComes) {
    screens().gameSetupView->object().SetActive(true);
    // No player at all, so there is no card yet and the key leaves without a question.
    bodies = {};
    Run(1);
    input.Tap(Key::Escape);
    EXPECT_EQ(exits, 1);
}

TEST_F(PartyGame, AsksBeforeTheBackKeyEndsAMatchOnItsRuleCard) {
    screens().ruleCardTemplate = AnimatedSetupInstruction::StandardTemplate();
    screens().stopGameAlert = PartyGameUIManager::StopGameAlert::JambooParty;
    ASSERT_TRUE(RunUntil([] { return bool(Find<AnimatedSetupInstruction>()); }, 2));
    // The first press opens the question and the second closes it. If the second also counted as a
    // new request, a dialog would be found below.
    input.Tap(Key::Escape);
    Run(0.5f);
    input.Tap(Key::Escape);
    Run(0.5f);
    EXPECT_FALSE(Find<AlertDialogView>());

    input.Tap(Key::Escape);
    // Longer than the countdown, which must not start the game behind the open question.
    Run(6);
    EXPECT_FALSE(core().IsPlaying()) << "the question is still open";
    input.Tap(Find<AlertDialogView>()->rightButton->object());
    Run(0.5f);
    EXPECT_EQ(exits, 1);
    // The game never reached Playing, so StopGame was not called; the flag comes from the answer
    // to the question.
    EXPECT_TRUE(core().isEndedByStopButton);
    EXPECT_FALSE(core().IsPlaying());
}

} // namespace Bomblin
