/*
 * Plays the party in a simulated world, from the welcome to the summary of a match, by keys, taps
 * and direct calls on the views. The fixture Party registers the scenes and steps the world with
 * poses of drawn players, and its helpers build on each other: EnterAgain opens the landing view,
 * StartMatch goes on to the wheel, and PlayRound spins it and ends a minigame with given scores.
 * WholeParty does the same with the real home screen. Errors that a test leaves in the world fail
 * it at the end, so tests that provoke errors take them out first.
 */
#include "games/party/JambooParty.h"

#include "engine/async/Task.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Threads.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/storage/Json.h"
#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/session/Session.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestReports.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/KeyboardController.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/kit/hud/TimeController.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/views/landing/GamePlayButtonController.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "games/party/collection/PartyMiniGameSelectionView.h"
#include "games/party/core/BestOfNMinigameSummaryView.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/PartyGameUIManager.h"
#include "games/party/kit/Minigame.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/landing/BaseMetaGameViewManager.h"
#include "games/party/landing/JambooPartyLandingView.h"
#include "games/party/landing/JambooPartyOnboardingDialogueView.h"
#include "games/party/landing/JambooPartyTileDetailsView.h"
#include "games/party/landing/MetaGameListView.h"
#include "games/party/landing/MetagamePopupView.h"
#include "games/party/landing/PartyGameViewManager.h"
#include "games/party/landing/PartyMetaGameTile.h"
#include "games/party/match/FirstToFiveViewManager.h"
#include "games/party/match/MatchDemoPlayers.h"
#include "games/party/match/MetaGameSummaryView.h"
#include "games/party/match/RoulettePocket.h"
#include "games/party/match/RouletteWheelBehaviour.h"
#include "games/party/minigames/Minigames.h"
#include "games/party/testing/MinigameTest.h"
#include "games/party/testing/TestPoseFeed.h"
#include "home/HomeScenes.h"
#include "home/survey/SurveyManager.h"
#include "media/collage/CollageExportView.h"
#include "pose/CvDetectionManager.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <functional>
#include <iterator>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace Bomblin {

using namespace Landing;
using GameState = PartyGameCore::GameState;

// The party's scene, with poses straight from the drawn players.
class Party : public testing::Test {
protected:
    // Empty registers a bare scene under the home screen's name, so that leaving the party has
    // somewhere to go. Real brings the actual home scenes with the party's tile.
    enum class Home { Empty, Real };

    // The catalogue must be filled before its scenes are registered and its tiles are handed to
    // the home screen.
    explicit Party(Home home = Home::Empty) {
        PlayWithoutNetwork();
        AddJambooParty(games);
        games.RegisterScenes(world.scenes);
        if (home == Home::Real)
            RegisterHomeScenes(world.scenes, games.tiles());
        else
            world.scenes.Register("HomeUIScene", [](SceneObject&) {});
    }

    // Runs after each test, so an unexpected error counts even if every check in the test passed.
    // Only missing recordings are forgiven.
    ~Party() override {
        for (const std::string& error : world.TakeErrors())
            EXPECT_TRUE(IsAboutMissingRecording(error)) << error;
    }

    // Searches from the root through all loaded scenes and gives an empty Ref if there is no T.
    template <class T> static Ref<T> Find() { return World::Current().scenes.root().FindInChildren<T>(); }
    template <class T> bool WaitFor(float mostSeconds = 15) {
        return RunUntil([] { return bool(Find<T>()); }, mostSeconds);
    }

    // Checks before the first step, so nothing moves if the condition already holds, and once more
    // after the last. The limit is in game time. Waiting for the workers after each step keeps
    // results from depending on how fast the machine is.
    bool RunUntil(const std::function<bool()>& condition, float mostSeconds) {
        for (const double end = Now().gameSeconds() + mostSeconds;
             !condition() && Now().gameSeconds() < end;) {
            StepWithDrawnPoses();
            WaitForWorkers();
        }
        return condition();
    }

