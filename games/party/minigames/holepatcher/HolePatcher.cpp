/*
 * Puts together the scene in which two players patch the cracks of their portholes. The hull is
 * drawn from flat shapes that leave two rounded openings, with the water behind them. Build then
 * gives each player water, two hands and a spawner, and hands them to the rule, which shares one
 * config with both spawners. Sketches are measured in pixels with y downwards, objects in units
 * with y upwards, so signs differ between the two.
 */
#include "games/party/minigames/holepatcher/HolePatcher.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/Control.h"
#include "engine/core/Rect.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/minigames/holepatcher/GlassCrackQuadrantSpawnManager.h"
#include "games/party/minigames/holepatcher/GlassCrackTarget.h"
#include "games/party/minigames/holepatcher/HolePatcherDemoPlayer.h"
#include "games/party/minigames/holepatcher/HolePatcherGameConfig.h"
#include "games/party/minigames/holepatcher/HolePatcherGameRule.h"

#include <cmath>
#include <memory>

namespace Bomblin::DerivoduVevuv {

constexpr float halfScreen = 960;
// That is 880 by 918 pixels around (480, 581), with 40 pixels of hull on the left, on the right
// and below, and 122 above.
constexpr Rect glass {{40, 122}, {920, 1040}}; // of a porthole, in its half of the screen
constexpr float glassRadius = 190;

// Filled in while it can still be changed; the rule and the spawners get it as const.
static std::shared_ptr<const HolePatcherGameConfig> MakeConfig() {
    const auto config = std::make_shared<HolePatcherGameConfig>();
    config->quadrantSelectionCriteria = QuadrantSelectionCriteria::WeightedAllTimeContents;
    config->backgroundAudio = Sound("play-garden");
    return config;
}

// The arc around a corner of the glass, counted clockwise from the top right. It lies outside of the edge by
// as much as it is `grown`.
static Sketch::Points Corner(int index, float grown = 0) {
    constexpr int pieces = 8;
    // In the middle of a quarter turn neither coordinate is 0, so the signs give a clean diagonal,
    // such as right and up for index 0.
    const glm::vec2 outwards = glm::sign(OnCircle(1, (float(index) + 0.5f) / 4));
    // The center of the rounding, one radius in from both edges: (730, 312) for index 0. Its arc
    // runs from (730, 122) on the upper edge to (920, 312) on the right one, in nine points.
    const glm::vec2 center = glass.center() + outwards * (glass.size() / 2.f - glassRadius);
    Sketch::Points points;
    for (int i = 0; i <= pieces; ++i)
        points.push_back(center + OnCircle(glassRadius + grown, (float(index) + float(i) / pieces) / 4));
    return points;
}

// The four arcs follow each other clockwise, so the straight sides arise between the end of one
// and the start of the next. The first point comes again to close the line, which makes 37.
static Sketch::Points AllAround(float grown) {
    Sketch::Points line;
    for (int index = 0; index < 4; ++index)
        for (const glm::vec2 point : Corner(index, grown))
            line.push_back(point);
    line.push_back(line.front());
    return line;
}

// Flat pieces between two thin lines: one thick line around a porthole would cost a third of the frame where
// there is no graphics card.
static void AddRim(Sketch& hull, const Color& color) {
    constexpr float halfWidth = 17;
    // Both lines have the same number of points in the same order, so points of equal index face
    // each other and every step makes one four-cornered piece. The rim is 34 pixels wide, half of
    // it on either side of the glass edge.
    const Sketch::Points inner = AllAround(-halfWidth), outer = AllAround(halfWidth);
    for (std::size_t i = 1; i < inner.size(); ++i)
        hull.Polygon({inner[i - 1], outer[i - 1], outer[i], inner[i]}, color);
    for (const Sketch::Points& border : {inner, outer})
        hull.Line(border, Look::casing, Look::ink);
}

static Sketch Porthole(int playerIndex) {
    // Four boxes leave the rectangle of the glass free. Those at the sides reach one pixel beyond
    // the half, from -1 to 40 and from 920 to 961, so that the two portholes overlap in the middle
    // of the screen.
    Sketch hull = Sketch()
                      .Box({0, 0}, {halfScreen, glass.min.y}, 0, Look::pool)
                      .Box({0, glass.max.y}, {halfScreen, 40}, 0, Look::pool)
                      .Box({-1, 0}, {glass.min.x + 1, 1080}, 0, Look::pool)
                      .Box({glass.max.x, 0}, {glass.min.x + 1, 1080}, 0, Look::pool);
    for (int index = 0; index < 4; ++index) {
        const glm::vec2 outwards = glm::sign(OnCircle(1, (float(index) + 0.5f) / 4));
        constexpr float overlap = 2; // or a thin line would show between two pieces
        // Fills what lies between the square corner and the arc. For index 0 it starts at (922,
        // 120), two pixels outside of the glass.
        Sketch::Points corner {glass.center() + outwards * (glass.size() / 2.f + overlap)};
        for (const glm::vec2 point : Corner(index))
            corner.push_back(point);
        hull.Polygon(corner, Look::pool);
    }
    // Added last, to lie over the joints of the pieces below.
    AddRim(hull, PlayerColor(playerIndex));
    return hull;
}

// One rivet in the middle of each arc and five along the side that follows, ends included: 24 for
// a porthole. The remainder leads the last side back to the first corner.
static Sketch Rivets() {
    Sketch rivets;
    for (int index = 0; index < 4; ++index) {
        const Sketch::Points corner = Corner(index);
        const glm::vec2 nextCorner = Corner((index + 1) % 4).front();
        rivets.Disc(corner[corner.size() / 2], 7, Look::ink);
        for (const float way : {0.f, 0.25f, 0.5f, 0.75f, 1.f})
            rivets.Disc(glm::mix(corner.back(), nextCorner, way), 7, Look::ink);
    }
    return Sketch().Add(rivets, {0, 0}).Add(rivets, {halfScreen, 0});
}

// Its surface is 0.9 above the object.
static SceneObject& AddWater(SceneObject& scene, int playerIndex) {
    constexpr float surface = -0.9f * pixelsPerUnit;
    Sketch::Points wave;
    // A wave is 240 pixels long, so four of them fit the 960 of a half, and both ends are at the
    // middle height.
    for (float x = -halfScreen / 2; x <= halfScreen / 2; x += 20)
        wave.emplace_back(x, surface + 15 * std::sin(glm::radians(1.5f * x)));

    Sketch water = Sketch()
                       .Contour(wave, 560, PartyColors::water.WithAlpha(0.55f))
                       .Line(wave, 10, white, {Look::casing});
    // Placed from the surface down and part of the same sketch, so the animals move with the
    // water.
    water.Figure("tropical-fish", {-260, surface + 110}, 130, {.isFlipped = true})
        .Figure("crab", {240, surface + 150}, 110)
        .Figure("blowfish", {-200, surface + 380}, 150, {.isFlipped = true})
        .Figure("octopus", {260, surface + 520}, 150);
    SceneObject& object =
        AddObjectAt(scene, "Water", {SideOf(playerIndex) * worldWidth / 4, HolePatcherGameRule::lowestWater});
    AddSketch(object, water, DrawOrder::scenery);
    return object;
}

static SceneObject& AddHand(SceneObject& scene, int playerIndex) {
    SceneObject& hand = scene.Add("Hand");
    hand.SetActive(false);
    // GlassCrackTarget looks for this label before it counts a hand, so each hand patches only the
    // cracks of its own player.
    hand.Add<CustomLabel>().labels = {PlayerKey(playerIndex)};
    AddBody(hand, 1).type = BodyType::Kinematic;
    AddCircle(hand, 0.1f).isTrigger = true;
    AddSketch(
        hand, Sketch().Ring({0, 0}, 40, 10, PlayerColor(playerIndex), {Look::casing}), DrawOrder::tools);
    return hand;
}

static void Build(MinigameStage& stage) {
    NameControls(stage.scene, {Control::HoldHand, Control::BothHands, Control::Alone});
    // In the foreground, because the water is as wide as the whole half and the hull has to cover
    // what sticks out beyond the glass.
    AddScenery(stage.scene, Sketch().Add(Porthole(0), {0, 0}).Add(Porthole(1), {halfScreen, 0}),
        DrawOrder::foreground);

    HolePatcherGameRule& rule = stage.AddRule<HolePatcherGameRule>();
    rule.config = MakeConfig();
    // The rivets are kept apart from the hull so that they can be switched on and off; they start
    // hidden.
    rule.setupOverlay = AddScenery(stage.scene, Rivets(), DrawOrder::foreground).object();
    rule.setupOverlay->SetActive(false);
    for (const int playerIndex : bothPlayers) {
        rule.playerWaterLevels[playerIndex] = AddWater(stage.scene, playerIndex);
        rule.handColliders[playerIndex] = {
            AddHand(stage.scene, playerIndex), AddHand(stage.scene, playerIndex)};
        for (const CustomLabel::Key hand : bothHands) // only those two patch
            stage.Node(playerIndex, hand).Find<Collider>()->SetEnabled(false);

        SceneObject& area = AddObjectAt(stage.scene, "Cracks", {SideOf(playerIndex) * 0.875f, 1});
        GlassCrackQuadrantSpawnManager& spawner = area.Add<GlassCrackQuadrantSpawnManager>();
        spawner.config = rule.config;
        spawner.playerIndex = playerIndex;
        spawner.nose = stage.AddStandingNose(playerIndex);
        // Only the centers of the cracks are held within this box. As a trigger it does not push
        // the hands away.
        spawner.colliderBounds = AddBox(area, {1.25f, 0.9f}); // below the scores
        spawner.colliderBounds->isTrigger = true;
        spawner.crackTemplate = GlassCrackTarget::StandardTemplate();
        rule.playerSpawnManagers[playerIndex] = spawner;
    }
}

// Names the functions only; no scene exists until Build is called with a stage.
Minigame Describe() {
    return {.id = GameId::HolePatcher,
        .textKey = "party_hole_patcher",
        .figure = "droplet",
        .color = Look::pool,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<HolePatcherDemoPlayer>};
}

} // namespace Bomblin::DerivoduVevuv
