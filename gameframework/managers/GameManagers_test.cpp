/*
 * Plays through the game managers in a simulated world, from the landing view into a game and
 * back. The fixture's Load builds a scene around one manager; the tests then tap buttons by name,
 * press keys or publish straight to a view model, let the world step, and compare the names on the
 * view stack and which game object is active. Nothing moves between steps, so checks come after
 * Settle, StepUntil or a single Step. Errors that a test provokes are fetched with TakeErrors.
 */
#include "engine/device/Device.h"
#include "engine/device/Permissions.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/SceneTransitionView.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/managers/DetailsViewOnlyGameManager.h"
#include "gameframework/managers/DribbleGameManager.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestGames.h"
#include "gameframework/views/history/SessionHistoryView.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/history/SessionVideoViewModel.h"
#include "gameframework/views/landing/GameInstructionsView.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// A scene whose games are empty objects, with a core that never runs.
class ManagerTest : public testing::Test {
protected:
    using Texts = std::vector<std::string>;

    // Leaving a game needs somewhere to go, and an empty home scene is enough for that.
    ManagerTest() {
        world.scenes.Register("HomeUIScene", [](SceneObject&) {});
    }

    static Ref<SceneObject> AddGame(SceneObject& scene, const std::string& name) {
        // The core sits on an inactive child of its own, so it stays asleep even when a manager
        // activates the game. Tests therefore have to look for it with Search::InactiveToo.
        SceneObject& game = scene.Add(name, [](SceneObject& object) {
            object.SetActive(false);
            object.Add("Core", [](SceneObject& core) { core.SetActive(false); }).Add<ARGameCore>();
        });
        return game;
    }

    // It tells what players want; its own screens are not needed here.
    static Ref<GameUIManager> AddScreens(SceneObject& scene) {
        return scene.Add("Screens", [](SceneObject& object) { object.SetActive(false); })
            .Add<GameUIManager>();
    }

    template <class Manager> Manager& Load(std::function<void(SceneObject&, Manager&)> fill) {
        // The registered scene reads this field whenever it is loaded. A later Load can thus
        // change the contents under the same name, and a replay, which loads the scene again, gets
        // the same contents. It must be set before the load starts.
        buildGame = [fill](SceneObject& scene) {
            scene.Add("Manager", [&](SceneObject& object) { fill(scene, object.Add<Manager>()); });
        };
        if (!world.scenes.Has("Game"))
            world.scenes.Register("Game", [this](SceneObject& scene) { buildGame(scene); });
        Forget(world.scenes.Load("Game", LoadMode::Single));
        // A step of no length carries the load out without letting any time pass, so tests can
        // look at the very first state of the manager.
        world.Step(0);
        return Present<Manager>();
    }

    SingleClassicARGameManager& LoadSingle(const Template<GameTile>& tile = TestTile({TestGame()})) {
        return Load<SingleClassicARGameManager>(
            [tile](SceneObject& scene, SingleClassicARGameManager& manager) {
                manager.gameTilePrefab = tile;
                manager.setupInstructionViewPrefab = SetupInstructionView::StandardTemplate();
                manager.mainGameObject = AddGame(scene, "Reaction");
                manager.gameUIManager = AddScreens(scene);
            });
    }

    template <class Manager> Manager& Present() { return *world.scenes.root().FindInChildren<Manager>(); }

    // Half a second in five steps, so that work which needs several frames in a row, such as
    // closing one view and then opening another, can finish.
    void Settle() {
        for (int i = 0; i < 5; ++i)
            world.Step(0.1f);
    }

    // Runs from the back of the stack to the front, so the view that the player faces comes last.
    // Without a view manager the list is empty, just as when all views are closed.
    Texts Screens() const {
        Texts names;
        if (const Ref<ViewManager> manager = ViewManager::GetTopViewManager())
            for (const Ref<View>& view : manager->viewStack)
                names.push_back(view->object().name);
        return names;
    }

    // The object has to exist in the active scene, because the result of the search is
    // dereferenced unchecked.
    void Tap(const char* name) {
        input.Tap(*ActiveScene().FindNamed(name));
        Settle();
    }

    // Declared before the world and so destroyed after it, as the registered scene refers to this
    // field.
    SceneObject::Fill buildGame;
    TestWorld world;
    TestInput input;
    TestBackend backend;
};

} // namespace