    // The condition never holds, so the whole time is played.
    void Run(float seconds) {
        RunUntil([] { return false; }, seconds);
    }

    // Leaves 0.6 s after each key for the screen to change, so that the next key reaches the new
    // one.
    void Press(std::initializer_list<Key> keys) {
        for (const Key key : keys) {
            input.Tap(key);
            Run(0.6f);
        }
    }

    // A failed ASSERT leaves only this function, not the test. Where going on would make no sense,
    // callers wrap such helpers in ASSERT_NO_FATAL_FAILURE.
    void Enter() {
        Forget(AddressableSceneLoader::shared().LoadSceneAsync("JambooParty", LoadMode::Single));
        ASSERT_TRUE(world.StepUntil([] { return bool(Find<JambooPartyLandingView>()); }));
        Run(1);
    }

    // Marks the welcome and the removal survey as already shown, so that neither lies in front of
    // the landing view and takes the first key.
    static void HaveBeenHere() {
        PlayerPrefsStore::shownJambooPartyRemovalSurvey.Set(true);
        PlayerPrefsStore::shownJambooPartyOnboardingDialogue.Set(true);
    }

    void EnterAgain() {
        HaveBeenHere();
        Enter();
    }

    // The three keys go from the landing view to the list, from its first card to the popup, and
    // from there into the match. The wheel comes only after the set-up, hence the wait.
    void StartMatch() {
        EnterAgain();
        Press({Key::Return, Key::Return, Key::Return});
        match = Find<FirstToFiveViewManager>();
        ASSERT_TRUE(WaitFor<RouletteWheelBehaviour>());
    }

    // Spins the wheel by key.
    void StartRound() {
        ASSERT_TRUE(WaitFor<RouletteWheelBehaviour>());
        Run(0.5f);
        Press({Key::Return});
        ASSERT_TRUE(RunUntil([] { return Find<PartyGameCore>() && Find<PartyGameCore>()->IsPlaying(); }, 15));
    }

    // Skips the play itself: scores are written into the running rule, and EnterEnding finishes
    // the round. The scores can be set only after StartRound, because the rule arrives with the
    // minigame. Returns with the summary on screen and the minigame gone.
    void PlayRound(int leftScore, int rightScore) {
        ASSERT_NO_FATAL_FAILURE(StartRound());
        Find<MinigameRule>()->playerScores[0]->SetValue(leftScore);
        Find<MinigameRule>()->playerScores[1]->SetValue(rightScore);
        Find<PartyGameCore>()->EnterEnding();
        ASSERT_TRUE(RunUntil([] { return !Find<PartyGameCore>(); }, 15));
        EXPECT_TRUE(Find<FirstToFiveViewManager>()) << "nothing to be seen";
        ASSERT_TRUE(WaitFor<MetaGameSummaryView>());
    }

    // Being in front means more than being there: no metagame may be left, no camera detection may
    // be found, and the selection must lie within the list, or keys would go elsewhere.
    bool IsListInFront() {
        Run(0.5f);
        const Ref<MetaGameListView> list = Find<MetaGameListView>();
        return list && !Find<BaseMetaGameViewManager>() && !Find<CvDetectionManager>() && SelectedObject()
            && SelectedObject()->IsWithin(list->object());
    }

    // Declared first, so the world exists before the members below and outlives them.
    TestWorld world;
    TestInput input;
    TestBackend backend;
    GameCatalogue games;
    // Becomes empty when the match is destroyed, which tests use to see that a rematch has
    // replaced it.
    Ref<FirstToFiveViewManager> match;
};

class WholeParty : public Party {
protected:
    // The base has registered the scenes by now but loaded none, so these settings are in place
    // before the home screen first reads them.
    WholeParty() : Party(Home::Real) {
        Settings().SetInteger("isOnboarded", 1);
        GameDataStore::instance().isHomeUISceneInitialized = true;
        GameDataStore::instance().enableThumbnailCapturer = true;
        PlayerPrefsStore::canAccessJambooParty.Set(true);
        HaveBeenHere();
    }

