/*
 * Checks toys by what a camera sees of them, by where their joints end up, and by how their text
 * is read. The fixture supplies a scene with a camera and a small target, and ColorAt draws anew
 * for every sample, so a change to a toy shows in the next one. Time passes only where a test
 * steps the world.
 */
#include "gameframework/toys/Toy.h"

#include "engine/core/Assets.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderList.h"
#include "engine/testing/TestWorld.h"

#include <fstream>
#include <sstream>

namespace {

// Shows x from -1 to 1 and y from 0 to 2, 100 pixels to the unit.
class ToyTest : public testing::Test {
protected:
    ToyTest() {
        camera.leastAspect = 1;
        camera.transform().SetPosition({0, 1, -10});
    }

    // Rows count from the top, so y is turned over: the point (0, 0.61) is read at column 100,
    // near row 139.
    glm::ivec3 ColorAt(glm::vec2 point) {
        camera.DrawInto(target);
        return target.Read().Pixel(int((point.x + 1) * 100), int((2 - point.y) * 100));
    }

    TestWorld world;
    Camera& camera = ActiveScene().Add("Camera").Add<Camera>();
    RenderTarget target {{200, 200}};
};

} // namespace

TEST_F(ToyTest, ShowsItsFaceOnlyFromTheFront) {
    const glm::vec2 beak(0, 0.61f);
    Toy& duck = AddToy(ActiveScene(), {.model = "duck"});
    EXPECT_EQ(ColorAt(beak), glm::ivec3(0xFF, 0x8A, 0x1A));
    duck.transform().SetLocalAngle(0);
    EXPECT_EQ(ColorAt(beak), glm::ivec3(0xFF, 0xDD, 0x3C));
    duck.isLocked = true;
    EXPECT_EQ(ColorAt(beak), glm::ivec3(0x6C, 0x63, 0x94));
    // With the head hidden nothing else is drawn at this point, and the background is black.
    duck.joint("head").SetActive(false);
    EXPECT_EQ(ColorAt(beak), glm::ivec3(0));

    duck.transform().SetPosition({5, 0, 0});
    // Called for its drawing, not its colour: x = 5 is far outside the view, so the toy must add
    // no draw call.
    ColorAt(beak);
    EXPECT_EQ(RenderList::Current().callCount(), 0);
}

TEST_F(ToyTest, PosesMoveJointsAndAreTweened) {
    Toy& boxer = AddToy(ActiveScene(), {.model = "boxer", .turn = 0});
    const ToyPose punch {.degrees = {{"armRight", {-90, 0, 0}}, {"tail", {5, 5, 5}}}, .lift = 0.5f};
    Animate(PoseOf(boxer), punch.Mirrored(), {.seconds = 1, .easing = Easing::Linear});
    world.Step(0.5f);
    // Mirroring moved the punch to the left arm and kept the sign of x; half of -90 is -45.
    EXPECT_FLOAT_EQ(boxer.pose().degrees.at("armLeft").x, -45);
    world.Step(0.5f);
    const glm::vec3 elbow = boxer.joint("forearmLeft").transform().position();
    EXPECT_LT(glm::distance(elbow, {-0.22f, 1.84f, 0.28f}), 0.001f);
}

TEST(ToyModels, AllHaveTheirPaintsAndABadLineIsNamed) {
    std::ifstream file(AssetFile("toys.txt"));
    const std::map<std::string, ToyModel> toys = ReadToyModels(file);
    ASSERT_TRUE(toys.contains("pole"));
    // These may use paints that they do not define themselves; any other toy must have a colour
    // for each of its lumps.
    const std::set<std::string> unfinished {"trunk", "animal", "person", "swordsman"};
    for (const auto& [name, toy] : toys)
        for (const ToyModel::Lump& lump : toy.lumps)
            EXPECT_TRUE(toy.paints.contains(lump.paint) || unfinished.contains(name)) << name << lump.paint;

    for (const char* text :
        {"toy a\ntail fur - 0 0 0 1", "toy a\n- fur - 0 0 0", "toy a b", "paint a FFFFFF"}) {
        std::istringstream lines(text);
        EXPECT_THROW(ReadToyModels(lines), std::runtime_error) << text;
    }
}
