/*
 * Describes the three ball drills and builds the scene they share. AddDribbleGames enters one
 * tile, the scene and a demo for each drill. When the scene is built, a manager gets one launcher
 * per drill, each with its own inactive game, screens and rule. The drills differ in the
 * configuration that their rule functions derive from CommonConfig, and AddRule turns that into
 * objects. The bounce counter it adds is afterwards tied to the setup view, where bounces replace
 * the countdown.
 */
#include "games/drills/dribble/DribbleGames.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/CircleCollider.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameScreens.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/kit/hud/HudCanvas.h"
#include "gameframework/managers/DribbleGameManager.h"
#include "games/drills/dribble/DribbleChoice.h"
#include "games/drills/dribble/DribbleController.h"
#include "games/drills/dribble/DribbleDemoPlayer.h"
#include "games/drills/dribble/DribbleDisplays.h"
#include "games/drills/dribble/DribbleDrillRule.h"
#include "games/drills/dribble/MotionTracker.h"
#include "games/drills/kit/DrillArt.h"
#include "games/drills/kit/DrillPlayers.h"
#include "games/drills/targets/TargetTemplate.h"
#include "pose/CvDetectionManager.h"
#include "pose/followers/InGameBallFlowFollower.h"

namespace DribbleDrill {

namespace {

// Has to be the same in the catalogue and in each activity, or the games wouldn't lead to this
// scene. It is also the first drill's own name.
constexpr const char* sceneName = "Dribble";
constexpr int bouncesToBegin = 10;
constexpr float ballRadius = 0.1f;
constexpr int ballHintOrder = 5;
constexpr float musicVolume = 0.5f; // the ball is the drum

// ---- The games -------------------------------------------------------------------------------------

DribbleDrillConfig CommonConfig() {
    // The starting point for all three drills; each changes its own copy.
    DribbleDrillConfig config;
    config.UseStandardEffects();
    config.targetRadius = 0.2f;
    config.roomAtEdges = 0.4f;
    config.radiusMultiplier = 0.7f;
    config.levelSpeedup = 1.25f;
    config.preferredWidthInMeters = 4;
    return config;
}

void AddBall(SceneObject& game, ARGameCore& core) {
    SceneObject& ball = game.Add("Ball");
    ball.layer = LayerNamed("Pose");
    // Far below the picture the ball can't touch a target before the follower has a place for it.
    ball.transform().SetLocalPosition({0, -10, 0}); // until it is seen
    // The rule looks for this label when something touches a target; without it no hit of the ball
    // would count.
    ball.Add<CustomLabel>().AddLabel(CustomLabel::Key::Ball);
    CircleCollider& collider = ball.Add<CircleCollider>();
    collider.isTrigger = true;
    collider.SetRadius(ballRadius);
    InGameBallFlowFollower& follower = ball.Add<InGameBallFlowFollower>();
    follower.cvDetectionManager = core.detectionManager;
    follower.frameRectTransform = core.videoFrameTransform;
}

// Builds what a drill needs around its rule. Detection of ball and bounces is switched on here,
// since the tracker, the counter and the hint box live on its results.
void AddRule(SceneObject& game, ARGameCore& core, const DribbleDrillConfig& config) {
    core.detectionManager->detectBall = true;
    core.detectionManager->detectDribble = true;
    core.audioSourceManager->backgroundAudio->SetVolume(musicVolume);
    // With the ball as the striker no player is added, so there are no hands that could touch a
    // target.
    if (config.hitByBall)
        AddBall(game, core);
    else
        AddPlayer(game, core);

    SceneObject& object = game.Add("Rule");
    MotionTracker& tracker = object.Add<MotionTracker>();
    tracker.detectionManager = core.detectionManager;
    tracker.sessionController = core.sessionController;

    DribbleDrillRule& rule = object.Add<DribbleDrillRule>();
    rule.SetConfig(std::make_shared<DribbleDrillConfig>(config));
    rule.gameCore = core;
    rule.targetTemplate = TargetTemplate(0.5f);
    // The counter comes before the reminder, which is given the finished rule. In the same way the
    // container has to exist before the box that is put into it.
    rule.dribbleController = AddDribbleCounter(game);
    rule.containerRect = AddAspectFitContainer(AddHudCanvas(game, ballHintOrder)); // without other views
    rule.ballHintBox = AddBallHintBox(*rule.containerRect);
    AddDribbleReminder(game, rule);
}

void AddSingleTargetRule(SceneObject& game, ARGameCore& core) {
    DribbleDrillConfig config = CommonConfig();
    config.doubleEnabled = false;
    // From level 2 on each round has a target to avoid beside the one to hit; before that it comes
    // when it is due.
    config.persistantAvoidTargetLevel = 2;
    AddRule(game, core, config);
}

void AddDoubleTargetRule(SceneObject& game, ARGameCore& core) {
    DribbleDrillConfig config = CommonConfig();
    config.avoidEnabled = false;
    // Any level reaches 0, so each round has two targets of the same kind.
    config.persistantDoubleTargetLevel = 0;
    config.doubleTargetDurationMultiplier = 1.6f;
    AddRule(game, core, config);
}

void AddBallControlRule(SceneObject& game, ARGameCore& core) {
    DribbleDrillConfig config = CommonConfig();
    config.hitByBall = true;
    config.showBallHintBox = true;
    config.avoidEnabled = false;
    config.targetRadius = 0.22f;
    // Twice the radius, the same proportion as 0.4 to 0.2 in the common configuration. Change both
    // together to keep it.
    config.roomAtEdges = 0.44f;
    config.targetDurationBase = 6;
    AddRule(game, core, config);
}

// ---- The tile and its scene ------------------------------------------------------------------------

void DrawTile(ElementParent art) {
    DrillArt::AddTarget(art, {230, 110}, 0.6f);
    TileArt::AddSticker(art, "basketball", {410, 146}, 230, 15);
}

// Adds what the three have in common and overwrites these fields if a drill has set them. Controls
// are kept: Dribble goes in front, so the ball control drill ends up with Dribble, then
// ReachWithBall.
Drill WithBall(Drill drill) {
    drill.floor = Look::pool;
    drill.art = DrawTile;
    drill.level = GameTile::Level::Advanced;
    drill.controls.insert(drill.controls.begin(), Control::Dribble);
    drill.addDemoPlayer = AddDemoPlayer<DribbleDemoPlayer>;
    drill.video = {.start = 2, .seconds = 7};
    return drill;
}

// The order here is the order of the cards and of the launchers.
std::vector<Drill> AllDrills() { return {SingleTargetDrill(), DoubleTargetDrill(), BallControlDrill()}; }

// The second landing view names each game on its card.
void ListAllDrills(GameTile& tile) {
    // The tile was made for the first drill. Its list is emptied so that this drill doesn't stand
    // there twice.
    tile.games.clear();
    for (const Drill& drill : AllDrills()) {
        // A copy, because the button's text and icon are changed for the card and the drill's own
        // activity should keep its own.
        const auto choice = std::make_shared<ActivityBase>(*ActivityOf(drill));
        choice->playButtonLocalizedText = choice->localizedTitle;
        choice->playButtonIcon = {};
        tile.games.push_back(choice);
    }
}

// Bounces take the place of the countdown. Whoever has no ball can still leave.
void CountBouncesIn(GameSetupView& view, DribbleController& counter) {
    view.customSetupCounter = counter.object();
    // Not seconds here: the counter takes the number as bounces.
    view.countdownDuration = bouncesToBegin;
    counter.state.Subscribe(view, [&view](DribbleController::DribbleCounterState state) {
        if (state != DribbleController::DribbleCounterState::Running)
            return;
        // Once the count is running the text gives way to the counter, and the close button is
        // shown for those who can't bounce a ball.
        view.textLabel->object().SetActive(false);
        view.UpdateCloseButtonVisibility(true);
    });
}

DribbleGameManager::GameLauncher AddLauncher(SceneObject& scene, const Drill& drill) {
    SceneObject& game = scene.Add(drill.name);
    // All three games stand in the one scene, so each stays off until it is launched.
    game.SetActive(false);
    ARGameCore& core = AddDrillGame(game, drill);
    core.activity->sceneName = sceneName;
    GameUIManager& screens = AddGameScreens(game, core, drill.body);
    screens.gameControlViewPrefab.Change([](GameControlView& view) { AddAspectFitContainer(view); });
    // The game is inactive at this point, so a search that leaves out inactive objects would find
    // neither the rule nor the counter. The rule gets the screens here because they are made after
    // it.
    game.FindInChildren<DribbleDrillRule>(Search::InactiveToo)->gameUIManager = screens;
    CountBouncesIn(*screens.gameSetupView, *game.FindInChildren<DribbleController>(Search::InactiveToo));
    return {game, screens, std::string(GameIdMethods::StringValue(drill.id))};
}

void BuildScene(SceneObject& scene) {
    scene.Add("Manager").Add<DribbleGameManager>([&](DribbleGameManager& manager) {
        manager.gameTilePrefab = TileOf(SingleTargetDrill());
        manager.dribbleGameTilePrefab = manager.gameTilePrefab;
        manager.dribbleGameTilePrefab.Change(ListAllDrills);
        manager.dribbleGameTileDetailsViewPrefab = DribbleChoiceTemplate();
        manager.setupInstructionViewPrefab = SetupInstructionView::StandardTemplate();
        for (const Drill& drill : AllDrills())
            manager.gameLaunchers.push_back(AddLauncher(scene, drill));
    });
}

} // namespace

Drill SingleTargetDrill() {
    return WithBall({.name = sceneName,
        .id = GameId::Dribble,
        .key = "dribble",
        .figure = "basketball",
        .addRule = AddSingleTargetRule});
}

Drill DoubleTargetDrill() {
    return WithBall({.name = "DribbleDoubleTarget",
        .id = GameId::DribbleDoubleTarget,
        .key = "dribble_double_target",
        .figure = "basketball",
        .addRule = AddDoubleTargetRule});
}

Drill BallControlDrill() {
    return WithBall({.name = "DribbleBallControl",
        .id = GameId::DribbleBallControl,
        .key = "dribble_ball_control",
        .figure = "basketball",
        .controls = {Control::ReachWithBall},
        .addRule = AddBallControlRule});
}

void AddDribbleGames(GameCatalogue& games) {
    // One tile is enough, as the manager's second landing view lists the other drills. Demos are
    // entered for each drill.
    games.AddTile(TileOf(SingleTargetDrill()));
    games.AddScene(sceneName, BuildScene);
    for (const Drill& drill : AllDrills())
        AddDrillDemo(games, drill);
}

} // namespace DribbleDrill