    // The name must exist in the scene, since the result is dereferenced at once.
    void Tap(const char* name) {
        input.Tap(*world.scenes.root().FindNamed(name));
        Run(0.6f);
    }
};

// The drawn players slap the wheel and play by themselves. Each minigame's clock runs out after a few
// seconds.
TEST_F(WholeParty, IsPlayedFromTheHomeScreenToTheCollageAndAgain) {
    Forget(world.scenes.Load("HomeUIScene", LoadMode::Single));
    Run(1);
    Tap("JambooParty");
    ASSERT_TRUE(WaitFor<JambooPartyLandingView>());
    Run(0.5f);
    AddMatchDemoPlayers(ActiveScene());
    Press({Key::Return, Key::Return, Key::Return});
    match = Find<FirstToFiveViewManager>();

    std::size_t rounds = 0;
    // Up to 20 s are allowed for the slap, the spin and the start of the minigame. After 4 s of
    // play the clock is set to zero, which ends the round in the regular way.
    for (; !match->CheckIsMetaGameEnded(); ++rounds) {
        ASSERT_TRUE(WaitFor<TimeController>(20));
        Run(4);
        Find<TimeController>()->StartTimer(0);
        ASSERT_TRUE(WaitFor<MetaGameSummaryView>());
    }
    EXPECT_EQ(std::max(match->leftPlayerTotalScore, match->rightPlayerTotalScore), 5);

    // Sessions reach the backend some time after the round, so the world has to go on until there
    // is one for each round.
    ASSERT_TRUE(world.StepUntil([&] { return backend.sessions().size() == rounds; }));
    int leftStars = 0;
    std::set<std::string> minigames;
    for (const TestBackend::GameSession& session : backend.sessions()) {
        // Counts the left player's stars again from the reported scores. A tie is a star for both,
        // hence >=: 3 to 3 adds one, 2 to 3 adds none.
        leftStars += session.leftScore.value() >= session.rightScore.value();
        minigames.insert(session.gameId);
    }
    EXPECT_EQ(leftStars, match->leftPlayerTotalScore);
    // As many different ids as rounds means that no minigame was played twice.
    EXPECT_EQ(minigames.size(), rounds);

    Run(4);
    Tap("Photos");
    const Ref<CollageExportView> collage = Find<CollageExportView>();
    EXPECT_EQ(collage->definition->components.size(), rounds);
    EXPECT_TRUE(world.StepUntil([&] { return !collage->loadingIndicator->object().IsActive(); }));
    Press({Key::Escape});

    Tap("Rematch");
    // The rematch is a new manager and not the old one set back, so the old Ref is empty and the
    // stars begin at 0.
    EXPECT_FALSE(match);
    ASSERT_TRUE(WaitFor<RouletteWheelBehaviour>());
    EXPECT_EQ(Find<FirstToFiveViewManager>()->leftPlayerTotalScore, 0);
}

TEST_F(Party, WelcomesAndAsksEachThingOnce) {
    // Not EnterAgain: this is a first visit, with nothing marked as shown.
    Enter();
    ASSERT_TRUE(Find<JambooPartyOnboardingDialogueView>());
    Press({Key::Return}); // the welcome lies in front
    EXPECT_FALSE(Find<JambooPartyOnboardingDialogueView>());
    ASSERT_TRUE(Find<SurveyManager>());
    // The first key closes the survey and the second leaves the party.
    Press({Key::Escape, Key::Escape});
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");

    // Three more visits. Only the second finds the beta survey due. Closing it stores Skipped, so
    // the third visit is not asked again.
    for (const bool isDue : {false, true, false}) {
        if (isDue)
            PlayerPrefsStore::shouldShowJambooPartyBetaSurvey.Set(PartyGameViewManager::Due);
        Enter();
        EXPECT_FALSE(Find<JambooPartyOnboardingDialogueView>());
        ASSERT_EQ(bool(Find<SurveyManager>()), isDue);
        if (isDue)
            Press({Key::Escape});
        Press({Key::Escape});
    }
    EXPECT_EQ(PlayerPrefsStore::shouldShowJambooPartyBetaSurvey.value(), PartyGameViewManager::Skipped);
}