// ---- One game ----------------------------------------------------------------------------------------

TEST_F(ManagerTest, TheLandingViewLeadsIntoTheGameAndHome) {
    SingleClassicARGameManager& manager = LoadSingle();
    Settle();
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView"));
    Tap("Play");
    EXPECT_THAT(Screens(), IsEmpty());
    EXPECT_TRUE(manager.mainGameObject->IsActive());
    // A first start is not a restart; the core keeps this apart for the replay tests below.
    EXPECT_FALSE(manager.mainGameObject->FindInChildren<ARGameCore>(Search::InactiveToo)->isRestart);

    // The second load replaces the first scene, so the manager above must not be used from here
    // on.
    LoadSingle();
    Settle();
    Tap("Close");
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
}

TEST_F(ManagerTest, AGameThatCannotBePlayedNowSaysWhy) {
    // Taps play, reads the title of the dialog if one came up, and dismisses it. Without the
    // dismissal the dialog would still be in front at the next tap.
    const auto titleAfterPlay = [&] {
        Tap("Play");
        const Ref<AlertDialogView> dialog =
            ViewManager::GetTopViewManager()->FindTopViewOfType<AlertDialogView>();
        const std::string title = dialog ? dialog->model()->title.value() : "";
        if (dialog)
            Tap("Left");
        return title;
    };
    Permissions& permissions = world.services.Get<Permissions>();
    permissions.answers[Permission::Camera] = PermissionAnswer::Denied;
    LoadSingle();
    EXPECT_EQ(titleAfterPlay(), "Zumalo needs your camera");
    // With the camera granted again, the refusals that follow can come from the network alone.
    permissions.answers[Permission::Camera] = PermissionAnswer::Granted;

    ThisDevice().state.Set({.network = NetworkKind::None});
    const auto online = TestGame(GameId::Reaction, [](ActivityBase& game) { game.requireOnline = true; });
    LoadSingle(TestTile({online}));
    // A game that requires a connection is refused at both taps, so the message is no mere warning
    // that a second tap gets past.
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(titleAfterPlay(), "You are offline");
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView"));

    // This game can do without a connection. The first tap warns and leaves the game inactive, the
    // second starts it.
    SingleClassicARGameManager& manager = LoadSingle();
    EXPECT_EQ(titleAfterPlay(), "You are offline");
    EXPECT_FALSE(manager.mainGameObject->IsActive());
    EXPECT_EQ(titleAfterPlay(), "");
    EXPECT_TRUE(manager.mainGameObject->IsActive());
}

TEST_F(ManagerTest, ThePlayerIsToldOnceWhereToStand) {
    const auto tile = TestTile(
        {TestGame()}, [](GameTile& half) { half.setupInstructionType = SetupInstructionType::HalfBody; });
    SingleClassicARGameManager& manager = LoadSingle(tile);
    Settle();
    Tap("Play");
    // The landing view has gone but the game has not begun: the instructions stand in between.
    // They are not on the view stack here, which is why they are searched for in the scene.
    EXPECT_THAT(Screens(), IsEmpty());
    EXPECT_FALSE(manager.mainGameObject->IsActive());
    const Ref<SetupInstructionView> instructions = ActiveScene().FindInChildren<SetupInstructionView>();
    EXPECT_EQ(instructions->instructionType, SetupInstructionType::HalfBody);
    // Two clicks with no step between them, so the second arrives before the first has been acted
    // on. The game must still start normally.
    instructions->skipButton->Click();
    instructions->skipButton->Click();
    world.Step(0);
    EXPECT_TRUE(manager.mainGameObject->IsActive());
    // The reference turns empty once the view has been destroyed.
    EXPECT_FALSE(instructions);
    world.TakeErrors(); // there may be no video
}

