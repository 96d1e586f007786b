#include "engine/core/TestWorld.h"
#include "engine/render/Camera.h"

#include <gmock/gmock.h>

TEST(Camera, MapsTheScreenToTheWorldAndBack) {
    TestWorld world;
    auto& camera = ActiveScene().Add("Camera").Add<Camera>();
    camera.target = std::make_shared<RenderTarget>(glm::ivec2(1600, 900));
    camera.transform().SetPosition({0, 1, -10});

    // The camera picture: 2 units high, its lower edge at 0.
    EXPECT_NEAR(camera.visibleArea().min.y, 0, 1e-5);
    EXPECT_NEAR(camera.visibleArea().width(), 3.5556f, 1e-4);
    EXPECT_LT(glm::distance(camera.ToWorld({800, 900}, 10), {0, 2, 0}), 1e-5f);

    camera.transform().SetRotation(glm::angleAxis(0.4f, glm::normalize(glm::vec3(1, 2, 3))));
    for (const Projection projection : {Projection::Orthographic, Projection::Perspective}) {
        camera.projection = projection;
        const glm::vec3 point = camera.ToWorld({300, 700}, 4);
        EXPECT_LT(glm::distance(camera.ToScreen(point), {300, 700}), 0.1f);
        const Ray ray = camera.RayThrough({300, 700});
        EXPECT_GT(glm::dot(glm::normalize(point - ray.origin), ray.direction), 0.9999f);
    }
}

TEST(Camera, MainIsTheFirstThatDrawsToTheScreen) {
    TestWorld world;
    EXPECT_FALSE(Camera::Main());
    auto& later = ActiveScene().Add("Later").Add<Camera>([](Camera& camera) { camera.order = 1; });
    auto& first = ActiveScene().Add("First").Add<Camera>();
    EXPECT_EQ(Camera::Main(), Ref<Camera>(first));
    first.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), Ref<Camera>(later));
}
