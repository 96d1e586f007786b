/*
 * Builds the stage of a game in which fish leap from two barrels and are slapped at the other
 * player's head. Build sets up the harbour, then the heads and hands, then the barrels, and ties
 * them all to one rule and one shared config. The fish and the two effects are templates, whose
 * building functions run when a spawner or a head makes one. Describe hands Build and the demo
 * player to whoever lists the games.
 */
#include "games/party/minigames/slapfish/SlapFish.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/Control.h"
#include "engine/core/Rect.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/BoundaryDestructive.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"
#include "games/party/minigames/slapfish/FishSpawnManager.h"
#include "games/party/minigames/slapfish/HandCollider.h"
#include "games/party/minigames/slapfish/HeadNestBehaviour.h"
#include "games/party/minigames/slapfish/PlayerHandColliders.h"
#include "games/party/minigames/slapfish/SlapFishDemoPlayer.h"
#include "games/party/minigames/slapfish/SlapFishGameConfig.h"
#include "games/party/minigames/slapfish/SlapFishGameRule.h"
#include "games/party/minigames/slapfish/WaterFlow.h"

#include <memory>
#include <string>

namespace Bomblin::SlapFish {

using Key = CustomLabel::Key;

// Fish start here, slightly below the height of 0.6 at which FishBehaviour lets them be slapped.
constexpr glm::vec2 barrelRim(0.36f, 0.55f); // of the right player
constexpr float waveLength = 160;
constexpr float driftSpeed = 0.3f;

static std::shared_ptr<const SlapFishGameConfig> MakeConfig() {
    const auto config = std::make_shared<SlapFishGameConfig>();
    config->spawnInterval = 2.5f; // so that a stun costs something
    // In degrees a second, so a quarter turn takes 0.45 seconds.
    config->fishRotationSpeed = 200;
    return config;
}

// The waves move by exactly one wave length and start over. As the pattern repeats after that
// length, the jump back cannot be seen.
static void AddWaves(SceneObject& scene, float crest, float shift, const Color& color, int order) {
    const Sketch waves = Sketch().Contour(Waves(crest, waveLength, 28, shift), 1090, color, inkEdge);
    constexpr float period = waveLength / pixelsPerUnit;
    Animate(LocalPositionOf(AddScenery(scene, waves, order).object()), {period, 0, 0},
        {.seconds = period / driftSpeed,
            .easing = Easing::Linear,
            .loops = TweenOptions::endless,
            .to = TweenTo::Change});
}

static void AddHarbour(SceneObject& scene) {
    // The shift of 80 is half a wave length, so the crests at the back stand between those at the
    // front.
    AddWaves(scene, 930, 80, PartyColors::water, DrawOrder::scenery);
    Sketch barrels;
    for (const int playerIndex : bothPlayers)
        barrels.Figure("fish-barrel",
            {SceneryX(SideOf(playerIndex) * barrelRim.x), SceneryY(barrelRim.y) + 96}, 210,
            {.isEdged = false});
    AddScenery(scene, barrels, DrawOrder::things + 1);
    AddWaves(scene, 990, 0, Look::pool, DrawOrder::foreground);
    AddScenery(scene,
        Sketch().Figure("duck", {150, 900}, 130, {.isFlipped = true}).Figure("crab", {1760, 975}, 110),
        DrawOrder::foreground);

    // The water, and walls far outside of the picture.
    AddBoundary(scene, {{-2 * worldWidth, -1}, {2 * worldWidth, 0}}).object().Add<WaterFlow>().speed =
        driftSpeed;
    for (const int playerIndex : bothPlayers)
        AddBoundary(scene, Rect::FromCenter({SideOf(playerIndex) * worldWidth, 0}, {1, 100}));
}

// Both kinds look to the left in their pictures.
static Template<FishBehaviour> FishTemplate(const std::string& figure) {
    // The figure is captured by value, since the function runs at each leap, long after
    // FishTemplate has returned.
    return {"Fish", [figure](SceneObject& object) -> FishBehaviour& {
                object.tag = FishBehaviour::tag;
                AddBody(object, 1, 0).canTurn = false;
                AddCircle(object, 0.12f).bounciness = 0.3f;
                // Body and circle are added before this, because OnCreated looks for both and uses
                // them at once.
                FishBehaviour& fish = object.Add<FishBehaviour>();
                fish.picture =
                    AddSketch(object.Add("Facing"), Sketch().Figure(figure, {0, 0}, 195, {.isFlipped = true}))
                        .object();
                // A fish leaps straight up, which Face reads as 90 degrees. Starting from 0, it
                // would leave the barrel lying flat and turn only bit by bit.
                fish.picture->transform().SetLocalAngle(90);
                fish.animationController = AddReaction(*fish.picture, "isAttacking", Squashing());
                fish.trail = AddDottedTrail(object);
                return fish;
            }};
}

static Sketch CirclingStars() {
    Sketch stars;
    // Shares of a full circle, so the stars stand 120 degrees apart.
    for (const float share : {0.f, 1 / 3.f, 2 / 3.f})
        stars.Figure("star", OnCircle(60, share), 62);
    return stars;
}

static SceneObject& BuildStunEffect(SceneObject& object) {
    // The effect is made as a child of the head, whose radius is 0.16, so at 0.26 its middle lies
    // above the head and moves along with it.
    object.transform().SetLocalPosition({0, 0.26f, 0});
    // Flattens the circle of stars: its radius of 60 becomes 72 across and 48 up.
    object.transform().SetLocalScale({1.2f, 0.8f, 1});
    Animate(LocalAngleOf(AddSketch(object, CirclingStars(), DrawOrder::effects).object()), 360,
        {.seconds = 1, .easing = Easing::Linear, .loops = TweenOptions::endless});
    return object;
}

static SceneObject& BuildHitEffect(SceneObject& object) {
    PopIn(AddSketch(object, Sketch().Figure("collision", {0, 0}, 150), DrawOrder::effects).object());
    return object;
}

static HeadNestBehaviour& AddHead(MinigameStage& stage, int playerIndex) {
    SceneObject& object = stage.scene.Add("Head");
    // Fish find the heads by this tag when they become slappable, and ignore them until a slap.
    object.tag = HeadNestBehaviour::tag;
    object.layer = WallLayer(); // hands pass through it
    // The circle has to be there before HeadNestBehaviour, which subscribes to its contacts in
    // OnCreated.
    AddCircle(object, 0.16f).bounciness = 0.4f;
    HeadNestBehaviour& head = object.Add<HeadNestBehaviour>();
    head.inputNode = stage.Node(playerIndex, Key::Nose);
    // Gives the head its height over adults, by which a slapped fish is sent higher or lower.
    head.nose = stage.AddStandingNose(playerIndex);
    head.playerIndex = playerIndex;
    head.headHitParticleSystem = {"HeadHit", BuildHitEffect};
    head.stunnedCircleParticleSystem = {"Stunned", BuildStunEffect};
    head.hitSound = Sound("boing");
    return head;
}

static HandCollider& AddHand(MinigameStage& stage, SceneObject& parent, int playerIndex, Key key) {
    SceneObject& object = parent.Add("Hand");
    MakeTool(object, {.playerIndex = playerIndex, .hand = key, .mass = 5, .radius = 0.1f});
    // HandCollider looks for a StrikingHand on its object when it starts, and listens to lasting
    // contacts just if there is one.
    AddStrikingHand(object, stage.Node(playerIndex, key), *stage.core, playerIndex);
    HandCollider& hand = object.Add<HandCollider>();
    hand.inputNode = stage.Node(playerIndex, key);
    hand.image = AddSketch(
        object, Sketch().Ring({0, 0}, 46, 12, PlayerColor(playerIndex), {Look::casing}), DrawOrder::tools)
                     .object();
    return hand;
}

static void Build(MinigameStage& stage) {
    AddHarbour(stage.scene);
    NameControls(stage.scene, {Control::Squat, Control::Alone});

    SlapFishGameRule& rule = stage.AddRule<SlapFishGameRule>();
    // One config serves the rule, the heads, the barrels and, through the barrels, each fish, so
    // that they agree on stun and speeds.
    rule.gameConfig = MakeConfig();
    rule.backgroundAudio = Sound("play-chase");
    for (const int playerIndex : bothPlayers) {
        rule.playerHeadNests[playerIndex] = AddHead(stage, playerIndex);
        rule.playerHeadNests[playerIndex]->gameConfig = rule.gameConfig;

        // Both hands report to this one component, which keeps the ids of rewarded fish. A fish
        // that touches the left and then the right hand is so rewarded once.
        PlayerHandColliders& hands = stage.scene.Add("Hands").Add<PlayerHandColliders>();
        hands.playerIndex = playerIndex;
        hands.leftHandCollider = AddHand(stage, hands.object(), playerIndex, Key::LeftHand);
        hands.rightHandCollider = AddHand(stage, hands.object(), playerIndex, Key::RightHand);
        rule.playerHandColliders[playerIndex] = hands;
    }
    // A loop of its own, because each barrel needs the head of the other player: the barrel of
    // player 0 refers to the head of player 1, which the first loop makes last.
    for (const int playerIndex : bothPlayers) {
        const glm::vec2 rim(SideOf(playerIndex) * barrelRim.x, barrelRim.y);
        FishSpawnManager& barrel = AddObjectAt(stage.scene, "Barrel", rim).Add<FishSpawnManager>();
        barrel.gameConfig = rule.gameConfig;
        barrel.fishTemplate = FishTemplate(playerIndex == 0 ? "tropical-fish" : "fish");
        barrel.playerIndex = playerIndex;
        // The collider that a slap makes solid for the fish again, and whose head sets how high
        // the fish flies.
        barrel.opponentHeadCollider =
            rule.playerHeadNests[OpponentOf(playerIndex)]->object().Find<Collider>();
        rule.spawnManagers[playerIndex] = barrel;
    }
}

Minigame Describe() {
    return {.id = GameId::SlapFish,
        .textKey = "party_slap_fish",
        .figure = "tropical-fish",
        .color = Look::pool,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<SlapFishDemoPlayer>};
}

} // namespace Bomblin::SlapFish
