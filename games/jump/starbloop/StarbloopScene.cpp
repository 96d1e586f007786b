/*
 * Assembles the game's scenes. AddStarbloopMatch builds the stage, art, bounds and level, which
 * the normal scene and the demo share. The normal scene adds screens and hands the match to a
 * manager; the demo skips the set-up, adds computer players and reloads itself when a match ends.
 * The stage has to come first, since the sound, the sky and the level use its core.
 */
#include "games/jump/starbloop/StarbloopScene.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Control.h"
#include "engine/core/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Scenes.h"
#include "foundation/session/SessionController.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "games/jump/starbloop/Bird.h"
#include "games/jump/starbloop/FlappyJumpSummaryViewSection.h"
#include "games/jump/starbloop/LevelController.h"
#include "games/jump/starbloop/LevelState.h"
#include "games/jump/starbloop/Pipe.h"
#include "games/jump/starbloop/Starbloop.h"
#include "games/jump/starbloop/StarbloopDemoPlayer.h"
#include "games/jump/starbloop/art/SoundManager.h"
#include "games/jump/starbloop/art/StarbloopArt.h"
#include "games/jump/starbloop/setup/InstructionCanvas.h"
#include "pose/CvDetectionManager.h"
#include "pose/fitness/FitnessMoveType.h"

namespace FlappyJump {

namespace {

constexpr float ceilingHeight = 2.15f;

// Touching them is a crash.
void AddFloorAndCeiling(SceneObject& game) {
    // The boxes are one unit thick and moved outwards by half of that, so their inner faces lie
    // exactly on the two limits: the upper one is centred at 2.65 and begins at 2.15. As triggers
    // they report a touch without holding the flyer back.
    constexpr glm::vec2 size(4, 1);
    for (const float height : {playingGroundHeight - size.y / 2, ceilingHeight + size.y / 2})
        game.Add("Bound").Add<BoxCollider>([&](BoxCollider& bound) {
            bound.isTrigger = true;
            bound.SetSize(size);
            bound.SetOffset({0, height});
        });
}

// Prepares a source to repeat one sound; it does not start the playback itself.
void SetLoop(AudioSource& source, const char* sound, float volume) {
    source.SetClip(Sound(sound));
    source.SetLooping(true);
    source.SetVolume(volume);
}

// They have no set-up view: the match sets its players up by itself.
GameUIManager& AddScreens(SceneObject& game, ARGameCore& core) {
    SceneObject& object = game.Add("GameScreens");
    GameUIManager& screens = object.Add<GameUIManager>();
    // The screens share the core and its detection manager with the level, so the match must be
    // built before them.
    screens.arGameCore = core;
    screens.cvDetectionManager = core.detectionManager;
    screens.gameControlViewPrefab = GameControlView::StandardTemplate();
    screens.gameSummaryViewPrefab = GameSummaryView::StandardTemplate(FlappyJumpSummaryViewSection::AddTo);
    screens.sessionVideoViewPrefab = SessionVideoView::StandardTemplate();
    NameControls(game, {Control::Jump});
    AddCameraNotice(object, core, TopCenter({0, 8})); // over the messages, or it would cover faces
    return screens;
}

// Takes the place of the players' own set-up: the instructions are hidden and their waiting times
// cut, and the birds are sent on to their ready animation.
void SkipSetup(LevelController& level) {
    level.instructionCanvas->object().SetActive(false);
    level.instructionCanvas->setupTextTransitionDuration = 0.01f;
    level.instructionCanvas->stayPositionTextDisplayDuration = 0;
    level.pipeSpawnTimer = 4; // the first gate is due
    // The birds are looked up when the state is reached, not when this is called, so the list is
    // the one the level has by then. Passing the level as owner ties the callback to the object it
    // refers to.
    WhenFirst(level.state, LevelState::WaitForPlayers, level, [&level] {
        for (const Ref<Bird>& bird : level.birds())
            bird->state.Set(Bird::State::StartReadyAnimation);
    });
}

} // namespace

LevelController& AddStarbloopMatch(SceneObject& game) {
    ARGameCore& core = AddGameStage(game, {.activity = StarbloopActivity()});
    SetLoop(*core.audioSourceManager->backgroundAudio, "play-chase", 0.6f);
    AddGameAssets(game);
    AddNight(game, core);
    AddFloorAndCeiling(game);

    SceneObject& object = game.Add("Level");
    LevelController& level = object.Add<LevelController>();
    // The level and whatever is added around it must use this same core, which callers fetch again
    // through level.gameCore.
    level.gameCore = core;
    level.birdTemplate = BirdTemplate();
    level.playerTemplate = PlayerTemplate({.hitsWithHands = false});
    level.instructionCanvas = InstructionCanvas::AddTo(game);
    level.comparesAsIfAbreast = true;
    level.helicopterSound = object.Add<AudioSource>();
    SetLoop(*level.helicopterSound, "rotor", 0.2f);
    return level;
}

void BuildStarbloopScene(SceneObject& scene) {
    SceneObject& game = scene.Add("Game");
    // The game is switched off before anything is added to it, so the match is put together while
    // inactive. The manager below receives it as its main object.
    game.SetActive(false);
    LevelController& level = AddStarbloopMatch(game);
    level.gameUIManager = AddScreens(game, *level.gameCore);

    scene.Add("Manager").Add<SingleClassicARGameManager>([&](SingleClassicARGameManager& manager) {
        manager.gameTilePrefab = StarbloopTile();
        manager.setupInstructionViewPrefab = SetupInstructionView::StandardTemplate();
        manager.mainGameObject = game;
        manager.gameUIManager = level.gameUIManager;
    });
}

void BuildStarbloopDemo(SceneObject& scene) {
    // One number sets both the level's player count and how many demo players are made, so each
    // index below has a bird to steer.
    constexpr int playerCount = 2;
    LevelController& level = AddStarbloopMatch(scene);
    ARGameCore& core = *level.gameCore;
    core.sessionController = core.object().Add<SessionController>(); // which saves nothing
    // The name is copied into the handler because loading in Single mode replaces the scene it
    // came from. Each load builds the demo afresh, handler included, which keeps the matches
    // coming.
    core.gameDidEndHandler.Subscribe(
        scene, [name = scene.name] { Forget(World::Current().scenes.Load(name, LoadMode::Single)); });
    level.playerCountOverride = playerCount;
    SkipSetup(level);

    for (int i = 0; i < playerCount; ++i) {
        StarbloopDemoPlayer& player = scene.Add<StarbloopDemoPlayer>();
        player.playerIndex = i;
        player.level = level;
    }
}

} // namespace FlappyJump