TEST_F(Party, IsLeftAlsoIfNoLoaderKnowsItsScene) {
    EnterAgain();
    Forget(world.scenes.Load("HomeUIScene", LoadMode::Single));
    Run(0.1f);
    // EnterAgain had used this loader. After this the party is loaded past it, straight through
    // the world's scenes, and must still find its way home.
    Forget(AddressableSceneLoader::shared().UnloadSceneAsync("JambooParty"));
    Forget(world.scenes.Load("JambooParty", LoadMode::Single));
    Run(1);
    Press({Key::Escape});
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
    // Exactly one error is expected in the whole test. Taking it here also keeps the destructor
    // from failing on it.
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre("Scene is not loaded"));
}

// Leaves a new object in the active scene at every frame, so a minigame that is not cleaned up
// completely gives itself away.
class Litterer : public Component {
protected:
    void OnFrame() override { ActiveScene().Add("Litter"); }
};

TEST_F(Party, OffersEveryMinigameInItsCollectionAndCleansUpAfterEach) {
    EnterAgain();
    Press({Key::Return});
    const Ref<MetaGameListView> cards = Find<MetaGameListView>();
    input.Tap(cards->manager->items[1]->object()); // which brings it to the middle
    Run(1);
    EXPECT_EQ(cards->introLabel->text(), "Pick any game and play it once.");
    Press({Key::Return});
    // Return opens the selected minigame, Escape leaves it from its set-up and Right selects the
    // next cell. This works only while the grid has the order of Minigames(), which the comparison
    // of ids confirms.
    for (const Minigame& minigame : Minigames()) {
        Press({Key::Return});
        ASSERT_TRUE(WaitFor<GameSetupView>());
        EXPECT_EQ(Find<PartyGameCore>()->activity->id, minigame.id);
        ActiveScene().Add<Litterer>();
        Press({Key::Escape, Key::Right});
        ASSERT_TRUE(Find<PartyMiniGameSelectionView>());
        EXPECT_FALSE(world.scenes.root().FindNamed("Litter"));
    }
    Press({Key::Escape});
    EXPECT_TRUE(IsListInFront());
}

TEST_F(Party, ACollectionMayAdvanceByItself) {
    EnterAgain();
    Press({Key::Return, Key::Right, Key::Return});
    const Ref<PartyMiniGameSelectionView> grid = Find<PartyMiniGameSelectionView>();
    grid->isAutoAdvance = true;
    // An index past the end has to wrap around. With ten minigames it would be 21, and 21 modulo
    // 10 is 1, so the second one is expected below.
    grid->currMiniGameIndex = 2 * int(Minigames().size()) + 1;
    grid->AdvanceModeDidUpdate();
    Press({Key::Return});
    // The minigame must not come in the first two seconds but within the one after. With the 0.6 s
    // of the key press, that is about 2.6 to 3.6 s after the key.
    EXPECT_FALSE(WaitFor<PartyGameCore>(2));
    ASSERT_TRUE(WaitFor<PartyGameCore>(1));
    EXPECT_EQ(Find<PartyGameCore>()->activity->id, Minigames()[1].id);
}

