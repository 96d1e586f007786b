#include "engine/physics3d/Physics3D.h"

#include "engine/testing/TestWorld.h"

namespace {

using Texts = std::vector<std::string>;

class Physics3DTest : public testing::Test {
protected:
    Collider3D& Add(std::string name, glm::vec3 position, const Shape3D& shape) {
        Collider3D& collider = ActiveScene().Add(std::move(name)).Add<Collider3D>();
        collider.shape = shape;
        collider.transform().SetPosition(position);
        return collider;
    }

    void Note(Collider3D& collider) {
        const auto note = [this](std::string sign) {
            return [this, sign](const Ref<Collider3D>& other) { log.push_back(sign + other->object().name); };
        };
        collider.triggerEntered.Subscribe(world.lifetime(), note("+"));
        collider.triggerStayed.Subscribe(world.lifetime(), note("="));
        collider.triggerExited.Subscribe(world.lifetime(), note("-"));
    }

    Texts Step() {
        world.Step(Time::physicsStepSeconds);
        return std::exchange(log, {});
    }

    Texts log;
    TestWorld world;
};

} // namespace

TEST_F(Physics3DTest, TriggersEnterStayAndExit) {
    Note(Add("body", {0, 0, 0}, Shape3D::Capsule(0.3f, 2)));
    Collider3D& sword = Add("sword", {0, 0.5f, 0.8f}, Shape3D::Box({0.1f, 1.2f, 0.1f}));
    EXPECT_EQ(Step(), Texts()); // in one line on the screen, but behind it
    sword.transform().SetRotation(glm::angleAxis(glm::radians(90.0f), glm::vec3(1, 0, 0)));
    EXPECT_EQ(Step(), Texts {"+sword"});
    EXPECT_EQ(Step(), Texts {"=sword"});
    sword.transform().SetLocalScale(glm::vec3(0.8f));
    EXPECT_EQ(Step(), Texts {"-sword"});
    sword.offset = {0, -0.5f, 0};
    EXPECT_EQ(Step(), Texts {"+sword"});
    sword.object().SetActive(false);
    EXPECT_EQ(log, Texts {"-sword"});
}

TEST_F(Physics3DTest, LayersKeepTriggersApartAndHandlersMayDestroy) {
    Collider3D& body = Add("body", {0, 0, 0}, Shape3D::Sphere(1));
    Note(body);
    Add("ghost", {0, 0, 0}, Shape3D::Sphere(1)).touchedLayers = 0;
    Add("first", {0.5f, 0, 0}, Shape3D::Sphere(0.1f));
    const Ref<Collider3D> second = Add("second", {-0.5f, 0, 0}, Shape3D::Sphere(0.1f));
    body.triggerEntered.Subscribe(body, [second](const auto&) { second->object().DestroyNow(); });
    EXPECT_EQ(Step(), Texts {"+first"});
}

TEST_F(Physics3DTest, ARayHitsTheNearestOfItsLayers) {
    Collider3D& near = Add("near", {0, 0, 5}, Shape3D::Sphere(1));
    Collider3D& far = Add("far", {0, 0, 9}, Shape3D::Box(glm::vec3(2)));
    far.object().layer = defaultLayer << 1;
    Physics3D& physics = Physics3D::Current();
    const std::optional<RayHit3D> hit = physics.CastRay(Ray());
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider, Ref(near));
    EXPECT_NEAR(hit->distance, 4, 0.02f);
    EXPECT_NEAR(hit->normal.z, -1, 0.02f);
    EXPECT_EQ(physics.CastRay(Ray(), 1000, far.object().layer)->collider, Ref(far));
    EXPECT_FALSE(physics.CastRay(Ray(), 3));
    EXPECT_FALSE(physics.CastRay({.origin = {0, 1.2f, 0}}));
}
