/*
 * Puts the whole minigame together from code: its pictures and values, the ground, and for each
 * player a cave, a digger and a jump detector. Describe hands Build over as a callback. Build sets
 * the rule's config first, since cave, digger and blocks all take theirs from it, and it makes
 * each cave before the digger that stands in it. The blocks of the shaft get a slightly altered
 * copy of that config, and the rule is then left holding the diggers and detectors.
 */
#include "games/party/minigames/dirtydigger/DirtyDigger.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/Control.h"
#include "engine/core/Names.h"
#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/Drawing.h"
#include "engine/render/Picture.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/tiles/TileMap.h"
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
#include "games/party/minigames/dirtydigger/BreakableBlock.h"
#include "games/party/minigames/dirtydigger/CaveMap.h"
#include "games/party/minigames/dirtydigger/DiggerAvatarBehaviour.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerDemoPlayer.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameConfig.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameRule.h"
#include "games/party/minigames/dirtydigger/InteractableBlock.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/Pose.h"
#include "pose/motion/DirectionalMotionDetector.h"

#include <fmt/format.h>

#include <array>
#include <memory>

namespace Bomblin::DirtyDigger {

using Config = std::shared_ptr<const DirtyDiggerGameConfig>;

constexpr float blockSize = CaveMap::blockSize;
constexpr float grassLevel = 1.04f;
constexpr int columnCount = 6;
constexpr int openRows = 2; // of the shaft, in which the digger stands at first
constexpr int diggableRows = 26;
constexpr int bedrockRows = 2;

// The count may be 0, which gives an empty sketch, but not more than the two lines listed here, as
// the index is not checked.
static Sketch Cracks(int count) {
    const std::array<Sketch::Points, 2> lines {
        {{{-10, -70}, {6, -30}, {-20, -4}, {-60, 6}}, {{70, -20}, {30, 10}, {36, 44}, {4, 70}}}};
    Sketch cracks;
    for (int i = 0; i < count; ++i)
        cracks.Line(lines[i], 8, white, {4});
    return cracks;
}

static Config MakeConfig() {
    const auto config = std::make_shared<DirtyDiggerGameConfig>();
    for (const int stage : {1, 2, 3})
        config->stages.push_back(Picture(fmt::format("icons/dirt-block-{}", stage)));
    const auto treasure = [](const char* figure) { return Sketch().Figure(figure, {0, 0}, 112); };
    const Color pebble = Look::ink.WithAlpha(0.2f);
    // The order matters: index 0 is what InteractableBlock treats as plain earth, which cannot be
    // hit. The numbers after each sketch are points and weight. The weights add up to 21, so plain
    // earth has a share of 10/21 and the gem 1/21.
    config->interactableBlocks = {{Sketch().Disc({-30, 20}, 12, pebble).Disc({34, -26}, 8, pebble), 0, 10},
        {treasure("worm"), 1, 3}, {treasure("bone"), 2, 3}, {treasure("coin"), 5, 3},
        {treasure("old-key"), 10, 1}, {treasure("gem-stone"), 20, 1}};
    // The first sketch is the undamaged state. Two punches move on to the second and third, and
    // the next one finds no sketch left and breaks the block.
    config->interactableBlockStages = {Cracks(0), Cracks(1), Cracks(2)};
    config->brokenTintSprite.Disc({0, 0}, 56, Look::ink.WithAlpha(0.5f));
    config->backgroundAudio = Sound("play-garden");
    return config;
}

static TileRef EarthTile(const Color& color) {
    const auto tile = std::make_shared<Tile>();
    // The colour is captured by value because the function outlives this call. The negative growth
    // shrinks the shape, which leaves a narrow seam between neighbouring tiles.
    tile->draw = [color](Drawing& drawing, const glm::mat4& transform, const Rect& area, TileNeighbours) {
        drawing.DrawShape(transform, area.Grown(-2.5f / pixelsPerUnit), {.color = color});
    };
    return tile;
}

static void AddBreakableBlock(SceneObject& object, const Config& config) {
    AddBox(object, glm::vec2(blockSize));
    BreakableBlock& block = object.Add<BreakableBlock>();
    block.config = config;
    block.spriteRenderer = object.Add("Picture").Add<SpriteRenderer>();
    block.spriteRenderer->size = glm::vec2(blockSize);
    block.spriteRenderer->picture = config->stages.front();
}

// The box goes in before the component, whose OnCreated looks for a collider on the object. As a
// trigger it notices hands without stopping them. Both sketches start empty and are filled through
// the block's setters.
static void AddInteractableBlock(SceneObject& object, const Config& config) {
    AddBox(object, glm::vec2(0.8f * blockSize)).isTrigger = true;
    InteractableBlock& block = object.Add<InteractableBlock>();
    block.config = config;
    block.spriteRenderer = AddSketch(object, {});
    block.stageRenderer = AddSketch(object, {});
}

// Two jumps at the shortest distance may land a step or two closer together.
static Config ForBlocks(const Config& config) {
    // A copy, because the diggers go on using the original with its 0.84 seconds, while the blocks
    // of the shaft get 0.79.
    const auto tolerant = std::make_shared<DirtyDiggerGameConfig>(*config);
    tolerant->jumpCooldown -= 0.05f;
    return tolerant;
}

// Its origin is the top of its left edge, and its rows are those of the tile map from -1 down.
static CaveMap& AddCave(SceneObject& scene, int playerIndex, const Config& config) {
    // Six columns of 0.3 are 1.8 wide, so the left edge for player 0 is -0.89 - 0.9 = -1.79.
    const float left = CaveMap::RowCenterX(playerIndex) - blockSize * columnCount / 2;
    SceneObject& object = AddObjectAt(scene, "Cave", {left, grassLevel});
    CaveMap& cave = object.Add<CaveMap>();
    cave.config = config;
    cave.playerIndex = playerIndex;
    cave.tilemap = object.Add<TileMap>();
    cave.tilemap->order = DrawOrder::scenery;
    cave.tilemap->cellSize = glm::vec2(blockSize);

    const Config blockConfig = ForBlocks(config);
    const std::array earth {EarthTile(Color::Hex(0x7B5039)), EarthTile(Color::Hex(0x6B4331))};
    // Makes 2 + 26 + 2 = 30 rows from the top down, the order that CaveMap expects in its list.
    // Tiles and blocks are laid in the same pass so that picture and collider agree.
    for (int row = 0; row < openRows + diggableRows + bedrockRows; ++row) {
        cave.rows.push_back(object.Add("Row"));
        for (int column = 0; column < columnCount; ++column) {
            const bool isShaft = column == 2 || column == 3;
            if (isShaft && row < openRows)
                continue;
            // Both use the cave's origin. Row 2, column 2 gets the cell (2, -3), which spans -0.9
            // to -0.6 in height, and a block with its middle at (0.75, -0.75).
            cave.tilemap->SetTile({column, -1 - row}, earth[row % 2]);
            SceneObject& block =
                AddObjectAt(*cave.rows.back(), "Block", blockSize * glm::vec2(column + 0.5, -0.5 - row));
            // Below the last diggable row the shaft gets plain boxes with no component to break
            // them, so the digging ends there.
            if (!isShaft)
                AddInteractableBlock(block, config);
            else if (row < openRows + diggableRows)
                AddBreakableBlock(block, blockConfig);
            else
                AddBox(block, glm::vec2(blockSize));
        }
    }
    return cave;
}

static DiggerAvatarBehaviour& AddDigger(SceneObject& scene, CaveMap& cave) {
    constexpr glm::vec2 size(0.37f, 0.39f);
    // The floor of the open shaft is at 1.04 - 0.6 = 0.44. Half the digger's height and a gap of
    // 0.01 put its middle at 0.645, so it begins with a tiny fall. Centred in the shaft and 0.37
    // wide, it stands across both columns.
    const float y = grassLevel - openRows * blockSize + size.y / 2 + 0.01f;
    SceneObject& object = AddObjectAt(scene, "Digger", {CaveMap::RowCenterX(cave.playerIndex), y});
    object.tag = NameOf(PlayerKey(cave.playerIndex));
    AddBody(object, 1).canTurn = false;
    AddBox(object, size);

    DiggerAvatarBehaviour& digger = object.Add<DiggerAvatarBehaviour>();
    digger.config = cave.config;
    digger.caveMap = cave;
    const char* figure = cave.playerIndex == 0 ? "digger-one" : "digger-two";
    digger.picture =
        AddSketch(object, Sketch().Figure(figure, {0, 0}, 200, {.isEdged = false}), DrawOrder::foreground)
            .object();
    digger.animator =
        AddReaction(*digger.picture, "jump", SpringBackFrom(glm::vec3(0.85f), Look::targetInSeconds));
    return digger;
}

// The hips rise quickly only in a jump, not when one bends for a treasure.
static DirectionalMotionDetector& AddJumpDetector(MinigameStage& stage, int playerIndex) {
    return stage.scene.Add("JumpDetector")
        .Add<DirectionalMotionDetector>([&](DirectionalMotionDetector& detector) {
            detector.cvDetectionManager = stage.core->detectionManager;
            detector.playerIndex = playerIndex;
            detector.nodeIndex = Pose::kRightHipNodeIndex;
            // Height grows downwards in the detector's space, so this is a movement up.
            detector.direction = {0, -1};
            detector.validTimeWindow = 0.22;
            detector.moveLengthThresholdInInches = 5;
        });
}

static void AddGround(SceneObject& scene) {
    constexpr float top = SceneryY(grassLevel);
    AddScenery(scene, Sketch().Box({0, top}, {1920, 1080 - top}, 0, Look::ink), DrawOrder::backdrop);
    // The gaps between the three strips, from 320 to 640 and from 1280 to 1600, leave the mouths
    // of the shafts open.
    AddScenery(scene,
        Sketch()
            .Box({-20, top - 20}, {340, 36}, 18, Look::grass, inkEdge)
            .Box({640, top - 20}, {640, 36}, 18, Look::grass, inkEdge)
            .Box({1600, top - 20}, {340, 36}, 18, Look::grass, inkEdge),
        DrawOrder::foreground);
}

static void Build(MinigameStage& stage) {
    AddGround(stage.scene);
    NameControls(stage.scene, {Control::Jump, Control::Alone});

    DirtyDiggerGameRule& rule = stage.AddRule<DirtyDiggerGameRule>();
    rule.config = MakeConfig();
    for (const int playerIndex : bothPlayers) {
        rule.playerAvatars[playerIndex] =
            AddDigger(stage.scene, AddCave(stage.scene, playerIndex, rule.config));
        rule.jumpDetectors[playerIndex] = AddJumpDetector(stage, playerIndex);
        for (const CustomLabel::Key hand : bothHands) // which the earth would hide
            AddSketch(stage.Node(playerIndex, hand),
                Sketch().Ring({0, 0}, 32, 10, PlayerColor(playerIndex), {Look::casing}), DrawOrder::tools);
    }
}

Minigame Describe() {
    return {.id = GameId::DirtyDigger,
        .textKey = "party_dirty_digger",
        .figure = "pick",
        .color = Look::grass,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<DirtyDiggerDemoPlayer>};
}

} // namespace Bomblin::DirtyDigger
