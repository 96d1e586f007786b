/*
 * Builds the stage on which two players break falling ice: the floe, the walls, the rule, and a
 * standing nose and two picks for each player. Blocks are not placed here; the rule gets
 * BuildBlock as a template and makes them when it drops them. Describe hands Build and the demo
 * player to whoever runs the minigame.
 */
#include "games/party/minigames/icebreaker/IceBreaker.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/Control.h"
#include "engine/core/Rect.h"
#include "engine/render/Picture.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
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
#include "games/party/kit/MinigameStage.h"
#include "games/party/minigames/icebreaker/IceBlock.h"
#include "games/party/minigames/icebreaker/IceBreakerDemoPlayer.h"
#include "games/party/minigames/icebreaker/IceBreakerGameConfig.h"
#include "games/party/minigames/icebreaker/IceBreakerGameRule.h"
#include "games/party/minigames/icebreaker/PlayerIcePick.h"

#include <fmt/format.h>

#include <memory>

namespace Bomblin::IceBreaker {

constexpr float floeTop = 0.4f; // so that nobody bends to the floor
constexpr float blockWidth = 0.34f;

static std::shared_ptr<const IceBreakerGameConfig> MakeConfig() {
    const auto config = std::make_shared<IceBreakerGameConfig>();
    // Raised from the default of 0.1, while the upper threshold stays at 5: an impulse of 3 takes
    // one hit point, 6 takes two.
    config->lowDamageThreshold = 1.5f; // a pick that rests on the ice trembles with the detection
    // The first picture appears twice because IceBlock::Redraw starts a whole block of 5 hit
    // points at index 1. With the pair, it still looks uncracked, and each lost point moves one
    // picture on.
    for (const int stage : {1, 1, 2, 3, 4, 5})
        config->iceSprites.push_back(Picture(fmt::format("icons/ice-block-{}", stage)));
    config->explosion = {.figure = "ice-block-1", .count = 14, .size = 0.12f, .speed = {1, 2.6f}};
    config->scoreSfx = Sound("ice-crack");
    config->destroySfx = Sound("ice-break");
    config->backgroundAudio = Sound("play-chase");
    return config;
}

static Sketch Floe() {
    // Taken from the same height as the wall in AddWalls, so that blocks come to rest on the ice
    // as it is drawn.
    constexpr float top = SceneryY(floeTop);
    constexpr float underside = 950;
    Sketch::Points icicles;
    // Sixteen icicles, 122 apart, run from -10 to 1910, with tips in turn at 990 and 1020. The
    // point added after the loop carries the underside on to 1920.
    for (int i = 0; i < 16; ++i) {
        const float x = 122 * float(i) - 10;
        const float tip = underside + (i % 2 ? 70.f : 40.f);
        icicles.insert(
            icicles.end(), {{x, underside}, {x + 30, underside}, {x + 60, tip}, {x + 90, underside}});
    }
    icicles.push_back({1920, underside});

    Sketch floe;
    // The water goes in first, so that the icicles, which reach below its surface at 930, hang in
    // front of it.
    floe.Box({0, 930}, {1920, 150}, 0, Look::pool).Contour(icicles, top, white, inkEdge);
    floe.Line({{0, top}, {1920, top}}, inkEdge.width, Look::ink);
    for (const float x : {100.f, 600.f, 1120.f, 1600.f}) {
        floe.Line({{x, 1052}, {x + 140, 1052}}, 10, PartyColors::water);
        floe.Line({{x + 30, 910}, {x + 210, 910}}, 12, PartyColors::lightWater);
    }
    return floe.Figure("penguin", {960, top - 82}, 180);
}

// Encloses each player's pile from below and from both sides; without the middle wall, ice could
// slide over to the other player.
static void AddWalls(SceneObject& scene) {
    constexpr float height = 8; // above where the blocks come from
    AddWall(scene, {{-worldWidth, -1}, {worldWidth, floeTop}});
    AddWall(scene, {{-0.15f, 0}, {0.15f, height}}); // the penguin's place
    for (const int playerIndex : bothPlayers)
        AddWall(scene, Rect::FromCenter({SideOf(playerIndex) * (worldWidth / 2 + 0.5f), 0}, {1, 2 * height}));
}

// Makes the object behind each block the rule drops. IceBlock::OnCreated looks up the collider, so
// the box has to be on the object by then. The block starts out disabled, and its owner, pictures
// and hit points come from the rule.
static IceBlock& BuildBlock(SceneObject& object) {
    AddBody(object, 10).angularDrag = 8;
    AddBox(object, glm::vec2(blockWidth)).friction = 0.8f;

    IceBlock& block = object.Add<IceBlock>();
    block.iceImage = object.Add("Picture").Add<SpriteRenderer>();
    block.iceImage->size = glm::vec2(blockWidth);
    block.label = object.Add("HitPoints").Add<TextRenderer>();
    // One step above the things, so that the ice does not hide the number.
    block.label->order = DrawOrder::things + 1;
    // The text size is in pixels, but this label lives in the world, hence the division.
    block.label->style.size = Look::clockText / pixelsPerUnit;
    block.label->paint.color = Look::ink;
    block.hitEffect = AddSpray(object, {.figure = "ice-block-1", .count = 5, .direction = {20, 160}});
    return block;
}

// Sets a physical tool beside the tracked node of a hand and joins the two. The tool starts where
// the node is, and the pick keeps the node as its input.
static PlayerIcePick& AddPick(MinigameStage& stage, int playerIndex, CustomLabel::Key hand) {
    SceneObject& node = stage.Node(playerIndex, hand);
    SceneObject& object = AddObjectAt(stage.scene, "Pick", node.transform().position());
    MakeTool(object, {.playerIndex = playerIndex, .hand = hand, .mass = 2, .radius = 0.09f});

    const Sketch picture =
        Sketch().Figure("pick", {-14, -24}, 170).Disc({14, 14}, 26, PlayerColor(playerIndex), inkEdge);
    // Wraps the finished picture once more, so that pick and disc are mirrored together for the
    // left hand.
    const Sketch held = Sketch().Add(picture, {0, 0}, {.isFlipped = hand == CustomLabel::Key::LeftHand});
    AddStrikingHand(object, node, *stage.core, playerIndex);
    PlayerIcePick& pick = object.Add<PlayerIcePick>();
    pick.inputNode = node;
    pick.image = AddSketch(object, held, DrawOrder::tools).object();
    return pick;
}

static void Build(MinigameStage& stage) {
    AddScenery(stage.scene, Floe());
    AddWalls(stage.scene);
    NameControls(stage.scene, {Control::Alone});

    IceBreakerGameRule& rule = stage.AddRule<IceBreakerGameRule>();
    rule.config = MakeConfig();
    rule.blockTemplate = {"IceBlock", BuildBlock};
    // Both sides are fitted out whatever numberOfPlayers says, because the rule goes through the
    // noses and picks of both players.
    for (const int playerIndex : bothPlayers) {
        rule.noses[playerIndex] = stage.AddStandingNose(playerIndex);
        for (const CustomLabel::Key hand : bothHands)
            rule.playerIcePicks[playerIndex].colliders.push_back(AddPick(stage, playerIndex, hand));
    }
}

Minigame Describe() {
    return {.id = GameId::IceBreaker,
        .textKey = "party_ice_breaker",
        .figure = "ice",
        .color = Look::mat,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<IceBreakerDemoPlayer>};
}

} // namespace Bomblin::IceBreaker