TEST_F(Party, AMatchGivesTiesToBothAndMayEndInOne) {
    StartMatch();
    // Two stars win a match of three. The rounds go to the right, to the left and to both, so both
    // players reach 2 in the same round and the match ends in a tie.
    match->bestOfN = 3;
    PlayRound(-1, 4);
    PlayRound(7, 2);
    // The second round must bring another minigame, and the first one must now stand at the end of
    // the tile's list.
    EXPECT_NE(match->playedMiniGames.at(0), match->playedMiniGames.at(1));
    EXPECT_EQ(match->tile->miniGames.back(), match->playedMiniGames[0]) << "locked for the second round";
    PlayRound(3, 3);
    Run(4);

    const Ref<MetaGameSummaryView> summary = Find<MetaGameSummaryView>();
    EXPECT_TRUE(summary->tieWinnerBoard->IsActiveInScene() && summary->playerTwoNameLabel->IsActiveInScene());
    EXPECT_FALSE(summary->playerOneWinnerBoard->IsActiveInScene());
    EXPECT_EQ(PlayerPrefsStore::playedJambooPartyMiniGameIds().size(), 3u);
    EXPECT_EQ(PlayerPrefsStore::shouldShowJambooPartyBetaSurvey.value(), PartyGameViewManager::Due);
    const Json report = Reported("party_end_metagame").at(0);
    EXPECT_EQ(report["gameEndedReason"], "metagameCompleted");
    EXPECT_EQ(report["player2RoundsWon"], "2");
    // Far more stars than a match of three can give, to see that the board copes.
    summary->playerOneScore->SetCurrentStar(99);

    Press({Key::Return}); // the rematch, which nobody tracks
    match = Find<FirstToFiveViewManager>();
    PlayRound(1, 0);
    // Nothing of the 2 to 2 before is carried over: one round won gives 1 to 0.
    EXPECT_EQ(match->leftPlayerTotalScore, 1);
    EXPECT_EQ(match->rightPlayerTotalScore, 0);
}

TEST_F(Party, AMatchWithFewMinigamesBeginsThemAnewAndKnowsThem) {
    EnterAgain();
    Press({Key::Return});
    // Must happen while the list is open and before the match starts. With a single minigame left,
    // the second round has to repeat it, and its pocket no longer counts as new.
    Find<MetaGameListView>()->GetTileAndCache(0)->miniGames.resize(1);
    Press({Key::Return, Key::Return});
    for (const bool isNew : {true, false}) {
        ASSERT_TRUE(WaitFor<RoulettePocket>());
        EXPECT_EQ(Find<RoulettePocket>()->isNew, isNew);
        PlayRound(1, 0);
    }
}

TEST_F(Party, TheWheelWaitsForASlapAlsoOfPlayersWhoStandNear) {
    // Set before the match, so the players already stand near during the set-up.
    VirtualPlayers::Current().SetBuild({.distance = 2.55f});
    StartMatch();
    Run(3);
    // After three seconds in which nobody slaps, the wheel must still be waiting. The demo players
    // added next do slap it, and it can no longer be spun.
    EXPECT_TRUE(Find<RouletteWheelBehaviour>()->canSpin());
    AddMatchDemoPlayers(ActiveScene());
    Run(2);
    EXPECT_FALSE(Find<RouletteWheelBehaviour>()->canSpin());
}

TEST_F(Party, AMatchIsLeftFromItsSetupItsWheelOrAMinigame) {
    EnterAgain();
    // The fourth key comes before the set-up is through, so the match is left from there.
    Press({Key::Return, Key::Return, Key::Return, Key::Escape});
    EXPECT_TRUE(IsListInFront());

    Press({Key::Return, Key::Return});
    ASSERT_TRUE(WaitFor<RouletteWheelBehaviour>());
    // At the wheel, Escape only asks. The right button of the dialogue confirms.
    Press({Key::Escape});
    Find<AlertDialogView>()->OnTapRightButton();
    EXPECT_TRUE(IsListInFront());

    Press({Key::Return, Key::Return});
    StartRound();
    // Read before the game is stopped, because the core is gone afterwards.
    const std::string stopped(GameIdMethods::StringValue(Find<PartyGameCore>()->activity->id));
    Find<PartyGameCore>()->StopGame(true);
    ASSERT_TRUE(WaitFor<MetaGameListView>());
    EXPECT_TRUE(IsListInFront());
    // A minigame that was stopped does not count as played.
    EXPECT_TRUE(PlayerPrefsStore::playedJambooPartyMiniGameIds().empty());

    const std::vector<Json> reports = Reported("party_end_metagame");
    // One report for each way out, in the order above.
    ASSERT_EQ(reports.size(), 3u);
    EXPECT_EQ(reports[0]["gameEndedReason"], "gameSetup");
    EXPECT_EQ(reports[2]["gameEndedReason"], "user_quit_" + stopped);
}