TEST_F(ManagerTest, TheFirstWishAfterAGameCounts) {
    // The wishes arrive in one go, without a step in between. In the first round they are replay,
    // exit, replay, and the replay wins; in the second they are exit, replay, and the exit wins.
    for (const bool isReplayFirst : {true, false}) {
        SingleClassicARGameManager& manager = LoadSingle();
        Tap("Play");
        GameUIManager& screens = *manager.gameUIManager;
        if (isReplayFirst)
            screens.onRestartGame.Publish(nullptr);
        screens.onExitGame.Publish();
        screens.onRestartGame.Publish(nullptr);
        Settle();

        // The scene has been loaded anew either way, so the manager has to be looked up again.
        const SingleClassicARGameManager& next = Present<SingleClassicARGameManager>();
        EXPECT_EQ(next.mainGameObject->IsActive(), isReplayFirst);
        EXPECT_EQ(
            next.mainGameObject->FindInChildren<ARGameCore>(Search::InactiveToo)->isRestart, isReplayFirst);
        // A replay goes straight into the game with no view open, while an exit ends on the
        // landing view.
        EXPECT_THAT(Screens(), SizeIs(isReplayFirst ? 0 : 1));
        // The note that asks for a replay is used up by the load; left behind, it would turn a
        // later visit into a replay too.
        EXPECT_THAT(GameDataStore::instance().gameRestartData, IsEmpty());
    }
}

// ---- What the landing view leads to --------------------------------------------------------------------

TEST_F(ManagerTest, TappingTwiceOpensAScreenOnce) {
    LoadSingle();
    Settle();
    SingleClassicARGameManager& manager = Present<SingleClassicARGameManager>();
    // Published directly, with no step in between, so the second tap comes while the first is
    // still being handled. It has to be dropped, or the stack would hold two instruction views.
    for (int i = 0; i < 2; ++i)
        manager.gameTileDetailsViewModel->onTapHelp.Publish();
    Settle();
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView", "GameInstructionsView"));
    const Ref<GameInstructionsView> view = manager.FindTopViewOfType<GameInstructionsView>();
    // Play twice and then close, all before the next step: the game must start once, and the late
    // close must not bring the landing view back.
    for (int i = 0; i < 2; ++i)
        view->model()->onTapPlay.Publish();
    view->model()->onTapClose.Publish();
    Settle();
    EXPECT_TRUE(manager.mainGameObject->IsActive());
    EXPECT_THAT(Screens(), IsEmpty());
    world.TakeErrors(); // the view had gone when it was closed
}

TEST_F(ManagerTest, KeysActOnTheFrontViewAlone) {
    // The highlights button depends on the player having sessions, so some are added before the
    // scene loads.
    for (const char* id : {"a", "b"})
        backend.Add({.localId = id});
    SingleClassicARGameManager& manager = LoadSingle();
    // The sessions are looked up in the background, so the button appears after a number of steps
    // that the test can't know.
    ASSERT_TRUE(
        world.StepUntil([&] { return manager.gameTileDetailsViewModel->isHighlightsButtonVisible.value(); }));
    // Returns the name of whatever is selected after the key has taken effect, which tells where
    // the focus went.
    const auto press = [&](Key key) {
        input.Tap(key);
        Settle();
        return SelectedObject() ? SelectedObject()->name : "";
    };
    EXPECT_EQ(press(Key::Down), "Highlights");
    press(Key::Return);
    ASSERT_TRUE(world.StepUntil([] { return bool(ActiveScene().FindInChildren<SessionTile>()); }));
    ASSERT_EQ(press(Key::Right), "Session");
    // Remembered so that the end of the test can check that the focus returns to this very tile,
    // not just to one of the same name.
    const Ref<SceneObject> tile = SelectedObject();
    EXPECT_EQ(tile->FindInParents<SessionTile>()->type, SessionTile::TileType::allSessions);

    press(Key::Return);
    // Opening the video view takes the selection away from the tile for a while, so wait until
    // something is selected again.
    ASSERT_TRUE(world.StepUntil([] { return bool(SelectedObject()); })); // there is no video
    EXPECT_EQ(SelectedObject()->name, "play");
    EXPECT_EQ(press(Key::Return), "pause");
    EXPECT_EQ(press(Key::Up), "Scrubber");
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView", "SessionHistoryView", "SessionVideoView"));
    // Three views are open and the key may close just the front one. The history behind it then
    // gets its old selection back.
    press(Key::Escape);
    EXPECT_EQ(SelectedObject(), tile);
    world.TakeErrors(); // of the search for the video
}

