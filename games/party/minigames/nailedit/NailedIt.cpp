/*
 * Builds the scene of the nail game and describes the game to the party. Build makes one config
 * and shares it with the rule, the nails and the hammers, so that they judge by the same numbers.
 * Nails with the same index in the two rows are twins that the rule moves against each other,
 * which is why both rows are filled in the order of nailXs. Nails and plank hang on one workbench
 * that the rule can lift as a whole, while the hammers stay outside it and follow the hands.
 */
#include "games/party/minigames/nailedit/NailedIt.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Control.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Color.h"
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
#include "games/party/minigames/nailedit/MergedHammerBehaviour.h"
#include "games/party/minigames/nailedit/NailBehaviour.h"
#include "games/party/minigames/nailedit/NailedItDemoPlayer.h"
#include "games/party/minigames/nailedit/NailedItGameConfig.h"
#include "games/party/minigames/nailedit/NailedItGameRule.h"
#include "games/party/minigames/nailedit/NailsContainer.h"
#include "games/party/minigames/nailedit/PlayerHammers.h"
#include "games/party/minigames/nailedit/SingleHammerBehaviour.h"

#include <fmt/format.h>

#include <array>
#include <memory>
#include <string>

namespace Bomblin::NailedIt {

using Key = CustomLabel::Key;

constexpr float plankTop = NailedItGameConfig::plankTop;
// Where a nail's head is when it is all out. The config's travel of 0.9 brings it down to 0.45,
// just above the plank's top at 0.42.
constexpr float highestNailHead = 1.35f;
// From the inner nail to the outer one. SideOf mirrors them for the left player, whose inner nail
// is at -0.42. The colors below go by the same index, so the two arrays must stay equally long.
constexpr std::array nailXs {0.42f, 0.89f, 1.36f}; // of the right player
constexpr std::array pairColors {Look::clay, Look::grass, Look::mat};

static std::shared_ptr<const NailedItGameConfig> MakeConfig() {
    const auto config = std::make_shared<NailedItGameConfig>();
    config->enableMergeHammers = true;
    config->mergingBehaviour = MergingBehaviour::Separation; // or two hands held together would hit nothing
    // A nail begins halfway, so 22 steps are left. A high blow of the big hammer gives 3 * 2 = 6,
    // and four of them make 24. A single hammer needs 11 high blows or 22 low ones.
    config->numberOfHitsToSet = 44; // four blows of the big hammer; equal players need many, but not all day
    config->nailHitSfx = Sound("nail-hit-1");
    config->nailFullyHammeredSfx = Sound("nail-home");
    config->backgroundAudio = Sound("play-chase");
    config->hammerMergeSfx = Sound("hammers-join");
    config->hammerUnmergeSfx = Sound("hammers-part");
    return config;
}

// Draws the plank at its usual height; when players stand far away, the whole bench is moved
// instead of drawing it anew.
static Sketch Plank() {
    constexpr float top = SceneryY(plankTop);
    Sketch plank;
    for (const float x : {230.f, 1690.f})
        plank.Line({{x - 140, 1240}, {x, 960}, {x + 140, 1240}}, 40, PartyColors::darkWood, {Look::casing});
    plank.Box({60, top}, {1800, 150}, 28, PartyColors::wood, inkEdge);
    for (const glm::vec2 grain :
        Sketch::Points {{310, 44}, {560, 108}, {830, 50}, {1020, 104}, {1270, 44}, {1510, 108}})
        plank.Line({grain + glm::vec2(0, top), grain + glm::vec2(90, top)}, 9, PartyColors::darkWood);

    // Each nail gets a hole and a numbered disc at its own x. Twins share number and color, which
    // shows players which nail of the other row moves with theirs.
    for (const int playerIndex : bothPlayers) {
        for (std::size_t pair = 0; pair < nailXs.size(); ++pair) {
            const float x = SceneryX(SideOf(playerIndex) * nailXs[pair]);
            plank.Oval({x, top + 4}, {16, 9}, Look::ink)
                .Disc({x, top + 76}, 46, pairColors[pair], {6, white});
            plank.Text(std::to_string(pair + 1), {x, top + 76}, 60, white);
        }
    }
    return plank.Figure("beaver", {960, top - 74}, 160);
}

static NailBehaviour& AddNail(SceneObject& row, float x, const Color& color) {
    SceneObject& object = AddObjectAt(row, "Nail", {x, highestNailHead});
    BoxCollider& head = AddBox(object, {0.21f, 0.08f});
    // The box is 0.08 high and sits 0.02 low, so it reaches from 0.06 below the nail's origin to
    // 0.02 above it. That upper edge is the height from which swings are measured.
    head.SetOffset({0, -0.02f});
    head.isTrigger = true;

    NailBehaviour& nail = object.Add<NailBehaviour>();
    // Shaft and head both hang under this object, so hiding it or spinning it off takes the whole
    // nail along, while the collider and the effects stay on the nail itself.
    nail.image = object.Add("Image");
    // Drawn exactly one unit long, because the nail uses the wanted length directly as the scale.
    // With the head at 1.35 and the end at 0.32, the scale is 1.03.
    nail.shaft = AddSketch(*nail.image,
        Sketch()
            .Box({-18, 0}, {36, pixelsPerUnit}, 0, Look::ink)
            .Box({-12, 0}, {24, pixelsPerUnit}, 0, Color::Hex(0xD9DCE8))
            .Box({2, 0}, {7, pixelsPerUnit}, 0, Color::Hex(0x8E97AD)))
                     .object();
    // A little below the plank's top, so that the shaft still reaches into the wood when the nail
    // is all in.
    nail.shaftEnd = plankTop - 0.1f;
    SceneObject& picture = AddSketch(*nail.image,
        Sketch().Box({-58, -12}, {116, 36}, 16, color, inkEdge).Line({{-38, 0}, {-8, 0}}, 7, white))
                               .object();
    // The name has to match the trigger that the nail sets on a blow.
    nail.animators = {AddReaction(picture, "hit", Squashing())};
    nail.hitEffect = AddSpray(object, {.direction = {-20, 200}});
    nail.hammeredEffect =
        AddSpray(object, {.figure = "nailed-it-spark", .count = 12, .size = 0.14f, .direction = {-10, 190}});
    nail.grownTooHighEffect = AddSpray(object, {.figure = "party-puff", .count = 6});
    nail.secondsToSpinOff = 0.6f;
    return nail;
}

static NailsContainer& AddNails(
    MinigameStage& stage, int playerIndex, const std::shared_ptr<const NailedItGameConfig>& config) {
    NailsContainer& row = stage.scene.Add("Nails").Add<NailsContainer>();
    row.nose = stage.AddStandingNose(playerIndex);
    row.config = config;
    row.playerIndex = playerIndex;
    for (std::size_t pair = 0; pair < nailXs.size(); ++pair) {
        row.nails.push_back(AddNail(row.object(), SideOf(playerIndex) * nailXs[pair], pairColors[pair]));
        // Without this the nail would keep its own default config and judge cooldown and speed
        // apart from the rest of the game.
        row.nails.back()->config = config;
    }
    return row;
}

struct HammerLook {
    float width = 190;
    float radius = 0.11f;
    bool isFlipped = false;
};

// The middle of the mallet's head is at the hand, for that is what hits.
template <class Hammer>
static Hammer& AddHammer(SceneObject& parent, SceneObject& node, int playerIndex, const HammerLook& look) {
    SceneObject& object = AddObjectAt(parent, "Hammer", node.transform().position());
    AddBody(object, 1, 0).canTurn = false;
    // A trigger reports touches without pushing, so the hammer passes through nails and other
    // hammers instead of being stopped by them.
    AddCircle(object, look.radius).isTrigger = true;

    const char* figure = playerIndex == 0 ? "mallet-one" : "mallet-two";
    // The shift grows with the width, to keep the head at the hand for both sizes: 38 to the left
    // for a width of 190, and 54 for 270. Flipping is applied to the finished sketch, so the shift
    // is mirrored too.
    const Sketch mallet = Sketch().Figure(figure, {-0.2f * look.width, 0}, look.width, {.isEdged = false});
    Hammer& hammer = object.Add<Hammer>();
    hammer.inputNode = node;
    hammer.image =
        AddSketch(object, Sketch().Add(mallet, {0, 0}, {.isFlipped = look.isFlipped}), DrawOrder::tools)
            .object();
    return hammer;
}

static PlayerHammers& AddHammers(
    MinigameStage& stage, int playerIndex, const std::shared_ptr<const NailedItGameConfig>& config) {
    SceneObject& object = stage.scene.Add("Hammers");
    PlayerHammers& pair = object.Add<PlayerHammers>();
    pair.config = config;
    pair.audioSource = object.Add<AudioSource>();
    // Both single hammers take the same figure and tag for their player; the right one is flipped,
    // so that the two mirror each other.
    for (const Key hand : bothHands) {
        SingleHammerBehaviour& hammer = AddHammer<SingleHammerBehaviour>(
            object, stage.Node(playerIndex, hand), playerIndex, {.isFlipped = hand == Key::RightHand});
        // Tags count from 1, player indices from 0: player 0 has "Player1Hammer".
        hammer.object().tag = fmt::format("Player{}Hammer", playerIndex + 1);
        hammer.config = config;
        pair.hammers.push_back(hammer);
    }

    // Starts from the left hand's node; with the right one as its second node, it keeps to the
    // middle between them. It is larger to look at and to hit with, with a radius of 0.16 instead
    // of 0.11.
    MergedHammerBehaviour& merged =
        AddHammer<MergedHammerBehaviour>(object, stage.Node(playerIndex, Key::LeftHand), playerIndex,
            {.width = 270, .radius = 0.16f, .isFlipped = playerIndex == 1});
    merged.secondInputNode = stage.Node(playerIndex, Key::RightHand);
    merged.appearParticleSystem =
        AddSpray(merged.object(), {.figure = "nailed-it-spark", .count = 14, .gravity = 0});
    merged.disappearParticleSystem = AddSpray(merged.object(), {.figure = "party-puff", .count = 6});
    pair.mergedHammer = merged;
    return pair;
}

static void Build(MinigameStage& stage) {
    NameControls(stage.scene, {Control::BothHands, Control::Alone});
    NailedItGameRule& rule = stage.AddRule<NailedItGameRule>();
    // Set before the loop, which passes this same config on to nails and hammers.
    rule.config = MakeConfig();
    rule.workbench = stage.scene.Add("Workbench");
    rule.woodPlank = AddScenery(*rule.workbench, Plank(), DrawOrder::foreground).object();
    // Stays hidden until the rule activates the first player.
    rule.woodPlank->SetActive(false);
    for (const int playerIndex : bothPlayers) {
        rule.playerNails[playerIndex] = AddNails(stage, playerIndex, rule.config);
        // Hung under the workbench, so that the nails rise together with the plank.
        rule.playerNails[playerIndex]->object().SetParent(*rule.workbench);
        rule.playerHammers[playerIndex] = AddHammers(stage, playerIndex, rule.config);
    }
}

Minigame Describe() {
    return {.id = GameId::NailedIt,
        .textKey = "party_nailed_it",
        .figure = "hammer",
        .color = Look::clay,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<NailedItDemoPlayer>};
}

} // namespace Bomblin::NailedIt