TEST_F(Party, AMatchGoesOnThroughMishaps) {
    // Puts the application in the background for a second. It is done at the wheel, during a
    // minigame and on the summary.
    const auto minimise = [this] {
        world.application.SetPaused(true);
        Run(1);
        world.application.SetPaused(false);
    };
    StartMatch();
    match->bestOfN = 3;
    minimise();

    // From here on uploads fail, so the first round's session never arrives.
    backend.isBroken = true;
    ASSERT_NO_FATAL_FAILURE(StartRound());
    // Ninety frames of a thirtieth of a second are three seconds with only the first player in the
    // picture. The frames are fed by hand because Run would draw both.
    for (int frame = 0; frame < 90; ++frame) { // the second player has left
        Feed(DetectionOf({PointsOfDrawnPlayer(0), std::nullopt}));
        world.Step(1 / 30.f);
    }
    Find<MinigameRule>()->playerScores[0]->SetValue(1);
    Find<MinigameRule>()->playerScores[1]->SetValue(5);
    minimise(); // which ends the round
    ASSERT_TRUE(WaitFor<MetaGameSummaryView>());
    minimise();
    EXPECT_EQ(match->rightPlayerTotalScore, 1);
    // TakeErrors empties the world's list, so the errors are collected over the steps. The failed
    // upload may show up in any of them.
    std::vector<std::string> errors;
    EXPECT_TRUE(world.StepUntil([&] {
        std::ranges::move(world.TakeErrors(), std::back_inserter(errors));
        return std::ranges::any_of(
            errors, [](const std::string& error) { return error.find("500") != error.npos; });
    }));

    backend.isBroken = false;
    ASSERT_NO_FATAL_FAILURE(PlayRound(0, 2));
    // The right player won 5 to 1 and now 2 to 0, which makes the two stars a match of three
    // needs.
    EXPECT_TRUE(match->CheckIsMetaGameEnded());
    // Only the second round was played with a working backend, hence one session.
    EXPECT_TRUE(world.StepUntil([this] { return backend.sessions().size() == 1; }));
    world.TakeErrors(); // others of the broken backend
}

// Impatient players tap twice, or two things at once.
TEST_F(Party, EachScreenIsAnsweredOnce) {
    EnterAgain();
    Press({Key::Return});
    const Ref<MetaGameListView> list = Find<MetaGameListView>();
    // Going back is first, so the start that follows must not open the popup.
    list->OnTapBack();
    list->OnTapStartButton();
    Run(1);
    EXPECT_FALSE(Find<MetagamePopupView>());

    Press({Key::Return, Key::Return});
    const Ref<MetagamePopupView> popup = Find<MetagamePopupView>();
    // The first tap wins: the second start must not add another match, and the close must not undo
    // it.
    popup->TapStartButton();
    popup->TapStartButton();
    popup->TapCloseButton();
    Run(1);
    const auto matches = [this] { return world.scenes.root().FindAllInChildren<FirstToFiveViewManager>(); };
    ASSERT_EQ(matches().size(), 1u);

    match = matches()[0];
    // A single star now ends the match, so one round leads to the final summary.
    match->bestOfN = 1;
    ASSERT_NO_FATAL_FAILURE(PlayRound(1, 0));
    Run(5);
    const Ref<MetaGameSummaryView> summary = Find<MetaGameSummaryView>();
    summary->TapRematchButton();
    summary->TapRematchButton();
    summary->TapExitButton();
    Run(1);
    // Two rematches and an exit at once give one new match, and the old one is gone.
    ASSERT_EQ(matches().size(), 1u);
    EXPECT_FALSE(match);
    Press({Key::Escape});
    EXPECT_TRUE(IsListInFront());

    Press({Key::Right, Key::Return});
    const Ref<PartyMiniGameSelectionView> grid = Find<PartyMiniGameSelectionView>();
    // Start before close: the minigame opens. Further down the order is reversed, and the grid
    // closes without starting anything.
    grid->onTapStart.Publish(Minigames()[0].activity());
    grid->TapCloseButton();
    ASSERT_TRUE(WaitFor<GameSetupView>());
    Press({Key::Escape});
    grid->TapCloseButton();
    grid->onTapStart.Publish(Minigames()[0].activity());
    EXPECT_TRUE(IsListInFront());
}

