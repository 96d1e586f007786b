/*
 * Assembles the game's object tree and wires its parts to one another. AddBunnyHopGame makes what
 * a run needs: stage, hero, manager, platforms, camera follower, music and HUD. BuildBunnyHopScene
 * adds session keeping, points, menus and the welcome screen around it, while BuildBunnyHopDemo
 * adds a player that goes through the levels by itself. The order matters throughout, since later
 * parts read references that earlier ones have put into the manager.
 */
#include "games/jump/bunnyhop/BunnyHopScene.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Control.h"
#include "engine/render/Camera.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/session/SessionController.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "games/jump/bunnyhop/BunnyHop.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/bunnyhop/BunnyHopHud.h"
#include "games/jump/bunnyhop/BunnyHopUIManager.h"
#include "games/jump/bunnyhop/BunnyHopWelcomeScreenManager.h"
#include "games/jump/bunnyhop/CameraFollower.h"
#include "games/jump/bunnyhop/art/Effects.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"
#include "games/jump/bunnyhop/character/Hero.h"
#include "games/jump/bunnyhop/demo/BunnyHopDemoPlayer.h"
#include "games/jump/bunnyhop/levels/BunnyHopLevels.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"
#include "games/jump/bunnyhop/platforms/PlatformScroller.h"
#include "games/jump/bunnyhop/selection/JumpLevelSelectionView.h"
#include "games/jump/bunnyhop/session/BunnyHopActivityPointsCalculator.h"
#include "games/jump/bunnyhop/session/BunnyHopAnalyticsManager.h"
#include "games/jump/bunnyhop/session/ZedudeJumpGameSessionController.h"
#include "games/jump/bunnyhop/summary/BunnyHopNewLevelDialog.h"
#include "games/jump/bunnyhop/summary/JumpLevelSummaryView.h"
#include "games/jump/platformer/CharacterController.h"
#include "pose/CvDetectionManager.h"

