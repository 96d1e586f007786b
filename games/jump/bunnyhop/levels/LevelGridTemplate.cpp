/*
 * Builds the scene of a level from rows of signs, one sign for each column. LevelGridTemplate
 * keeps the rows, and on instantiation BuildGrid makes the tile maps and containers, then the
 * bounds, and then goes through the rows from the ground up. AddRowOf puts the platform of each
 * sign in place and AddItemOf the item that stands on it. The containers must exist before any row
 * is added, since the helpers dereference them unchecked.
 */
#include "games/jump/bunnyhop/levels/LevelGridTemplate.h"
#include "gameframework/kit/ObjectAt.h"

#include "engine/motion/Easing.h"
#include "engine/motion/EffectSequence.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Collider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/tiles/TileMap.h"
#include "engine/tiles/TileMapCollider.h"
#include "games/jump/AddMotion.h"
#include "games/jump/bunnyhop/art/Effects.h"
#include "games/jump/bunnyhop/art/PlatformArt.h"
#include "games/jump/bunnyhop/art/Sticker.h"
#include "games/jump/bunnyhop/character/Pickups.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"
#include "games/jump/bunnyhop/platforms/FragilePlatform.h"
#include "games/jump/bunnyhop/platforms/MovingPlatform.h"
#include "games/jump/bunnyhop/platforms/ZUPathMovement.h"
#include "games/jump/platformer/CharacterController.h"

#include <cmath>

