/*
 * Checks which screens the manager opens and which events it publishes when the core changes its
 * state. The fixture builds a stage and its screens in a test world, with a test camera and a
 * server that does not answer. The tests set the state directly, let time pass with world.Step and
 * then look at the top view, the state or the log. TakeLog empties the log, so a check sees only
 * what was published since the previous one.
 */
#include "gameframework/ingame/GameUIManager.h"

#include "engine/camera/Cameras.h"
#include "engine/testing/TestCamera.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/session/Session.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameScreens.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"

#include <gmock/gmock.h>

// A whole game without any pictures: the test says what state it is in.
class GameUIManagerTest : public testing::Test {
protected:
    using GameState = ARGameCore::GameState;

    GameUIManagerTest() {
        GlobalConfig::instance().parseEndpoint = GlobalConfig::instance().parseGraphQLEndpoint =
            server.address();
        world.services.Get<Cameras>().Replace({std::make_shared<TestCamera>()});
        screens.onExitGame.Subscribe(screens, [this] { log.push_back("exit"); });
        screens.onRestartGame.Subscribe(screens, [this](const auto&) { log.push_back("restart"); });
        screens.onRelaunchGame.Subscribe(screens, [this](const auto&) { log.push_back("relaunch"); });
        screens.onHighScore.Subscribe(screens, [this](const auto&) { log.push_back("high score"); });
        // Gives the new components a first step, without any time passing, before a test sets a
        // state.
        world.Step(0);
        // EndGame writes its score into this session and the summary is made from it, so it has to
        // exist before a game ends.
        core.session = std::make_shared<Session>(GameId::Reaction, DateTime::UtcNow(), true);
    }

    template <class T> Ref<T> Find() { return screens.FindTopViewOfType<T>(); }

    void EndGame(float score) {
        // The score has to be there before the state changes, because the change opens the
        // summary, which compares it with the high score.
        core.session->score = score;
        core.state.Set(GameState::Ended);
        world.Step(0.3f);
    }

    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }

    // The order of these members matters. The world has to exist before ActiveScene() is asked for
    // a place for the stage, and the core before its screens. Destruction runs the other way, so
    // the log outlives the screens whose subscriptions write to it.
    std::vector<std::string> log;
    TestServer server {
        [](const auto&) { return TestServer::Reply {.bytes = "", .staysOpen = true}; }}; // silent
    TestWorld world;
    std::shared_ptr<ActivityBase> game = std::make_shared<ActivityBase>();
    ARGameCore& core = AddGameStage(ActiveScene(), {.activity = game});
    GameUIManager& screens = AddGameScreens(ActiveScene(), core, SetupInstructionType::FullBody);
};

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(GameUIManagerTest, LeadsFromTheSetupToTheGame) {
    screens.setupConfig.skipCalibratingStage = true;
    core.state.Set(GameState::Setup);
    EXPECT_TRUE(Find<GameSetupView>());
    // Allows the setup 100 steps of 0.1 s, which is 10 s, and stops at the first change of state.
    for (int i = 0; i < 100 && core.state.value() == GameState::Setup; ++i)
        world.Step(0.1f);
    EXPECT_EQ(core.state.value(), GameState::Playing);
    EXPECT_FALSE(Find<GameSetupView>());
    EXPECT_TRUE(Find<GameControlView>());
}

TEST_F(GameUIManagerTest, RunsTheStepsOfAGameThatHasNoSetupView) {
    bool hasRun = false;
    // A missing view differs from an inactive one: the manager goes on with the setup instead of
    // reporting it done.
    screens.gameSetupView = {};
    screens.setupConfig.customSetupSteps.mainSetupPreStep = [&] {
        hasRun = true;
        return Delay(1);
    };
    core.state.Set(GameState::Setup);
    // No step lies between, so the custom step has to begin within the call that sets the state.
    EXPECT_TRUE(hasRun);
    EXPECT_THAT(screens.viewStack, IsEmpty());
}

TEST_F(GameUIManagerTest, PlaysAtOnceWithoutASetup) {
    // An inactive view tells the manager to skip the setup.
    screens.gameSetupView->object().SetActive(false);
    core.state.Set(GameState::Setup);
    // The change may take a few steps, but no time: both are of zero seconds.
    world.Step(0);
    world.Step(0);
    EXPECT_EQ(core.state.value(), GameState::Playing);
}

TEST_F(GameUIManagerTest, LeavesTheSetupOnce) {
    core.state.Set(GameState::Setup);
    Forget(screens.gameSetupView->OnTapCloseButton());
    // Comes while the first tap is still being handled. In the 20 s that follow there must be just
    // one exit, and the setup must not go on to the game.
    Forget(screens.gameSetupView->OnTapCloseButton());
    for (int i = 0; i < 20; ++i)
        world.Step(1);
    EXPECT_THAT(TakeLog(), ElementsAre("exit"));
    EXPECT_EQ(core.state.value(), GameState::Setup);
}

