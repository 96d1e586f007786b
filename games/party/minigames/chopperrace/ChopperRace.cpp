/*
 * Sets up a race in which two helicopters climb past a lighthouse and clouds to a finish line at
 * the top. Describe hands out the entry for the list of minigames, and its Build fills a stage:
 * first the course, then the rule, and for each player a chopper and a motion detector that the
 * rule gets to work with. The rule and both choppers share one config. Sketches are measured in
 * pixels with y pointing down, while bodies and colliders use world units with y pointing up, so
 * places that must match go through SceneryX, SceneryY or pixelsPerUnit.
 */
#include "games/party/minigames/chopperrace/ChopperRace.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Control.h"
#include "engine/core/Rect.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/minigames/chopperrace/ChopperBehavior.h"
#include "games/party/minigames/chopperrace/ChopperRaceDemoPlayer.h"
#include "games/party/minigames/chopperrace/ChopperRaceGameConfig.h"
#include "games/party/minigames/chopperrace/ChopperRaceGameRule.h"
#include "games/party/minigames/chopperrace/ForegroundObjectBehavior.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/Pose.h"
#include "pose/motion/CrazyMotionDetector.h"

#include <memory>
#include <string>

namespace Bomblin::ChopperRace {

constexpr float padTop = 0.145f;     // where the score is 0
constexpr float contactGap = 0.008f; // that physics leaves between things that touch
constexpr float padX = 0.44f;
constexpr float chopperRadius = 0.1f;
constexpr float towerWidth = 0.22f;
constexpr glm::vec2 finishSquare(40, 22); // of two rows, in pixels

// Of a chopper's middle. With 100, it has flown out of the picture through the finish.
static constexpr float HeightAtScore(int score) {
    // A climb of 0 puts the middle one radius above the floor, at 0.1, and a climb of 100 one
    // radius below the top of the world. Scores are counted from the pad, so the score on the
    // ground is taken off first.
    const float climbed = float(score) - ChopperRaceGameRule::scoreOnTheGround;
    return chopperRadius + (worldHeight - 2 * chopperRadius) * climbed / 100;
}

static std::shared_ptr<const ChopperRaceGameConfig> MakeConfig() {
    const auto config = std::make_shared<ChopperRaceGameConfig>();
    config->evensOutSlowCameras = true;
    config->enableHeadTilt = true;
    // At full share Fly adds the chopper's own upward direction to the vertical one: an upright
    // chopper gets twice the force, and a tilted one is also pushed sideways.
    config->directionContribution = 1;
    config->headTiltRotateSpeed = 1.5f; // less, and children, who tilt their heads further, steer better
    config->flySfx = Sound("rotor");
    config->backgroundAudio = Sound("play-chase");
    return config;
}

static Sketch FinishAndPads() {
    Sketch course = Sketch().Box({0, 0}, {1920, 2 * finishSquare.y}, 0, white);
    // 48 squares of 40 pixels fill the width of 1920. Even columns are inked in the upper row and
    // odd ones in the lower, and the white box beneath shows through as the other squares.
    for (int column = 0; column < 48; ++column)
        course.Box(finishSquare * glm::vec2(column, column % 2), finishSquare, 0, Look::ink);
    for (const int playerIndex : bothPlayers) {
        // The pad is drawn from the same padX and padTop as its wall, so picture and collider stay
        // together when these change. Both boxes are centred on this point: 135 is half of 270,
        // and 115 half of 230.
        const glm::vec2 top(SceneryX(SideOf(playerIndex) * padX), SceneryY(padTop));
        course.Box(top - glm::vec2(135, 0), {270, 100}, 22, Look::ink, {6, white});
        course.Box(top + glm::vec2(-115, 16), {230, 16}, 8, PlayerColor(playerIndex));
    }
    return course;
}

// From the middle of its foot.
static Sketch Lighthouse() {
    // Up is negative here, and the tower reaches 10 pixels below its foot.
    Sketch tower = Sketch().Box({-60, -750}, {120, 760}, 14, white, inkEdge);
    for (const float y : {-660.f, -490.f, -320.f, -150.f})
        tower.Box({-60, y}, {120, 85}, 0, Look::clay, inkEdge);
    for (const int score : {25, 50}) {
        // Puts each number level with the middle of a chopper that has this score, so the plates
        // move along if the scale of the score changes.
        const float y = -pixelsPerUnit * HeightAtScore(score);
        tower.Box({-54, y - 32}, {108, 64}, 32, Look::ink).Text(std::to_string(score), {0, y}, 48, white);
    }
    return tower.Box({-84, -780}, {168, 40}, 16, Look::ink)
        .Box({-44, -840}, {88, 62}, 8, PartyColors::lightWater, inkEdge)
        .Polygon({{-62, -836}, {0, -880}, {62, -836}}, Look::clay, inkEdge);
}

static Sketch CrossCloud() {
    Sketch cloud;
    // All discs are drawn first in white and 6 pixels larger, then in ink on top. This gives the
    // cloud a single outline; an edge on each disc would cut across its neighbours.
    for (const auto& [grown, color] : {std::pair(6.f, white), {0.f, Look::ink}})
        cloud.Disc({-56, 14}, 46 + grown, color)
            .Disc({56, 14}, 46 + grown, color)
            .Disc({0, 0}, 72 + grown, color);
    for (const float side : {-1.f, 1.f})
        cloud.Line({{side * 40, -18}, {side * 14, -6}}, 8, white).Disc({side * 24, 8}, 7, white);
    return cloud.Line({{-18, 36}, {-7, 29}, {7, 29}, {18, 36}}, 8, white);
}

// Makes the collider's own object into an obstacle, with sound, hit effect and picture. The
// picture's origin is the object's place, which for the tower is its foot and for a cloud its
// middle.
static void MakeObstacle(Collider& collider, const Sketch& picture) {
    collider.friction = 0; // so that nobody gets stuck
    collider.bounciness = 0.5f;
    collider.object().Add<AudioSource>();
    ForegroundObjectBehavior& obstacle = collider.object().Add<ForegroundObjectBehavior>();
    obstacle.towerHitSfx = Sound("boing");
    obstacle.hitEffect = {.count = 7};
    AddSketch(collider.object(), picture, DrawOrder::scenery);
}

static void AddCourse(MinigameStage& stage) {
    AddScenery(stage.scene, FinishAndPads());
    BoxCollider& tower = AddBox(stage.scene.Add("Lighthouse"), {towerWidth, 1.6f});
    // Half the height of the box, so that it stands on the floor and reaches from 0 to 1.6.
    tower.SetOffset({0, 0.8f});
    MakeObstacle(tower, Lighthouse());

    for (const int playerIndex : bothPlayers) {
        const float side = SideOf(playerIndex);
        // The top of the wall is at -0.008 + 0.145 = 0.137, one contactGap below the drawn pad. A
        // chopper that rests on it with this gap is level with padTop, where the score is 0.
        AddWall(stage.scene, Rect::FromCenter({side * padX, -contactGap}, {0.5f, 2 * padTop})).friction = 1;
        // The places are mirrored by side, so both players meet the same obstacles.
        for (const glm::vec2 place : {glm::vec2(side * 0.66f, 0.85f), glm::vec2(side * 0.3f, 1.5f)})
            MakeObstacle(AddCircle(AddObjectAt(stage.scene, "Cloud", place), 0.14f), CrossCloud());
    }
}

static ChopperBehavior& AddChopper(SceneObject& scene, int playerIndex) {
    // One radius above the pad, at 0.245, so that the chopper starts out standing on it and not
    // inside it.
    SceneObject& object = AddObjectAt(scene, "Chopper", {SideOf(playerIndex) * padX, padTop + chopperRadius});
    ChopperBehavior& chopper = object.Add<ChopperBehavior>();
    RigidBody& body = AddBody(object, 0.59f);
    body.drag = 3.1f; // so that flapping a little less is only a little slower
    // Collisions must not turn the chopper; its angle is set by Steer.
    body.canTurn = false;
    AddCircle(object, chopperRadius);
    object.Add<AudioSource>([](AudioSource& source) { source.SetVolume(0.5f); });

    const char* figure = playerIndex == 0 ? "chopper-one" : "chopper-two";
    AddSketch(
        object, Sketch().Figure(figure, {0, -10}, 220, {.isFlipped = playerIndex == 1, .isEdged = false}));
    // It starts with a count of 0, and Fly sets its rate from the energy, so the puffs follow the
    // player's movement. The directions spread by 20 degrees to each side of 270, which is
    // straight down.
    chopper.downwash = AddSpray(AddObjectAt(object, "Downwash", {0, -0.12f}),
        {.figure = "party-puff",
            .count = 0,
            .size = 0.1f,
            .direction = {250, 290},
            .speed = {0.5f, 0.7f},
            .gravity = 0});
    // One below the other things, so that the puffs stay behind the choppers.
    chopper.downwash->order = DrawOrder::things - 1;
    return chopper;
}

static CrazyMotionDetector& AddMotionDetector(MinigameStage& stage, int playerIndex) {
    return stage.scene.Add("Motion").Add<CrazyMotionDetector>([&](CrazyMotionDetector& detector) {
        detector.cvDetectionManager = stage.core->detectionManager;
        detector.playerIndex = playerIndex;
        // Wrists and elbows are the only nodes listed, so tilting the head to steer does not count
        // as flapping.
        detector.nodeConfigs = {{Pose::kLeftWristNodeIndex, 4}, {Pose::kRightWristNodeIndex, 4},
            {Pose::kLeftElbowNodeIndex, 2}, {Pose::kRightElbowNodeIndex, 2}};
    });
}

static void Build(MinigameStage& stage) {
    AddCourse(stage);
    NameControls(stage.scene, {Control::Shake, Control::TiltHead, Control::Alone});

    ChopperRaceGameRule& rule = stage.AddRule<ChopperRaceGameRule>();
    rule.config = MakeConfig();
    rule.poseFollowers = stage.players;
    for (const int playerIndex : bothPlayers) {
        rule.choppers[playerIndex] = AddChopper(stage.scene, playerIndex);
        // Replaces the default config that each chopper makes for itself. Without this line the
        // choppers would fly with other values than the rule and would lack the rotor's sound.
        rule.choppers[playerIndex]->config = rule.config;
        rule.crazyMotionDetectors[playerIndex] = AddMotionDetector(stage, playerIndex);
    }
}

// Nothing is built here: Build and AddDemoPlayer are passed on as functions, so the list of
// minigames can be made without a scene.
Minigame Describe() {
    return {.id = GameId::ChopperRace,
        .textKey = "party_chopper_race",
        .figure = "helicopter",
        .color = Look::pool,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<ChopperRaceDemoPlayer>};
}

} // namespace Bomblin::ChopperRace