TEST_F(Party, AMatchOutlivesMinigamesThatAreLeftOrBroken) {
    StartMatch();
    StartRound();
    // Leaves the minigame by its own way home. Within a match this must lead back to the wheel,
    // without a star for anyone.
    Find<PartyGameUIManager>()->NavigateBackToHomeUIScene();
    ASSERT_TRUE(WaitFor<RouletteWheelBehaviour>(1));
    EXPECT_EQ(match->leftPlayerTotalScore + match->rightPlayerTotalScore, 0);

    // Sends every minigame to a scene without a PartyGameCore, as the test does not choose which
    // one the wheel picks. The match then has to give up and return to the list.
    for (const std::shared_ptr<ActivityBase>& miniGame : match->tile->miniGames)
        miniGame->sceneName = "HomeUIScene";
    Run(0.5f);
    Press({Key::Return});
    ASSERT_TRUE(WaitFor<MetaGameListView>());
    EXPECT_TRUE(IsListInFront());
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre("PartyGameCore not found"));
}

TEST_F(Party, ScreensWorkWithoutTheirTrimmings) {
    auto& summary = dynamic_cast<BestOfNMinigameSummaryView&>(
        BestOfNMinigameSummaryView::StandardTemplate().Instantiate());
    // An unset label or list of crowns must not keep the scores from being shown.
    summary.titleLabel = {};
    summary.crowns = {};
    Session session(GameId::NailedIt, {}, false);
    session.rightPlayerScore = 7;
    summary.SetScore(session);
    EXPECT_EQ(summary.playerScoreBoxes[1]->text(), "7");

    auto& tile = ActiveScene().Add("Tile").Add<PartyMetaGameTile>();
    tile.gameDurationLabel = AddLabel(tile, {.text = ""});
    auto& popup = dynamic_cast<MetagamePopupView&>(MetagamePopupView::StandardTemplate().Instantiate());
    popup.titleLabel = {};
    popup.tile = tile;

    PartyMiniGameSelectionView& grid = PartyMiniGameSelectionView::StandardTemplate().Instantiate();
    grid.object().Find<KeyboardController>()->Destroy();
    grid.lastCell = {};
    // An activity without any details must still get its button.
    grid.miniGames = {std::make_shared<ActivityBase>()};
    world.Step(0.1f);
    // The duration label is empty, so the text ends after the separator.
    EXPECT_EQ(popup.playerAndDurationLabel->text(), "2 players • ");
    EXPECT_EQ(grid.buttonGridContainer->object().children().size(), 1u);
}

TEST_F(Party, ItsTileDetailsListEveryGameButItself) {
    Template<GameTile> tile = games.tiles().at(0);
    // The tile now has two games, the party and one minigame. One button is expected, since the
    // party is left out of its own list.
    tile.Change([](GameTile& changed) { changed.games.push_back(Minigames()[0].activity()); });
    GameTileDetailsView& view = JambooPartyTileDetailsView::StandardTemplate().Instantiate();
    view.SetModel(std::make_shared<GameTileDetailsViewModel>(tile.prototype()));
    const auto buttons = view.object().FindAllInChildren<GamePlayButtonController>();
    ASSERT_EQ(buttons.size(), 1u);
    EXPECT_EQ(buttons[0]->game->id, Minigames()[0].id);
    view.object().DestroyNow();
}

} // namespace Bomblin