TEST_F(GameUIManagerTest, StopsTheGameAtATap) {
    core.state.Set(GameState::Playing);
    world.Step(0.3f);
    const Ref<GameControlView> controls = Find<GameControlView>();
    // No stopGameAlert is set here, so the tap ends the game without a question.
    controls->OnTapStopButton();
    EXPECT_EQ(core.state.value(), GameState::Ending);
    EXPECT_TRUE(core.isEndedByStopButton());
    controls->OnTapStopButton(); // which is no error
}

TEST_F(GameUIManagerTest, AsksBeforeItStopsWhatConcernsOthers) {
    core.state.Set(GameState::Playing);
    world.Step(0.3f);
    screens.stopGameAlert = GameUIManager::StopGameAlert::JambooParty;
    // Stops the game by its button and answers the dialog with the given one: the left button
    // plays on, the right one leaves. The views are looked up anew each time, because the dialog
    // lies on top only while it is open.
    const auto tapDialog = [&](Ref<Button> AlertDialogView::*button) {
        Find<GameControlView>()->OnTapStopButton();
        world.Step(0.3f);
        EXPECT_EQ(Find<AlertDialogView>()->model()->title.value(), "Leave the party?");
        ((*Find<AlertDialogView>()).*button)->Click();
        world.Step(0.3f);
        EXPECT_FALSE(Find<AlertDialogView>());
    };
    tapDialog(&AlertDialogView::leftButton);
    EXPECT_EQ(core.state.value(), GameState::Playing);
    tapDialog(&AlertDialogView::rightButton);
    EXPECT_EQ(core.state.value(), GameState::Ending);
}

TEST_F(GameUIManagerTest, AnnouncesANewBestScore) {
    core.highScore = 10;
    EndGame(10);
    EXPECT_THAT(TakeLog(), IsEmpty());
    // Sets the same state a second time, which still has to open a new summary. The high score is
    // 10 throughout, so 11 beats it where 10 did not.
    EndGame(11);
    EXPECT_THAT(TakeLog(), ElementsAre("high score"));
    Find<GameSummaryView>()->OnTapReplayButton();
    EXPECT_THAT(TakeLog(), ElementsAre("restart"));
}

TEST_F(GameUIManagerTest, ClosesTheSummaryUnlessThePlayerIsFaster) {
    screens.autoDismissSummary = true;
    EndGame(0);
    // With the 0.3 s from EndGame, 2.8 s have passed and the summary is still there. One more
    // second has to be enough, so it closes between 2.8 s and 3.8 s after the end.
    world.Step(2.5f);
    EXPECT_THAT(TakeLog(), IsEmpty());
    world.Step(1);
    EXPECT_THAT(TakeLog(), ElementsAre("exit"));

    screens.relaunchAfterClose = true;
    EndGame(0);
    screens.viewStack.back()->object().Find<GameSummaryView>()->OnTapCloseButton();
    // Longer than the dismissal took above. A single entry in the log shows that the tap has
    // cancelled it.
    world.Step(5);
    EXPECT_THAT(TakeLog(), ElementsAre("relaunch"));
}

TEST_F(GameUIManagerTest, ShowsItsControlsForAWhile) {
    TestInput input;
    core.state.Set(GameState::Playing);
    world.Step(0.3f);
    const Ref<GameControlView> controls = Find<GameControlView>();
    const auto isShown = [&] { return controls->overlay->object().IsActive(); };
    EXPECT_FALSE(isShown());
    input.Tap(glm::vec2(900, 700));
    world.Step(0.4f);
    EXPECT_TRUE(isShown());
    // Counted from the tap, the controls are still there after 0.4 + 4.9 = 5.3 s. The next two
    // steps lead to 5.9 s, when they have to be gone.
    world.Step(4.9f);
    EXPECT_TRUE(isShown());
    world.Step(0.2f);
    world.Step(0.4f);
    EXPECT_FALSE(isShown());

    // A button that is held down holds a drawn player's hand.
    input.MovePointer({900, 700});
    // Held for 0.4 s, this press no longer counts as a tap, so the controls stay hidden.
    input.Press();
    world.Step(0.4f);
    input.Release();
    world.Step(0.4f);
    EXPECT_FALSE(isShown());

    // A second tap hides them at once, and nothing brings them back.
    input.Tap(glm::vec2(900, 700));
    input.Tap(glm::vec2(900, 700));
    world.Step(0.4f);
    EXPECT_FALSE(isShown());
    // Longer than the controls stay after a single tap, so a timer left over from the first tap
    // would show itself here.
    world.Step(6);
    EXPECT_FALSE(isShown());

    input.Tap(Key::Return); // shows them, and the next one stops
    world.Step(0.4f);
    EXPECT_EQ(core.state.value(), GameState::Playing);
    input.Tap(Key::Return);
    EXPECT_EQ(core.state.value(), GameState::Ending);
}
