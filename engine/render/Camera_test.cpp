/*
 * Checks a camera's arithmetic without drawing anything: pixels to world points and back, the area
 * it shows on targets of different shapes, and which camera counts as the main one. A TestWorld
 * comes first in each test, since the cameras are added to its active scene.
 */
#include "engine/render/Camera.h"
#include "engine/testing/TestWorld.h"

TEST(Camera, MapsTheScreenToTheWorldAndBack) {
    TestWorld world;
    auto& camera = ActiveScene().Add("Camera").Add<Camera>();
    camera.target = std::make_shared<RenderTarget>(glm::ivec2(1600, 900));
    camera.transform().SetPosition({0, 1, -10});

    // The camera picture: 2 units high, its lower edge at 0.
    EXPECT_NEAR(camera.visibleArea().min.y, 0, 1e-5);
    // 2 units high at 1600 x 900 makes 2 * 16 / 9 = 3.5556 wide.
    EXPECT_NEAR(camera.visibleArea().width(), 3.5556f, 1e-4);
    EXPECT_LT(glm::distance(camera.ToWorld({800, 900}, 10), {0, 2, 0}), 1e-5f);

    // A slanted axis turns all three directions, so a mix-up of axes can't cancel itself out.
    camera.transform().SetRotation(glm::angleAxis(0.4f, glm::normalize(glm::vec3(1, 2, 3))));
    for (const Projection projection : {Projection::Orthographic, Projection::Perspective}) {
        camera.projection = projection;
        const glm::vec3 point = camera.ToWorld({300, 700}, 4);
        EXPECT_LT(glm::distance(camera.ToScreen(point), {300, 700}), 0.1f);
        const Ray ray = camera.RayThrough({300, 700});
        EXPECT_GT(glm::dot(glm::normalize(point - ray.origin), ray.direction), 0.9999f);
    }
}

// Nobody's place in the camera picture is lost on a narrower screen.
TEST(Camera, ShowsItsWholeWidthOnEveryScreen) {
    TestWorld world;
    auto& camera = ActiveScene().Add("Camera").Add<Camera>();
    for (const glm::ivec2 size : {glm::ivec2(1024, 768), {1080, 1920}, {1920, 1080}}) {
        camera.target = std::make_shared<RenderTarget>(size);
        EXPECT_NEAR(camera.visibleArea().width(), 3.5556f, 1e-3);
        // Half of 3.5556 to the left of the middle is pixel column 0.
        EXPECT_NEAR(camera.ToScreen({-1.7778f, 0, 0}).x, 0, 0.1);
    }
    camera.target = std::make_shared<RenderTarget>(glm::ivec2(2100, 900));
    EXPECT_FLOAT_EQ(camera.visibleArea().height(), 2);
}

TEST(Camera, MainIsTheFirstThatDrawsToTheScreen) {
    TestWorld world;
    EXPECT_FALSE(Camera::Main());
    // Added first but with the higher order, so creation alone doesn't decide.
    auto& later = ActiveScene().Add("Later").Add<Camera>([](Camera& camera) { camera.order = 1; });
    auto& first = ActiveScene().Add("First").Add<Camera>();
    EXPECT_EQ(Camera::Main(), Ref<Camera>(first));
    first.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), Ref<Camera>(later));
}
