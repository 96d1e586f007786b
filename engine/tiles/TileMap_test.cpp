#include "engine/tiles/TileMap.h"

#include "engine/physics/CircleCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/testing/TestWorld.h"
#include "engine/tiles/TileMapCollider.h"

namespace {

class TileMapTest : public testing::Test {
protected:
    TileMapTest() { map.cellSize = {0.5f, 0.5f}; }

    TestWorld world;
    TileMap& map = ActiveScene().Add("Map").Add<TileMap>();
    const TileRef earth = std::make_shared<Tile>();
    const TileRef snow = std::make_shared<Tile>();
};

} // namespace

TEST_F(TileMapTest, FindsCellsOnBothSidesOfItsOriginAndSwapsTiles) {
    map.transform().SetPosition({1, 0, 0});
    EXPECT_EQ(map.CellAt({0.9f, -0.6f}), glm::ivec2(-1, -2));
    EXPECT_EQ(map.CenterOf({-1, -2}), glm::vec2(0.75f, -0.75f));

    const TileRef stone = std::make_shared<Tile>();
    map.Fill({0, 0}, {2, 1}, earth);
    map.SetTile({2, 0}, stone);
    map.SwapTile(earth, snow);
    EXPECT_EQ(map.TileAt({1, 0}), snow);
    EXPECT_EQ(map.TileAt({2, 0}), stone);
    EXPECT_EQ(map.TileAt({3, 0}), nullptr);
}

TEST_F(TileMapTest, MergesRowsIntoBoxes) {
    map.Fill({0, 0}, {4, 3}, earth);
    map.ClearTile({1, 2});
    const std::vector<Rect> boxes {{{0, 0}, {2, 1}}, {{0, 1}, {0.5f, 1.5f}}, {{1, 1}, {2, 1.5f}}};
    EXPECT_EQ(map.MergedBoxes(), boxes);
}

TEST_F(TileMapTest, CarriesABallUntilItsTileIsCleared) {
    map.object().Add<TileMapCollider>();
    map.Fill({-2, -1}, {4, 1}, earth);
    SceneObject& ball = ActiveScene().Add("Ball");
    ball.transform().SetPosition({0.25f, 0.3f, 0});
    ball.Add<CircleCollider>().SetRadius(0.1f);
    ball.Add<RigidBody>();
    world.Step(1);
    EXPECT_NEAR(ball.transform().position().y, 0.1f, 0.02f);
    map.ClearTile(map.CellAt({0.25f, -0.1f}));
    world.Step(1);
    EXPECT_LT(ball.transform().position().y, -1);
}
