/*
 * Puts the minigame together. Describe hands Build to the framework, and Build fills the scene and
 * gives the rule its config, nest templates, nose nodes, health bars and throwers. Nests are only
 * templates here, since the rule creates one when it first sees the player. The throwers stand
 * idle until the rule starts them, though they already adapt to the height of their player's nose.
 */
#include "games/party/minigames/duckthegoose/DuckTheGoose.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/Control.h"
#include "engine/core/Rect.h"
#include "engine/motion/Curve.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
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
#include "games/party/minigames/duckthegoose/AttackerSpawnManager.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseDemoPlayer.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameConfig.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameRule.h"
#include "games/party/minigames/duckthegoose/NestBehaviour.h"
#include "games/party/scores/PartyHud.h"

#include <memory>

namespace Bomblin::DedoVuva {

// The height is the one for an adult: AttackerSpawnManager takes it as its base when it starts,
// and shifts it by the difference in the player's height.
constexpr glm::vec2 throwOrigin(1.7f, 1.42f); // of the right player's junk
constexpr float nestAboveNose = 0.2f;
constexpr int nestOrder = DrawOrder::hud + 1; // a tall player's goose would sit behind the score
constexpr Color tin = Color::Hex(0x8E97AD);
constexpr Color darkTin = Color::Hex(0x5F6783);
constexpr Color lightTin = Color::Hex(0xC4CADA);

// What is not set here keeps the default of the struct, such as 45 seconds, five lives and an
// impulse of 2, more or less 0.5.
static std::shared_ptr<const DuckTheGooseGameConfig> MakeConfig() {
    const auto config = std::make_shared<DuckTheGooseGameConfig>();
    // From 3 seconds between raccoons at the start down to 1.2 at the end; halfway through the
    // game it is 2.1.
    config->spawnRateCurve = Curve::Straight({{0, 3}, {1, 1.2f}});
    // The mass sets the speed, as the impulse does not depend on it: at an impulse of 2 the banana
    // leaves at about 2.2, the can at 2 and the boot at about 1.5.
    config->junk = {{"banana", 0.9f}, {"canned-food", 1}, {"hiking-boot", 1.3f}};
    config->initialTorque = 0.02f;
    config->nestHitSound = Sound("nest-hit");
    config->nestDestroyedSound = Sound("nest-gone");
    return config;
}

static Sketch AppleTree() {
    Sketch tree = Sketch().Box({926, 350}, {68, 750}, 20, PartyColors::darkWood, inkEdge);
    for (const glm::vec2 bark : Sketch::Points {{950, 480}, {972, 620}, {952, 820}})
        tree.Line({bark, bark + glm::vec2(0, 90)}, 8, PartyColors::lightWood);
    // All the larger ink discs come first and the green ones cover them. This leaves one outline
    // around the whole crown, where edged discs would show lines inside it.
    for (const auto& [grown, color] : {std::pair(6.f, Look::ink), {0.f, Look::grass}})
        tree.Disc({896, 350}, 70 + grown, color)
            .Disc({1024, 350}, 70 + grown, color)
            .Disc({960, 304}, 90 + grown, color);
    for (const glm::vec2 apple : Sketch::Points {{910, 350}, {970, 280}, {1020, 360}})
        tree.Figure("red-apple", apple, 54);
    return tree;
}

static void AddGarden(SceneObject& scene) {
    AddScenery(scene, AppleTree());
    // A thin wall along the middle, where the trunk is drawn. It keeps junk from flying over to
    // the other half, and its low bounciness lets little of it spring back.
    AddWall(scene, Rect::FromCenter({0, 0}, {0.13f, 20})).bounciness = 0.2f;

    Sketch front; // behind which junk ends
    // Seventeen bushes, 120 apart, reach from 0 to 1920. Their radii of 84 and 100 add up to more
    // than the distance, so there is no gap between neighbours.
    for (int bush = 0; bush <= 16; ++bush)
        front.Disc({120 * bush, 1090}, bush % 2 ? 100 : 84, Look::grass, inkEdge);
    front.Figure("sunflower", {200, 960}, 130).Figure("sunflower", {1740, 960}, 130);
    AddScenery(scene, front, DrawOrder::foreground);
}

// The object itself sits at the nose, while the collider and the picture are raised above it.
// NestBehaviour can therefore place the object right on the nose node. The index is captured by
// value, because the builder runs later, when the rule creates the nest.
static Template<NestBehaviour> NestTemplate(int playerIndex) {
    return {"Nest", [playerIndex](SceneObject& object) -> NestBehaviour& {
                CircleCollider& collider = AddCircle(object, 0.14f);
                collider.SetOffset({0, nestAboveNose});
                collider.bounciness = 0.4f;

                NestBehaviour& nest = object.Add<NestBehaviour>();
                // The sprite is a child, so that squashing or hiding it leaves the collider and
                // the object's position alone.
                nest.sprite = AddObjectAt(object, "Sprite", {0, nestAboveNose - 0.03f});
                const Sketch goose = Sketch().Figure("goose", {0, -60}, 170, {.isFlipped = playerIndex == 0});
                nest.goose = AddSketch(*nest.sprite, goose, nestOrder).object();
                AddSketch(*nest.sprite,
                    Sketch()
                        .Figure("goose-nest", {0, 0}, 190, {.isEdged = false})
                        .Box({-62, 22}, {124, 20}, 10, PlayerColor(playerIndex), {5}),
                    nestOrder);
                // NestBehaviour sends each trigger to both animators. The whole sprite answers to
                // "hit", and only the goose to "opponentHit".
                nest.animators = {AddReaction(*nest.sprite, "hit", Squashing()),
                    AddReaction(*nest.goose, "opponentHit", SpringBackFrom(glm::vec3(1.3f), 0.3f))};
                return nest;
            }};
}

// The left one, from where the junk starts. Raccoons rise from behind it.
static Sketch Bin() {
    // Measured from the thrower's position, with y growing downwards: the lid begins 97 below the
    // point where the junk starts. The bin is not centred but lies about 28 to the right, so it
    // has to be flipped for the right player.
    return Sketch()
        .Box({-102, 339}, {260, 26}, 10, PartyColors::wood, inkEdge)
        .Box({-72, 113}, {200, 230}, 22, tin, inkEdge)
        .Line({{-2, 163}, {-2, 303}}, 12, darkTin)
        .Line({{58, 163}, {58, 303}}, 12, darkTin)
        .Box({-82, 97}, {226, 40}, 16, lightTin, inkEdge);
}

static AttackerSpawnManager& AddThrower(SceneObject& scene, int playerIndex) {
    const glm::vec2 origin(SideOf(playerIndex) * throwOrigin.x, throwOrigin.y);
    SceneObject& object = AddObjectAt(scene, "Thrower", origin);
    AddSketch(
        object, Sketch().Add(Bin(), {0, 0}, {.isFlipped = playerIndex == 1}), DrawOrder::foreground - 1);
    AttackerSpawnManager& thrower = object.Add<AttackerSpawnManager>();
    // Both points lie 1 to the left of their raccoon, which stands at -1.845 or 1.845, and the
    // left one's aim is then turned around. These values belong together with raccoonX in
    // AttackerSpawnManager.cpp: if only one of them changes, the angles of the two sides differ.
    thrower.trajectoryApex = {playerIndex == 0 ? -2.845f : 0.845f, 1.89f}; // the left one's aim is mirrored
    thrower.throwSound = Sound("swing-1");
    return thrower;
}

static void Build(MinigameStage& stage) {
    AddGarden(stage.scene);
    NameControls(stage.scene, {Control::Squat, Control::Alone});

    DuckTheGooseGameRule& rule = stage.AddRule<DuckTheGooseGameRule>();
    rule.config = MakeConfig();
    rule.backgroundAudio = Sound("play-garden");
    // The throwers get their player's index and the config only in the rule's StartGame, so the
    // rule must have its config by then.
    for (const int playerIndex : bothPlayers) {
        rule.nestTemplates[playerIndex] = NestTemplate(playerIndex);
        rule.noseNodes[playerIndex] = stage.Node(playerIndex, CustomLabel::Key::Nose);
        rule.playerHealthBars[playerIndex] =
            AddHealthBar(*stage.sessionController->GetScoreController(playerIndex), playerIndex,
                HealthBarPlace::BelowNumber); // beside it sits a tall player's goose
        rule.spawnManagers[playerIndex] = AddThrower(stage.scene, playerIndex);
        rule.spawnManagers[playerIndex]->nose = stage.AddStandingNose(playerIndex);
    }
}

Minigame Describe() {
    return {.id = GameId::TwoPlayerDuckTheGoose,
        .textKey = "party_duck_the_goose",
        .figure = "goose",
        .color = Look::grass,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<DuckTheGooseDemoPlayer>};
}

} // namespace Bomblin::DedoVuva
