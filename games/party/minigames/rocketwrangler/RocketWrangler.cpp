/*
 * Builds the scene of the minigame and describes it to the rest of the program. Build puts up the
 * boundaries, then the rule, and for both players a spawner with its cannon, all on one shared
 * config. The rockets and their marks are given as templates, whose builder functions supply the
 * parts that RocketAttacker expects. Cannons are laid out for one side and mirrored for the other.
 */
#include "games/party/minigames/rocketwrangler/RocketWrangler.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/Control.h"
#include "engine/core/Rect.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/minigames/rocketwrangler/CannonBehaviour.h"
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"
#include "games/party/minigames/rocketwrangler/RocketAttackerSpawnManager.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerDemoPlayer.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameConfig.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameRule.h"
#include "games/party/scores/PartyHud.h"

#include <memory>

namespace Bomblin::RocketWrangler {

constexpr glm::vec2 axle(1.62f, 0.13f); // of the right player's cannon
// In the scene, like the axle; AddCannon takes the difference, (-0.07, 0.17), as the place on the
// cannon.
constexpr glm::vec2 muzzle(1.55f, 0.3f);
constexpr float boundaryDistance = 0.3f; // outside of the picture
constexpr float ceiling = 1.95f;         // at which one sees that a rocket has missed

// The circle is what a rocket has to touch; the drawing has no part in it. Its four ticks stand a
// quarter turn apart and reach from 44 to 88, across the ring at 62. PopIn gets the object of the
// drawing, because SetConfig sets the scale of the mark's own.
static RocketTargetPoseNodeFollower& BuildMarker(SceneObject& object) {
    AddBody(object, 1, 0);
    AddCircle(object, 0.12f).isTrigger = true;
    Sketch mark = Sketch().Ring({0, 0}, 62, 14, Look::red, {Look::casing});
    for (const float share : {0.f, 0.25f, 0.5f, 0.75f})
        mark.Line({OnCircle(44, share), OnCircle(88, share)}, 10, white, {Look::casing});
    PopIn(AddSketch(object, mark, DrawOrder::tools).object(), 2.5f, 0.4f);
    return object.Add<RocketTargetPoseNodeFollower>();
}

// Hides the sprite and leaves the object, which RocketAttacker destroys itself after the same
// explosionSeconds that the flash lasts. Hits and crashes both come here, through
// "explodeTrigger".
static void ShowExplosion(SceneObject& rocket) {
    rocket.Find<RocketAttacker>()->rocketSprite->SetActive(false);
    const glm::vec3 position = rocket.transform().position();
    Flash(position, Sketch().Figure("collision", {0, 0}, 270), RocketAttacker::explosionSeconds);
    Spray(position);
}

// It points along its x.
static RocketAttacker& BuildRocket(SceneObject& object) {
    // Physics must not turn the body, as RocketAttacker sets the angle itself and flies along it.
    AddBody(object, 6, 0).canTurn = false;
    AddCircle(object, 0.07f).isTrigger = true;

    // RocketAttacker uses the sprite and the trail without a check, so a template has to set both;
    // just the flame may be left out.
    RocketAttacker& rocket = object.Add<RocketAttacker>();
    rocket.nodeFollowingBehaviour = {"Marker", BuildMarker};
    rocket.animator = AddReaction(object, "explodeTrigger", {.events = {{0, ShowExplosion}}});
    // Both pictures are turned to suit a rocket that points along x. Their turn has no effect on
    // the flight.
    rocket.flame = AddSketch(object, Sketch().Figure("fire", {-96, 0}, 84, {.turn = -90})).object();
    rocket.rocketSprite = AddSketch(object, Sketch().Figure("rocket", {0, 0}, 150, {.turn = 45})).object();
    // Sits behind the rocket's middle. With a count of 0 the puffs come from the rate below, from
    // Play in BeginHunt until Stop in EndHunt.
    rocket.trailsParticleSystem = AddSpray(AddObjectAt(object, "Exhaust", {-0.24f, 0}),
        {.figure = "party-puff", .count = 0, .size = 0.1f, .speed = {0, 0.08f}, .gravity = 0, .seconds = 1});
    rocket.trailsParticleSystem->order = DrawOrder::things - 1;
    rocket.trailsParticleSystem->rate = 7;
    return rocket;
}

// The barrel swells, and springs back with the shot.
static AnimationClip Launch(float secondsToFire) {
    // If it fires after 0.5 seconds, the barrel is largest at 0.5 and back at its size at 0.65.
    // The time must be the cannonFireDuration that the cannon itself waits for, or the picture and
    // the shot drift apart.
    const float seconds = secondsToFire + 0.15f;
    return {.seconds = seconds,
        .tracks = {KeyTrack<glm::vec3>(LocalScaleOf,
            {{0, glm::vec3(1)}, {secondsToFire, glm::vec3(1.2f), Easing::InQuadratic},
                {seconds, glm::vec3(1), Easing::OutBack}})}};
}

// Drawn for the left player, from the axle.
static CannonBehaviour& AddCannon(SceneObject& scene, int playerIndex, float secondsToFire) {
    // 1 for the right player and -1 for the left, so a product with it mirrors an x.
    const float side = SideOf(playerIndex);
    // The cannon remembers this place as the one for adults, and works out the others from it.
    SceneObject& object = AddObjectAt(scene, "Cannon", {side * axle.x, axle.y});
    const char* figure = playerIndex == 0 ? "cannon-one" : "cannon-two";
    const Sketch barrel = Sketch().Figure(figure, {26, -74}, 250, {.turn = -45, .isEdged = false});
    Sketch wheel = Sketch().Disc({0, 0}, 64, PartyColors::wood, inkEdge);
    // Four lines through the middle make eight spokes; half a turn is enough, as each reaches both
    // ways.
    for (const float share : {0.f, 0.125f, 0.25f, 0.375f})
        wheel.Line({OnCircle(58, share), OnCircle(-58, share)}, 6, Look::ink);

    CannonBehaviour& cannon = object.Add<CannonBehaviour>();
    SceneObject& picture = AddSketch(
        object, Sketch().Add(barrel, {0, 0}, {.isFlipped = playerIndex == 1}), DrawOrder::foreground)
                               .object();
    // The reaction is on the picture, not on the cannon's object, whose scale CannonBehaviour sets
    // on every frame with a nose. So the swelling leaves the muzzle and the wheel alone.
    cannon.anim = AddReaction(picture, "launchCannonTrigger", Launch(secondsToFire));
    AddSketch(object, wheel.Disc({0, 0}, 18, white, inkEdge), DrawOrder::foreground);
    const glm::vec2 start = glm::vec2(side, 1) * (muzzle - axle);
    cannon.rocketSpawnPosition = AddObjectAt(object, "Muzzle", start);
    // 135 degrees on the right and 45 on the left, both up and inwards. The direction point below
    // lies the same way, (-1, 1) or (1, 1) from the muzzle, so a rocket leaves as it points.
    cannon.rocketSpawnPosition->transform().SetLocalAngle(90 + 45 * side);
    cannon.rocketDirectionPosition = AddObjectAt(object, "Direction", start + glm::vec2(-side, 1));
    return cannon;
}

static void AddBoundaries(SceneObject& scene) {
    // The ceiling is lowered by 0.3 first, because growing adds it again: the inside reaches from
    // -0.3 to 1.95 in height.
    const Rect inside =
        Rect {{-worldWidth / 2, 0}, {worldWidth / 2, ceiling - boundaryDistance}}.Grown(boundaryDistance);
    for (const glm::vec2 direction : {glm::vec2(1, 0), glm::vec2(-1, 0), glm::vec2(0, 1), glm::vec2(0, -1)})
        AddWall(scene, Rect::FromCenter(inside.center() + direction * inside.size(), inside.size()))
            .object()
            .tag = RocketAttacker::boundaryTag;
}

static void Build(MinigameStage& stage) {
    // Rockets that have missed need these: touching one is what gets them destroyed.
    AddBoundaries(stage.scene);
    NameControls(stage.scene, {Control::Walk, Control::Squat, Control::Lean, Control::Alone});

    RocketWranglerGameRule& rule = stage.AddRule<RocketWranglerGameRule>();
    rule.gameConfig = std::make_shared<RocketWranglerGameConfig>();
    rule.backgroundAudio = Sound("play-chase");
    rule.rocketTemplate = {"Rocket", BuildRocket};
    rule.poseFollowers = stage.players;
    for (const int playerIndex : bothPlayers) {
        RocketAttackerSpawnManager& spawner = stage.scene.Add("Spawner").Add<RocketAttackerSpawnManager>();
        spawner.cannon = AddCannon(stage.scene, playerIndex, rule.gameConfig->cannonFireDuration);
        // The spawner reads this nose too, for the velocity of its rockets.
        spawner.cannon->nose = stage.AddStandingNose(playerIndex);
        // Replaces the configs that both made for themselves, so that the cannon waits as long as
        // its picture, built above from the rule's config, swells.
        spawner.gameConfig = spawner.cannon->gameConfig = rule.gameConfig;
        rule.spawnManagers[playerIndex] = spawner;
        rule.healthBars[playerIndex] =
            AddHealthBar(*stage.sessionController->GetScoreController(playerIndex), playerIndex);
    }
}

Minigame Describe() {
    return {.id = GameId::RocketWrangler,
        .textKey = "party_rocket_wrangler",
        .figure = "rocket",
        .color = Look::clay,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<RocketWranglerDemoPlayer>};
}

} // namespace Bomblin::RocketWrangler