namespace BunnyHop {

using Platformer::OneWayLayer;
using Platformer::SolidLayer;

namespace {

constexpr float ledgeThickness = 0.1f;
constexpr float blockThickness = 0.2f;
constexpr int groundColumnsAside = 9; // beyond the level's own: enough for the widest screen
constexpr float itemHeight = 0.15f;   // of its middle
constexpr float hopClearance = 0.18f; // above the row that a throw is meant to reach
constexpr int liftRows = 3;

// The height moves the box within the object, so the object itself can stay at the foot of an item
// or the top of a platform.
Collider& AddTrigger(SceneObject& object, glm::vec2 size, float height = 0) {
    return object.Add<BoxCollider>([&](BoxCollider& trigger) {
        trigger.isTrigger = true;
        trigger.SetSize(size);
        trigger.SetOffset({0, height});
    });
}

// The upper left corner of cell (0, 0) is at `corner`.
TileMap& AddTileMap(SceneObject& parent, const char* name, glm::vec2 corner, float thickness, Layers layer) {
    // Lowered by one cell, because cells extend upward from the object while levels are measured
    // by the tops of platforms.
    SceneObject& object = AddObjectAt(parent, name, corner - glm::vec2(0, thickness));
    object.layer = layer;
    TileMap& map = object.Add<TileMap>();
    map.order = platformOrder;
    map.cellSize = {columnWidth, thickness};
    object.Add<TileMapCollider>();
    return map;
}

void SetTile(TileMap& map, int column, int row, const TileRef& tile) {
    // Turns a row of the level into a row of cells: 0.4 / 0.1 = 4 for ledges and 0.4 / 0.2 = 2 for
    // blocks. Row 1 of the ledges is cell row 4, whose top is at 0.05 + 5 * 0.1 = 0.55, just as
    // RowTop(1) says. Rounding guards against a quotient slightly below the whole number; the row
    // height must stay a multiple of each thickness.
    map.SetTile({column, row * int(std::lround(rowHeight / map.cellSize.y))}, tile);
}

// ---- Items -------------------------------------------------------------------------------------------

SceneObject& AddFigure(SceneObject& item, const std::string& figure, float size, glm::vec2 offset = {0, 0}) {
    // The figure is a child of its own, so it can be shifted or scaled while the trigger on the
    // item keeps its size.
    SceneObject& model = AddObjectAt(item, "Model", offset);
    AddSticker(model, figure, size).order = itemOrder;
    return model;
}

template <class Item>
Item& AddItem(SceneObject& items, const std::string& figure, float size, glm::vec2 foot, const char* sound) {
    // Callers pass the point on the platform, and the item floats with its middle 0.15 above it.
    SceneObject& object = AddObjectAt(items, figure.c_str(), foot + glm::vec2(0, itemHeight));
    AddTrigger(object, glm::vec2(0.16f));
    Item& item = object.Add<Item>();
    item.model = AddFigure(object, figure, size);
    item.pickFeedbacks = AddFeedbacks(object, sound);
    AddSparks(*item.pickFeedbacks);
    return item;
}

template <class Item>
Item& AddPowerUp(SceneObject& items, const char* figure, glm::vec2 foot, const char* sound) {
    Item& item = AddItem<Item>(items, figure, 0.23f, foot, sound);
    item.model->template Add<ShapeRenderer>([](ShapeRenderer& bubble) {
        // One step below the figure, or the bubble would cover it.
        bubble.order = itemOrder - 1;
        bubble.size = glm::vec2(0.27f);
        bubble.look = {.kind = ShapeKind::Ellipse, .color = white.WithAlpha(0.5f)};
    });
    // Swells and shrinks the model for ever, and the bubble with it, as both are on the same
    // object.
    Animate(LocalScaleOf(*item.model), glm::vec3(1.1f),
        {.easing = Easing::InOutSine, .loops = TweenOptions::endless, .loop = Loop::BackAndForth});
    return item;
}

void AddMushroom(SceneObject& items, glm::vec2 foot) {
    SceneObject& object = AddObjectAt(items, "mushroom", foot);
    AddTrigger(object, {0.14f, 0.06f}, 0.13f); // out of reach from two rows below
    // The stem has its origin at the foot and the figure sits 0.1 above it, so the squeeze on
    // launch flattens the mushroom toward the ground and not toward its middle.
    SceneObject& stem = object.Add("Stem");
    AddFigure(stem, "mushroom", 0.22f, {0, 0.1f});

    BHMushroomV2& mushroom = object.Add<BHMushroomV2>();
    // Three rows and the clearance: 3 * 0.4 + 0.18 = 1.38, enough to come down on a ledge three
    // rows up.
    mushroom.launchHeight = 3 * rowHeight + hopClearance;
    mushroom.launchFeedbacks = AddFeedbacks(object, "boing");
    AddMotion(*mushroom.launchFeedbacks, LocalScaleOf(stem), {1.4f, 0.5f, 1}, glm::vec3(1), 0.6f,
        Easing::OutElastic);
}

BHFlag& AddFlag(SceneObject& items, glm::vec2 foot) {
    SceneObject& object = AddObjectAt(items, "flag", foot);
    // Reaches from 0.15 to 0.35 above the foot and is centered on the column, while the figure is
    // set a little to the right.
    AddTrigger(object, {0.24f, 0.2f}, 0.25f);
    AddFigure(object, "goal-flag", 0.4f, {0.1f, 0.19f});

    BHFlag& flag = object.Add<BHFlag>();
    flag.pickFeedbacks = AddFeedbacks(object, "winner");
    AddConfetti(*flag.pickFeedbacks);
    return flag;
}

// ---- Platforms ---------------------------------------------------------------------------------------

Collider& AddStandingTrigger(SceneObject& platform, float width) {
    // Lies from 0 to 0.04 above the top and ends 0.05 short of each side, so that brushing the
    // edge of a platform doesn't count as standing on it. It is a separate child because the
    // platform has a collider of its own.
    return AddTrigger(platform.Add("Trigger"), {width - 0.1f, 0.04f}, 0.02f);
}

void AddFragilePlatform(SceneObject& container, glm::vec2 top) {
    SceneObject& object = AddObjectAt(container, "FragilePlatform", top);
    object.layer = OneWayLayer();
    FragilePlatform& platform = object.Add<FragilePlatform>();
    platform.edgeCollider = object.Add<EdgeCollider>();
    // Only the top line is a collider, one column wide, so neighbors join without a gap.
    platform.edgeCollider->SetPoints({{-columnWidth / 2, 0}, {columnWidth / 2, 0}});
    platform.collider2D = platform.edgeCollider;
    platform.trigger = AddStandingTrigger(object, columnWidth);
    // Tiles start out in the basic theme, like those of the whole grid.
    platform.ruleTile = ThemeOf(ThemeId::Basic)->fragilePlatformRuleTile;
    platform.spriteContainer = object.Add("Planks");
    PlankRenderer& planks = platform.spriteContainer->Add<PlankRenderer>();
    planks.order = platformOrder;

    const Property<float> strain = PropertyOf(planks, &PlankRenderer::strain);
    const Property<float> fall = PropertyOf(planks, &PlankRenderer::fall);
    platform.standingFeedbacks = AddFeedbacks(object, "ice-crack", 0.6f);
    // The standing time is in milliseconds and the motion takes seconds. The strain thus reaches 1
    // just as the time to stand is over.
    AddMotion(*platform.standingFeedbacks, strain, 0.2f, 1.0f, float(platform.standableTime) / 1000);
    platform.breakingFeedbacks = AddFeedbacks(object, "ice-break", 0.5f);
    AddMotion(*platform.breakingFeedbacks, fall, 0.0f, 1.0f, 0.45f);
    platform.respawnFeedbacks = AddFeedbacks(object);
    // Both values must return to 0 here, or the planks would come back still bent and fallen. The
    // fall is undone first, in 0.2 seconds against 0.3.
    AddMotion(*platform.respawnFeedbacks, strain, 1.0f, 0.0f, 0.3f);
    AddMotion(*platform.respawnFeedbacks, fall, 1.0f, 0.0f, 0.2f);
}

// Two chevrons that point along the way.
void AddArrows(SceneObject& platform, bool isLift) {
    for (const float side : {-1.0f, 1.0f})
        AddObjectAt(platform, "Arrow", {side * 0.09f, -0.052f}).Add<LineRenderer>([&](LineRenderer& arrow) {
            constexpr float half = 0.024f;
            arrow.order = platformOrder + 1;
            // The tip points to the right at angle 0, so the angle below alone decides the
            // direction.
            arrow.points = {{-half / 2, half, 0}, {half / 2, 0, 0}, {-half / 2, -half, 0}};
            arrow.SetWidth(0.017f);
            // On a lift both chevrons point up. Otherwise the left one gets 90 + 90 = 180 degrees
            // and the right one 90 - 90 = 0, so they point outward.
            arrow.transform().SetLocalAngle(isLift ? 90 : 90 - 90 * side);
        });
}

void AddMovingPlatform(JumpLevelGrid& grid, int firstColumn, int width, int row, bool isLift) {
    // The middle of the run, which may fall between two columns: a width of 3 from column 2 gives
    // column 3 and x = 0, a width of 2 gives column 2.5.
    const float middle = ColumnMiddle(float(firstColumn) + float(width - 1) / 2);
    SceneObject& object =
        AddObjectAt(*grid.movingPlatformContainer, isLift ? "Lift" : "MovingPlatform", {middle, RowTop(row)});
    // The object stands at the middle of the platform, so the bar begins half its width to the
    // left.
    AddTileMap(object, "Bar", {-float(width) * columnWidth / 2, 0}, ledgeThickness, OneWayLayer())
        .Fill({0, 0}, {width, 1}, grid.defaultMoivngPlatformTile);
    AddArrows(object, isLift);

    MovingPlatform& platform = object.Add<MovingPlatform>();
    platform.trigger = AddStandingTrigger(object, float(width) * columnWidth);
    ZUPathMovement& path = object.Add<ZUPathMovement>();
    platform.pathMovement = path;
    if (isLift) {
        // A lift rests until it is touched; the other kind keeps the default activation.
        platform.activation = MovingPlatformActivation::OnTouch;
        platform.movementFeedbacks = AddFeedbacks(object, "whoosh-short");
        // Up and down again; then it waits for whoever comes next.
        path.points = {{{0, 0}, 0.2f}, {{0, liftRows * rowHeight}, 2.5f}, {{0, 0}, 0.2f}};
        path.cycleOption = Platformer::PathMovement::CycleOption::StopAtBounds;
        path.speed = 0.5f;
    } else {
        // The points are offsets from where the platform was placed. One right of the center first
        // goes two columns to the left, and one at or left of it goes to the right, so platforms
        // near a wall move away from it.
        path.points = {{{0, 0}}, {{(middle > 0 ? -2 : 2) * columnWidth, 0}}};
        path.speed = 0.35f;
    }
}

void AddBlock(JumpLevelGrid& grid, int column, int row) {
    SetTile(*grid.blockPlatformTilemap, column, row, grid.defaultBlockPlatformTile);
    // A thin trigger centered on the underside of the block. Half of its 0.04 sticks out below,
    // where a head meets it before the solid tile.
    SceneObject& below =
        AddObjectAt(grid.object(), "PushAway", {ColumnMiddle(float(column)), RowTop(row) - blockThickness});
    AddTrigger(below, {columnWidth, 0.04f});
    below.Add<BHPushAwayOnTouch>();
}

// A solid floor, and walls that nobody sees.
void AddBounds(JumpLevelGrid& grid, int rowCount) {
    // Paints row 0 from column -9 on, 7 + 2 * 9 = 25 columns wide, so the ground goes on beyond
    // the walls.
    grid.staticPlatformTilemap->Fill(
        {-groundColumnsAside, 0}, {columnCount + 2 * groundColumnsAside, 1}, grid.defaultStaticPlatformTile);

    // Column 7 is the first one outside, so the wall is at (7 - 3) * 0.32 = 1.28, half a column
    // beyond the level's edge at 1.12.
    const float wall = ColumnMiddle(columnCount);
    // Twice the height of the level, as the hero can rise well above the top row. With 10 rows the
    // walls end at 0.15 + 20 * 0.4 = 8.15.
    const float top = RowTop(2 * rowCount);
    SceneObject& bounds = grid.object().Add("Bounds");
    bounds.layer = SolidLayer();
    // One open line: down the left wall, along the floor and up the right wall. The painted ground
    // is only one-way, so this line is what makes the floor solid.
    bounds.Add<EdgeCollider>().SetPoints(
        {{-wall, top}, {-wall, groundHeight}, {wall, groundHeight}, {wall, top}});
}

// ---- The grid ----------------------------------------------------------------------------------------

void AddItemOf(char sign, JumpLevelGrid& grid, glm::vec2 foot) {
    // The three cherry signs differ only in what AddRowOf puts below: a ledge for `c`, planks for
    // `y` and nothing for `o`. Signs without an item fall through all the cases.
    SceneObject& items = *grid.pickableItemsContainer;
    if (sign == 'c' || sign == 'y' || sign == 'o') {
        AddItem<BHCherryV2>(items, "cherries", 0.18f, foot, "coin");
    } else if (sign == 'm') {
        AddMushroom(items, foot);
    } else if (sign == 'F') {
        // The grid has a single goal, so with several flags the one added last is kept.
        grid.jumpGoal = AddFlag(items, foot);
    } else if (sign == 'j') {
        AddPowerUp<BHJetpack>(items, "jetpack", foot, "rocket").jetpackTime = 3;
    } else if (sign == 'g') {
        BHGoldenCarrot& carrot = AddPowerUp<BHGoldenCarrot>(items, "golden-carrot", foot, "hit-bonus");
        // Two rows and the clearance: 2 * 0.4 + 0.18 = 0.98, so an enhanced jump reaches a ledge
        // two rows up.
        carrot.targetJumpHeight = 2 * rowHeight + hopClearance;
        carrot.enhancementTime = 6;
    }
}

void AddRowOf(std::string_view signs, int row, JumpLevelGrid& grid) {
    for (std::size_t i = 0; i < signs.size(); ++i) {
        const char sign = signs[i];
        const int column = int(i);
        const glm::vec2 top(ColumnMiddle(float(column)), RowTop(row));
        // Equal neighbors form one moving platform, made at the first sign and skipped at the
        // rest. In `.---.` the run starts at 1 and the next other sign is at 4, which gives a
        // width of 3. A run up to the end finds no other sign, so the search is capped at the
        // length of the row.
        const bool startsARun = i == 0 || signs[i - 1] != sign;
        // These signs all stand for a ledge; all but `=` also carry an item, which is added below.
        if (std::string_view("=cFmgj").find(sign) != std::string_view::npos)
            SetTile(*grid.staticPlatformTilemap, column, row, grid.defaultStaticPlatformTile);
        else if (sign == 'x' || sign == 'y')
            AddFragilePlatform(*grid.fragilePlatformContainer, top);
        else if (sign == '#')
            AddBlock(grid, column, row);
        else if ((sign == '-' || sign == '^') && startsARun)
            AddMovingPlatform(grid, column, int(std::min(signs.find_first_not_of(sign, i), signs.size()) - i),
                row, sign == '^');
        AddItemOf(sign, grid, top);
    }
}

JumpLevelGrid& BuildGrid(SceneObject& object, const std::vector<std::string>& rows) {
    // Built in the basic theme, whose tiles are also stored as the defaults: UpdateWithTheme needs
    // exactly these pointers to find what to exchange.
    const BunnyHopTheme& theme = *ThemeOf(ThemeId::Basic);
    // Half a column left of the first middle is the left edge of column 0, at -3.5 * 0.32 = -1.12.
    const glm::vec2 corner(ColumnMiddle(-0.5f), groundHeight);
    JumpLevelGrid& grid = object.Add<JumpLevelGrid>();
    grid.defaultStaticPlatformTile = theme.staticPlatformRuleTile;
    grid.defaultMoivngPlatformTile = theme.movingPlatformRuleTile;
    grid.defaultBlockPlatformTile = theme.blockPlatformRuleTile;
    grid.backgroundContainer = object.Add("Backgrounds");
    grid.staticPlatformTilemap = AddTileMap(object, "Ledges", corner, ledgeThickness, OneWayLayer());
    grid.blockPlatformTilemap = AddTileMap(object, "Blocks", corner, blockThickness, SolidLayer());
    grid.fragilePlatformContainer = object.Add("FragilePlatforms");
    grid.movingPlatformContainer = object.Add("MovingPlatforms");
    grid.pickableItemsContainer = object.Add("Items");

    const int rowCount = int(rows.size());
    AddBounds(grid, rowCount);
    // The text has the top row first, while rows count from the ground, which is row 0. With 10
    // rows, row 1 reads rows[9] and row 10 reads rows[0].
    for (int row = 1; row <= rowCount; ++row)
        AddRowOf(rows[std::size_t(rowCount - row)], row, grid);
    return grid;
}

} // namespace

// The template owns the rows and BuildGrid only reads them, so it can be instantiated again for a
// fresh copy of the level.
Template<JumpLevelGrid> LevelGridTemplate(std::vector<std::string> rows) {
    return {"Level",
        [rows = std::move(rows)](SceneObject& object) -> JumpLevelGrid& { return BuildGrid(object, rows); }};
}

} // namespace BunnyHop
