/*
 * Builds a playground from parts shared with the games: a walled stage, a fish steered by a
 * joystick on the player's body, and an attacker sent at the fish at intervals. The joystick's
 * value becomes the body's velocity in FlyingSphere; that velocity turns the figure, and
 * collisions make the sketch swell.
 */
#include "games/party/prototypes/PartyPrototypes.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Rect.h"
#include "engine/core/Rotation.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Property.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"
#include "engine/render/components/LineRenderer.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/Activities.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/kit/body/JoystickController.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/body/PoseFollowerNode.h"
#include "gameframework/toys/Toy.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/CollisionBasedAnimationTriggers.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/kit/VelocityBasedAnimationTriggers.h"
#include "games/party/minigames/duckthegoose/Attacker.h"
#include "games/party/prototypes/FlyingSphere.h"
#include "pose/body/Pose.h"

namespace Bomblin {

// One key at time 0 makes a pose that holds the scale for as long as the state lasts.
static AnimatorState ScaledTo(const char* name, const glm::vec3& scale) {
    return {{.name = name, .tracks = {KeyTrack<glm::vec3>(LocalScaleOf, {{0, scale}})}}};
}

static SceneObject& AddFish(SceneObject& scene, const PoseFollower& player) {
    using enum AnimatorCondition::Test;
    SceneObject& fish = AddObjectAt(scene, "Fish", {0, worldHeight / 2});
    AddBody(fish, 1, 0).canTurn = false;
    AddCircle(fish, 0.14f);
    JoystickController& joystick = fish.Add<JoystickController>();
    joystick.node = player.poseNodes[Pose::kLeftWristNodeIndex]; // the detector sees a mirror image
    joystick.relativeNode = player.poseNodes[Pose::kLeftHipNodeIndex];
    joystick.outputMultiplier = glm::vec2(5);
    // The joystick's output is used as a velocity here, not as a place, so the position is left to
    // the body.
    joystick.updateSelfPosition = false;
    fish.Add<FlyingSphere>().joystickController = joystick;

    // The figure is a child so that mirroring it leaves the body and its circle as they are.
    SceneObject& figure = fish.Add("Figure");
    Animator& heading = figure.Add<Animator>();
    // The blowfish is drawn looking left, so swimming right, a directionX of 1, mirrors it with an
    // x scale of -1.
    heading.states = {ScaledTo("Left", {1, 1, 1}), ScaledTo("Right", {-1, 1, 1})};
    heading.fromAnyState = {{"Left", {{"directionX", Equals, -1}}}, {"Right", {{"directionX", Equals, 1}}}};
    VelocityBasedAnimationTriggers& swimming = fish.Add<VelocityBasedAnimationTriggers>();
    swimming.animators = {heading};
    swimming.emitDirection = true;
    swimming.maxSpeedConsideredIdle = 0.2f;

    SketchRenderer& sketch = AddSketch(figure, Sketch().Figure("blowfish", {0, 0}, 150));
    // This animator sits on the sketch, below the figure: both animators write a local scale, and
    // on one object they would overwrite each other. Swollen while it looks right, the fish is
    // scaled by -1 * 1.6 = -1.6 along x.
    Animator& size = sketch.object().Add<Animator>();
    // A hit swells the fish to 1.6 for 0.4 seconds; it shrinks to 1 by 0.8 and falls back to Calm.
    size.states = {{{.name = "Calm"}, {{"Alarmed", {{"onHit"}}}}},
        {{.name = "Alarmed",
             .seconds = 0.8f,
             .tracks = {KeyTrack<glm::vec3>(
                 LocalScaleOf, {{0, glm::vec3(1.6f)}, {0.4f, glm::vec3(1.6f)}, {0.8f, glm::vec3(1)}})}},
            {{"Calm", {}, true}}}};
    fish.Add<CollisionBasedAnimationTriggers>([&](CollisionBasedAnimationTriggers& alarm) {
        alarm.animators = {size};
        alarm.listenToTriggers = true;
    });
    return fish;
}

static LineRenderer& BuildTrajectory(SceneObject& object) {
    LineRenderer& line = object.Add<LineRenderer>();
    line.picture = Picture("icons/party-spark");
    line.picture.texture->SetWrap(Wrap::Repeat);
    line.SetWidth(0.1f);
    return line;
}

static void SendAttacker(SceneObject& scene, SceneObject& target) {
    using DedoVuva::Attacker;
    SceneObject& object = AddObjectAt(scene, "Attacker", {-1.2f, 0.3f});
    AddBody(object, 1, 0).canTurn = false;
    // A trigger reports the overlap without pushing the fish aside.
    AddCircle(object, 0.25f).isTrigger = true;
    Attacker& attacker = object.Add<Attacker>();
    attacker.animator = object.Add("Figure").Add<Animator>();
    attacker.animator->transform().SetRotation(RotationFromDegrees({0, 180, 0}));
    AddToy(attacker.animator->object(), {.model = "alicorn", .scale = 0.3f, .turn = 0});
    attacker.trajectoryLineTemplate = {"Trajectory", BuildTrajectory};
    attacker.initiateAttackAudioClip = Sound("swing-1");
    attacker.SetConfig({.targetNode = target, .speed = 1.5f, .updateTrajectoryInFlight = true});
}

void BuildPartyPrototypes(SceneObject& scene) {
    constexpr float thickness = 1;
    // The walls stand just outside the world: a centre at (worldWidth + 1) / 2, less half the
    // thickness, puts the inner face at worldWidth / 2. Floor and ceiling do the same around a
    // height of 1.
    for (const float side : {-1.f, 1.f}) {
        AddWall(scene, Rect::FromCenter({side * (worldWidth + thickness) / 2, 1}, {thickness, 4}));
        AddWall(scene, Rect::FromCenter({0, 1 + side * (worldHeight + thickness) / 2}, {6, thickness}));
    }
    const ARGameCore& core = AddGameStage(scene,
        {.activity = EnsureActivity(
             "PartyPrototypes", [](ActivityBase& prototypes) { prototypes.id = GameId::JambooParty; })});
    SceneObject& fish = AddFish(scene, AddPlayerBody(scene, core, 0));
    // The callback holds references, so scene and fish must outlive its calls.
    fish.Find<FlyingSphere>()->CallEvery(8, [&scene, &fish] { SendAttacker(scene, fish); });
}

} // namespace Bomblin