namespace BunnyHop {

namespace {

CameraFollower& AddCameraFollower(ARGameCore& core, SceneObject& hero) {
    return core.camera->object().Add<CameraFollower>([&](CameraFollower& follower) {
        follower.target = hero;
        follower.scrollUpOffset = 0.1f;
        follower.scrollDownOffset = -0.7f;
        // The start position is taken from where the camera stands now, so the stage must have
        // placed it already. Only the height is replaced: with an offset of -0.7 it lies 0.7 above
        // the ground.
        follower.levelStartPosition = core.camera->transform().localPosition();
        follower.levelStartPosition.y = groundHeight - follower.scrollDownOffset;
    });
}

SceneObject& AddMusic(SceneObject& game) {
    SceneObject& object = game.Add("Music");
    object.Add<AudioSource>([](AudioSource& music) {
        music.SetClip(Sound("play-garden"));
        music.SetLooping(true);
        music.SetVolume(0.6f);
        // No call to play is needed: the music begins when its object becomes active, and
        // BunnyHopUIManager swaps the clip on this same source later.
        music.playsWhenEnabled = true;
    });
    return object;
}

// The manager must already have its core and its music, because both are read here.
BunnyHopUIManager& AddScreens(SceneObject& object, BunnyHopGameManager& manager) {
    return object.Add<BunnyHopUIManager>([&](BunnyHopUIManager& screens) {
        screens.baseSortingOrder = 10;
        screens.arGameCore = manager.arGameCore;
        screens.bunnyHopGameManager = manager;
        screens.music = manager.backgroundMusic->Find<AudioSource>();
        screens.gameControlViewPrefab = GameControlView::StandardTemplate();
        screens.sessionVideoViewPrefab = SessionVideoView::StandardTemplate();
        // The levels are read once for the template, so the map made from it shows this list.
        screens.levelSelectionViewTemplate = JumpLevelSelectionView::StandardTemplate({ReadLevels()});
        screens.levelSummaryViewTemplate = JumpLevelSummaryView::StandardTemplate();
        screens.newLevelDialogTemplate = BunnyHopNewLevelDialog::StandardTemplate();
    });
}

} // namespace

BunnyHopGameManager& AddBunnyHopGame(SceneObject& game) {
    ARGameCore& core = AddGameStage(game, {.activity = BunnyHopActivity()});
    // A plain session controller, which is what the demo keeps; BuildBunnyHopScene puts another in
    // its place.
    core.sessionController = core.object().Add<SessionController>();
    game.Add("Analytics").Add<BunnyHopAnalyticsManager>().cvDetectionManager = core.detectionManager;
    BunnyHopCharacterGameStateController& hero = AddHero(game, core);

    BunnyHopGameManager& manager = game.Add<BunnyHopGameManager>();
    manager.arGameCore = core;
    manager.cameraFrame = core.detectionManager->cameraFrameProvider;
    // Core and hero go into the manager before AddBunnyHopHud runs, which dereferences both.
    manager.playerStateController = hero;
    // The hero carries two controllers on one object: one for its state in the game and this one
    // for its movement.
    manager.playerKitController = hero.object().Find<Platformer::CharacterController>();
    manager.playerInitialPosition = groundHeight;
    manager.platformContainer = game.Add("Platforms");
    manager.platformScroller = manager.platformContainer->Add<PlatformScroller>();
    // The scroller gets the hero's object in a list, here with a single entry.
    manager.platformScroller->players = {hero.object()};
    manager.cameraFollower = AddCameraFollower(core, hero.object());
    manager.backgroundMusic = AddMusic(game);
    manager.celebrationTime = 2;
    manager.gameOverTime = 1.5f;
    manager.defaultTheme = ThemeOf(ThemeId::Basic);
    manager.bunnyHopControlType = BunnyHopControlType::Belly;
    manager.startLevelFeedbacks = AddFeedbacks(game, "ready");
    // Comes last because the HUD subscribes to the manager's events and to the hero, and fills in
    // the manager's displays.
    AddBunnyHopHud(game, manager);
    return manager;
}

void BuildBunnyHopScene(SceneObject& scene) {
    SceneObject& game = scene.Add("Game");
    // The game is switched off before anything is added, so that parts which start when enabled,
    // such as the music, wait until it is activated.
    game.SetActive(false);
    BunnyHopGameManager& manager = AddBunnyHopGame(game);
    ARGameCore& core = *manager.arGameCore;
    // Takes the place of the controller set by AddBunnyHopGame, so that runs in the full scene are
    // kept as sessions of this game.
    core.sessionController = core.object().Add<ZedudeJumpGameSessionController>();
    core.activityPointsCalculator =
        core.object().Add<BunnyHopActivityPointsCalculator>([&](auto& calculator) {
            calculator.gameId = GameId::ZedudeJump;
            calculator.playerStateController = manager.playerStateController;
            calculator.countsEachRun = true;
        });
    NameControls(game, {Control::Jump, Control::Walk});
    // Needs cameraSpaceUI, which AddBunnyHopHud has created.
    AddCameraNotice(
        *manager.cameraSpaceUI, core, {.pivot = {0.5f, 0}, .position = {0, -110}}); // over the waiting hero

    SceneObject& screens = scene.Add("GameScreens");
    // Inactive for the same reason as the game: the UI manager opens the map in its OnStart, which
    // has to wait for the welcome screen.
    screens.SetActive(false);
    manager.bunnyHopUIManager = AddScreens(screens, manager);

    // Added last, since it receives the finished UI manager and game manager.
    scene.Add("Manager").Add<BunnyHopWelcomeScreenManager>([&](BunnyHopWelcomeScreenManager& welcome) {
        welcome.gameTilePrefab = BunnyHopGameTile();
        welcome.setupInstructionViewPrefab =
            SetupInstructionView::StandardTemplate(SetupInstructionView::Next::Menus);
        welcome.gameUIManager = manager.bunnyHopUIManager;
        welcome.bunnyHopGameManager = manager;
    });
}

void BuildBunnyHopDemo(SceneObject& scene) {
    // Here the game stays active while it is built, as there is no welcome screen to switch it on.
    BunnyHopGameManager& manager = AddBunnyHopGame(scene.Add("Game"));
    const JumpLevelSeries series = ReadLevels();
    // Index 2 is the third level, so the series needs at least three.
    manager.jumpLevelConfig = series.levels.at(2); // the first with a mushroom
    // The series is copied into the handler, because the local one is gone when the first run
    // ends.
    manager.arGameCore->gameDidEndHandler.Subscribe(manager, [&manager, series] {
        const LevelRef next = series.NextLevel(manager.jumpLevelConfig);
        // After the last level there is no next one, and the climb begins again with the first.
        manager.jumpLevelConfig = next ? next : series.levels.front();
        // The restart is put off with a delay of 0, so it does not run inside the handler that is
        // still reporting the end of the run.
        manager.CallAfter(0, [&manager] { Forget(manager.RestartGame()); });
    });
    scene.Add<BunnyHopDemoPlayer>().game = manager;
}

} // namespace BunnyHop