TEST_F(ManagerTest, ADeletedVideoLeadsBackToWhatIsLeft) {
    // The second session is both the later one and the one with the higher score.
    backend.Add({.localId = "a", .score = 3, .startAt = 1});
    backend.Add({.localId = "b", .score = 9, .startAt = 2});
    SingleClassicARGameManager& manager = LoadSingle();
    EXPECT_TRUE(
        world.StepUntil([&] { return manager.gameTileDetailsViewModel->isHighlightsButtonVisible.value(); }));
    Tap("Highlights");
    const Ref<SessionHistoryView> history = manager.FindTopViewOfType<SessionHistoryView>();
    EXPECT_TRUE(world.StepUntil([&] { return !history->model()->isLoadingList.value(); }));

    // The list is read again at each call, since the call before has taken a session out of it.
    const auto deleteNewest = [&] {
        const auto session = history->model()->highlightSessions.value().front();
        history->model()->onTapTile.Publish(session->activityBase, session);
        Settle();
        const Ref<SessionVideoView> video = manager.FindTopViewOfType<SessionVideoView>();
        // Makes sure that the video on screen belongs to the tapped session before anything is
        // deleted.
        EXPECT_EQ(video->model()->sessionLocalId, session->localId);
        video->model()->onConfirmDeleteVideo.Publish();
        Settle();
    };
    deleteNewest();
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView", "SessionHistoryView"));
    // One session is left, and it is no longer singled out as the best; it still keeps the
    // highlights button on the landing view.
    EXPECT_FALSE(history->model()->bestSession.value());
    EXPECT_TRUE(manager.gameTileDetailsViewModel->isHighlightsButtonVisible.value());
    deleteNewest();
    // With the last session gone the history has nothing to show, so it closes along with the
    // video.
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView"));
    EXPECT_TRUE(world.StepUntil(
        [&] { return !manager.gameTileDetailsViewModel->isHighlightsButtonVisible.value(); }));
    world.TakeErrors(); // there are no videos, and pictures go before they are read
}

// ---- Several games -----------------------------------------------------------------------------------

namespace {

// Takes the base type, so that the tests of both managers with several games can share it. The
// launchers are told apart by their selector, and their order gives the index that a replay
// stores: 0 for the first, 1 for the second.
void FillWithBallGames(SceneObject& scene, MultiClassicARGameManager& manager) {
    manager.gameTilePrefab = TestTile({TestGame(GameId::Dribble)});
    for (const char* game : {"dribble", "dribbleBallControl"})
        manager.gameLaunchers.push_back({.mainGameObject = scene.Add(game),
            .gameUIManager = scene.Add("Screens", [](SceneObject& object) { object.SetActive(false); })
                                 .Add<GameUIManager>(),
            .gameIdSelector = game});
    // ActiveGame tells what is running by which object is active, so all of them have to start out
    // inactive.
    for (const auto& launcher : manager.gameLaunchers)
        launcher.mainGameObject->SetActive(false);
}

std::string ActiveGame(const MultiClassicARGameManager& manager) {
    for (const auto& launcher : manager.gameLaunchers)
        if (launcher.mainGameObject->IsActive())
            return launcher.gameIdSelector;
    return "";
}

} // namespace

TEST_F(ManagerTest, EachGameHasItsLauncherWhichAReplayRemembers) {
    MultiClassicARGameManager& manager = Load<MultiClassicARGameManager>(FillWithBallGames);
    // Published on the model and not tapped, because the tile holds a single game and its button
    // could not ask for the others.
    const auto tapped = manager.gameTileDetailsViewModel->onTapPlay;
    auto tap = tapped;
    // No launcher has this selector, so an error is logged and nothing starts. The tap after it
    // must still work.
    tap.Publish(TestGame(GameId::LaserDodge));
    EXPECT_THAT(world.TakeErrors(), ElementsAre("Unable to find gameLauncher with gameId = LaserDodge."));
    tap.Publish(TestGame(GameId::DribbleBallControl));
    Settle();
    EXPECT_EQ(ActiveGame(manager), "dribbleBallControl");

    // The wish comes from the screens of the first launcher although the second game is running.
    // What is replayed is the game that was launched, not the one whose screens asked.
    manager.gameLaunchers.front().gameUIManager->onRestartGame.Publish(nullptr);
    Settle();
    EXPECT_EQ(ActiveGame(Present<MultiClassicARGameManager>()), "dribbleBallControl");
}

TEST_F(ManagerTest, AReplayOfAnUnknownGameBeginsWithTheLandingView) {
    // Two launchers make 0 and 1 the valid indices, so these two values lie just outside at either
    // end.
    for (const int index : {-1, 2}) {
        // Set before the load, as the manager reads it on its way up.
        GameDataStore::instance().gameRestartData = {{"isGameRestart", true}, {"gameLauncherIndex", index}};
        const MultiClassicARGameManager& manager = Load<MultiClassicARGameManager>(FillWithBallGames);
        EXPECT_EQ(ActiveGame(manager), "");
        EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView"));
        EXPECT_THAT(GameDataStore::instance().gameRestartData, IsEmpty());
    }
}

TEST_F(ManagerTest, BallGamesHaveASecondLandingView) {
    const auto load = [&]() -> DribbleGameManager& {
        return Load<DribbleGameManager>([](SceneObject& scene, DribbleGameManager& manager) {
            FillWithBallGames(scene, manager);
            manager.dribbleGameTilePrefab =
                TestTile({TestGame(GameId::Dribble), TestGame(GameId::DribbleBallControl)});
        });
    };
    // The first visit shows the notice in front of the landing view; confirming it sets the stored
    // flag.
    load();
    Settle();
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView", "AlertDialog"));
    Tap("Left");
    EXPECT_TRUE(PlayerPrefsStore::shownDribbleOnboardingDialogue.value());

    // On the second visit the flag is set, so no dialog stands in the way of the play button.
    DribbleGameManager& manager = load();
    Settle();
    Tap("Play");
    // The first landing view has been replaced, not covered.
    EXPECT_THAT(Screens(), ElementsAre("DribbleGameTileDetailsView"));
    Tap("Close");
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView"));
    Tap("Play");
    // Picks the second of the tile's two games, which shows that this view passes the tapped game
    // on.
    manager.dribbleGameTileDetailsViewModel->onTapPlay.Publish(TestGame(GameId::DribbleBallControl));
    Settle();
    EXPECT_EQ(ActiveGame(manager), "dribbleBallControl");
}

TEST_F(ManagerTest, AGameWithASceneOfItsOwnIsLoaded) {
    const auto own = TestGame(GameId::Kungfu, [](ActivityBase& game) { game.sceneName = "Kungfu"; });
    const auto load = [&] {
        Load<DetailsViewOnlyGameManager>([own](SceneObject&, DetailsViewOnlyGameManager& manager) {
            manager.gameTilePrefab = TestTile({own});
            manager.sceneTransitionViewPrefeb = SceneTransitionView::StandardTemplate();
        });
        Settle();
    };
    // The scene of the game is not registered yet, so the first attempt to play has to fail.
    load();
    Tap("Help"); // there is none
    Tap("Play");
    EXPECT_THAT(world.TakeErrors(), ElementsAre("There is no scene Kungfu"));
    // The transition view has been taken away again after the failure.
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView"));

    // The second tap gets through just because the failed attempt was called off; otherwise the
    // manager would still count as leaving.
    world.scenes.Register("Kungfu", [](SceneObject&) {});
    Tap("Play");
    EXPECT_EQ(ActiveScene().name, "Kungfu");
}

TEST_F(ManagerTest, WhereToStandIsToldInFrontOfALandingViewThatStays) {
    const auto missing = TestGame(GameId::Kungfu, [](ActivityBase& game) { game.sceneName = "Missing"; });
    // No transition view is set here, so the instructions are the one view that the failure has to
    // remove.
    Load<DetailsViewOnlyGameManager>([missing](SceneObject&, DetailsViewOnlyGameManager& manager) {
        manager.gameTilePrefab = TestTile(
            {missing}, [](GameTile& half) { half.setupInstructionType = SetupInstructionType::HalfBody; });
        manager.setupInstructionViewPrefab = SetupInstructionView::StandardTemplate();
    });
    Settle();
    Tap("Play");
    const Ref<SetupInstructionView> instructions = ActiveScene().FindInChildren<SetupInstructionView>();
    instructions->mediaPlayer->finished.Raise();
    // The landing view behind has a play button as well, so the key must reach the instructions in
    // front of it.
    input.Tap(Key::Return);
    Settle();
    // Other errors may come along, so this looks for the one that matters among them.
    EXPECT_THAT(world.TakeErrors(), testing::Contains("There is no scene Missing"));
    EXPECT_FALSE(instructions);
    EXPECT_THAT(Screens(), ElementsAre("GameTileDetailsView"));
}
