#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/CompositeCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/HingeJoint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SpringJoint.h"
#include "engine/physics/WeldJoint.h"
#include "engine/testing/TestWorld.h"

using Texts = std::vector<std::string>;

class PhysicsTest : public testing::Test {
protected:
    template <class T>
    T& Add(std::string name, glm::vec2 position, const std::function<void(T&)>& fill = {}) {
        SceneObject& object = ActiveScene().Add(std::move(name));
        object.transform().SetPosition(glm::vec3(position, 0));
        return object.Add<T>(fill);
    }
    BoxCollider& AddBox(std::string name, glm::vec2 position, glm::vec2 size) {
        return Add<BoxCollider>(std::move(name), position, [&](BoxCollider& box) { box.SetSize(size); });
    }
    CircleCollider& AddTrigger(std::string name, glm::vec2 position) {
        return Add<CircleCollider>(std::move(name), position, [](CircleCollider& circle) {
            circle.isTrigger = true;
            circle.SetRadius(0.1f);
        });
    }
    RigidBody& AddBall(std::string name, glm::vec2 position) {
        CircleCollider& circle = Add<CircleCollider>(std::move(name), position);
        circle.SetRadius(0.1f);
        return circle.object().Add<RigidBody>();
    }

    // What happens to this one, by the names of the others.
    void Note(Touching& touching) {
        const auto note = [this](std::string text) {
            return [this, text](const Ref<Collider>& other) { log.push_back(text + other->object().name); };
        };
        touching.triggerEntered.Subscribe(world.lifetime(), note("+"));
        touching.triggerStayed.Subscribe(world.lifetime(), note("="));
        touching.triggerExited.Subscribe(world.lifetime(), note("-"));
    }

    Texts Step(int count = 1) {
        log.clear();
        for (int i = 0; i < count; ++i)
            world.Step(Time::physicsStepSeconds);
        return log;
    }
    static void Move(Component& component, glm::vec2 position) {
        component.transform().SetPosition(glm::vec3(position, 0));
    }
    static glm::vec2 PositionOf(const Component& component) { return component.transform().position(); }

    Texts log;
    TestWorld world;
};

TEST_F(PhysicsTest, CollidersMovedByTheirTransformEnterStayAndLeave) {
    CircleCollider& target = AddTrigger("target", {0, 0});
    AddTrigger("neighbour", {0.05f, 0});
    CircleCollider& hand = AddTrigger("hand", {1, 0});
    Note(target);
    EXPECT_EQ(Step(2), Texts()); // what stands still does not meet
    Move(hand, {0.15f, 0});
    EXPECT_EQ(Step(3), (Texts {"+hand", "=hand", "=hand"}));
    hand.SetRadius(0.08f); // made anew, but still there
    EXPECT_EQ(Step(1), Texts {"=hand"});
    hand.transform().SetLocalScale({0.3f, 0.3f, 1});
    EXPECT_EQ(Step(2), Texts {"-hand"});

    AddTrigger("newcomer", {1, 1}).object().SetActive(false);
    Move(hand, {2, 2});
    Step(1);
    Note(AddTrigger("late", {2, 2}));
    EXPECT_EQ(Step(1), Texts {"+hand"});
}

TEST_F(PhysicsTest, WhatIsSwitchedOffOrDestroyedLeavesAtOnce) {
    CircleCollider& plant = AddTrigger("plant", {0, 0});
    CircleCollider& first = AddTrigger("first", {1, 0});
    CircleCollider& second = AddTrigger("second", {1, 0});
    Note(plant);
    Step(1);
    Move(first, {0, 0});
    Move(second, {0, 0});
    EXPECT_EQ(Step(1), (Texts {"+first", "+second"}));
    log.clear();
    first.SetEnabled(false);
    EXPECT_EQ(log, Texts {"-first"});
    first.SetEnabled(true);
    second.object().Destroy();
    EXPECT_EQ(Step(1), (Texts {"+first", "-second"}));
    EXPECT_EQ(Step(1), Texts {"=first"});
}

TEST_F(PhysicsTest, HandlersMayEndWhatTheyTouch) {
    CircleCollider& bomb = AddTrigger("bomb", {1, 0});
    const Ref<Collider> first = AddTrigger("first", {0, 0});
    AddTrigger("second", {0, 0});
    bomb.triggerEntered.Subscribe(world.lifetime(), [&](const Ref<Collider>& other) {
        log.push_back(other->object().name);
        bomb.object().DestroyNow();
        other->object().DestroyNow();
    });
    Step(1);
    Move(bomb, {0, 0});
    EXPECT_EQ(Step(3), Texts {"first"});
    EXPECT_FALSE(first);
}

TEST_F(PhysicsTest, BodiesFallAndTellHowHardTheyLand) {
    RigidBody& earlier = AddBall("earlier", {1, 0.2f});
    BoxCollider& ground = AddBox("ground", {0, -0.5f}, {10, 1});
    RigidBody& ball = AddBall("ball", {0, 1.1f});
    earlier.contactBegan.Subscribe(earlier, [](const Contact& contact) {
        EXPECT_NEAR(contact.points[0].normal.y, 1, 1e-3f);
        EXPECT_GT(contact.relativeVelocity.y, 1);
    });
    std::vector<Contact> landings;
    int stays = 0;
    ball.contactBegan.Subscribe(ball, [&](const Contact& contact) { landings.push_back(contact); });
    ground.contactStayed.Subscribe(ball, [&](const Contact&) { ++stays; });
    Step(50);
    ASSERT_EQ(landings.size(), 1u);
    EXPECT_EQ(&*landings[0].other, &ground);
    const float speed = std::sqrt(2 * 9.81f * 1);
    EXPECT_NEAR(landings[0].relativeVelocity.y, speed, 0.3f);
    ASSERT_EQ(landings[0].points.size(), 1u);
    EXPECT_NEAR(landings[0].points[0].normalImpulse, speed, 0.5f); // its mass is 1
    EXPECT_NEAR(landings[0].points[0].normal.y, 1, 1e-3f);
    EXPECT_NEAR(PositionOf(ball).y, 0.1f, 0.02f);
    EXPECT_GT(stays, 10);

    ball.mass = 2;
    Step(1);
    ball.AddImpulse({4, 0});
    EXPECT_NEAR(ball.velocity().x, 2, 1e-3f);
    ball.gravityScale = 0;
    ball.SetVelocity({0, 1});
    Step(50);
    EXPECT_NEAR(PositionOf(ball).y, 1.1f, 0.03f);
    ball.type = BodyType::Static;
    Step(5);
    EXPECT_NEAR(PositionOf(ball).y, 1.1f, 0.03f);
}

TEST_F(PhysicsTest, LayersAndPairsCanBeKeptApart) {
    Physics& physics = Physics::Current();
    BoxCollider& floor = AddBox("floor", {0, 0}, {10, 0.2f});
    floor.object().layer = LayerNamed("Floor");
    RigidBody& ghost = AddBall("ghost", {-1, 1});
    ghost.object().layer = LayerNamed("Ghosts");
    RigidBody& ball = AddBall("ball", {1, 1});
    physics.SetLayersTouch(LayerNamed("Ghosts"), LayerNamed("Floor"), false);
    Step(50);
    EXPECT_LT(PositionOf(ghost).y, -1);
    EXPECT_GT(PositionOf(ball).y, 0);

    const Ref<Collider> collider = ball.object().Find<Collider>();
    physics.SetIgnored(*collider, floor, true);
    Step(10);
    EXPECT_LT(PositionOf(ball).y, 0);
    Move(ball, {1, 1});
    physics.SetIgnored(*collider, floor, false);
    ghost.object().layer = defaultLayer;
    Move(ghost, {-1, 1});
    ghost.Stop();
    Step(50);
    EXPECT_GT(PositionOf(ball).y, 0);
    EXPECT_GT(PositionOf(ghost).y, 0);
}

TEST_F(PhysicsTest, OneWayPlatformsArePassedFromBelowAndStoodOnFromAbove) {
    AddBox("platform", {0, 1}, {2, 0.1f}).isOneWay = true;
    RigidBody& jumper = AddBall("jumper", {0, 0.5f});
    int contacts = 0;
    jumper.contactBegan.Subscribe(jumper, [&](const Contact&) { ++contacts; });
    jumper.SetVelocity({0, 5});
    Step(20);
    EXPECT_GT(PositionOf(jumper).y, 1.2f);
    EXPECT_EQ(contacts, 0);
    Step(80);
    EXPECT_NEAR(PositionOf(jumper).y, 1.15f, 0.03f);
    EXPECT_EQ(contacts, 1);

    // So fast that it is first met when it is almost through.
    BoxCollider& lift = AddBox("lift", {0, 3}, {2, 0.1f});
    lift.isOneWay = true;
    lift.object().Add<RigidBody>().type = BodyType::Kinematic;
    Move(jumper, {0, 2.55f});
    jumper.SetVelocity({0, 12});
    Step(10);
    EXPECT_EQ(contacts, 1);
}

TEST_F(PhysicsTest, KinematicBodiesCarryAndAreNotPushed) {
    RigidBody& lift = AddBox("lift", {0, 0}, {1, 0.2f}).object().Add<RigidBody>();
    lift.type = BodyType::Kinematic;
    RigidBody& box = AddBox("box", {0, 0.25f}, {0.2f, 0.2f}).object().Add<RigidBody>();
    Step(20);
    EXPECT_EQ(PositionOf(lift), glm::vec2(0, 0));
    lift.SetVelocity({0.5f, 0.5f});
    Step(50);
    EXPECT_NEAR(PositionOf(lift).y, 0.5f, 1e-3f);
    EXPECT_NEAR(PositionOf(box).y, 0.7f, 0.05f);
    EXPECT_NEAR(PositionOf(box).x, 0.5f, 0.1f);
    lift.Stop();
    lift.MoveTo({0.4f, 0.5f});
    Step(2);
    EXPECT_NEAR(PositionOf(lift).x, 0.4f, 1e-4f);

    lift.object().Find<Collider>()->surfaceSpeed = -0.5f;
    Step(20);
    const float x = PositionOf(box).x;
    Step(30);
    EXPECT_NEAR(PositionOf(box).x, x - 0.3f, 0.01f);
}

TEST_F(PhysicsTest, BodiesThatAreLetGoMeetWhatTheyPassedBefore) {
    AddBox("floor", {0, 0}, {10, 0.2f});
    RigidBody& ball = AddBall("ball", {0, 0.21f});
    ball.type = BodyType::Kinematic;
    Step(5);
    ball.type = BodyType::Dynamic;
    for (int i = 0; i < 20; ++i) {
        Step(1);
        EXPECT_NEAR(PositionOf(ball).y, 0.2f, 0.02f);
    }
}

TEST_F(PhysicsTest, WhatBeginsToMoveHasTheSpeedItWasGiven) {
    RigidBody& ball = AddBall("ball", {0, 0});
    ball.type = BodyType::Static;
    Step(5);
    ball.type = BodyType::Dynamic;
    ball.gravityScale = 0;
    ball.SetVelocity({0, 2});
    Step(10);
    EXPECT_NEAR(PositionOf(ball).y, 0.4f, 0.05f);
}

TEST_F(PhysicsTest, QueriesSeeWhatIsThereNow) {
    BoxCollider& wall = AddBox("wall", {2, 0}, {1, 2});
    wall.object().layer = LayerNamed("Walls");
    CircleCollider& target = AddTrigger("target", {1, 0});
    Physics& physics = Physics::Current();
    const std::optional<RayHit> nearest = physics.CastRay({0, 0}, {3, 0});
    EXPECT_EQ(&*nearest->collider, &target);
    const std::optional<RayHit> behind = physics.CastRay({0, 0.5f}, {3, 0.5f}, LayerNamed("Walls"));
    EXPECT_NEAR(behind->distance, 1.5f, 0.02f);
    EXPECT_EQ(&*physics.CastRay({0, 0}, {3, 0}, allLayers, Triggers::Ignored)->collider, &wall);
    EXPECT_FALSE(physics.CastRay({0, 5}, {3, 5}));

    EXPECT_EQ(physics.FindInCircle({1.3f, 0}, 0.21f).size(), 2u);
    EXPECT_EQ(physics.FindInCircle({1.3f, 0}, 0.21f, LayerNamed("Walls")).size(), 1u);
    EXPECT_TRUE(physics.FindAt({1.05f, 0.05f}).size() == 1 && physics.FindAt({1.09f, 0.09f}).empty());
    wall.transform().SetLocalScale({2, 1, 1});
    wall.SetOffset({0.5f, 0});
    EXPECT_EQ(wall.bounds(), (Rect {{2, -1}, {4, 1}}));
    EXPECT_EQ(wall.ClosestPoint({0, 5}), glm::vec2(2, 1));
    EXPECT_TRUE(physics.FindAt({1.7f, 0}).empty());
}

TEST_F(PhysicsTest, FormsMayBeConcaveTinyOrLines) {
    const std::vector<glm::vec2> corners {
        {-1, 1}, {-1, 0}, {1, 0}, {1, 1}, {0.8f, 1}, {0.8f, 0.2f}, {-0.8f, 0.2f}, {-0.8f, 1}};
    CompositeCollider& cup = Add<CompositeCollider>("cup", {0, 0},
        [&](CompositeCollider& collider) { collider.SetOutlines({Outline::Polygon(corners)}); });
    RigidBody& ball = AddBall("ball", {0, 1});
    EdgeCollider& stick = Add<EdgeCollider>("stick", {5, 5});
    stick.isTrigger = true;
    Note(stick);
    Step(60);
    EXPECT_NEAR(PositionOf(ball).y, 0.3f, 0.03f);
    EXPECT_FALSE(cup.Contains({0, 0.5f}));
    stick.SetPoints({{-5, -4.7f}, {-4, -4.7f}});
    EXPECT_EQ(Step(1), Texts {"+ball"});
    cup.transform().SetLocalScale({0, 0, 0});
    stick.SetPoints({{0, 0}, {0, 0}});
    EXPECT_EQ(Step(5), Texts {"-ball"});
    EXPECT_LT(PositionOf(ball).y, 0.28f);
    stick.SetPoints({});
    stick.object().layer = 0;
    Move(ball, PositionOf(stick));
    EXPECT_EQ(Step(1), Texts());
    EXPECT_EQ(stick.bounds().center(), PositionOf(stick));

    float area = 0;
    for (const auto& piece : ConvexPieces(corners))
        for (std::size_t i = 0; i < piece.size(); ++i) {
            const glm::vec2 a = piece[i], b = piece[(i + 1) % piece.size()];
            area += (a.x * b.y - a.y * b.x) / 2;
        }
    EXPECT_NEAR(area, 2 * 0.2f + 2 * 0.2f * 0.8f, 1e-4f);
}

TEST_F(PhysicsTest, ImpulsesAtAPointTurnByTheMassAndForm) {
    RigidBody& stick = AddBox("stick", {0, 0}, {1, 0.1f}).object().Add<RigidBody>();
    stick.mass = 3;
    stick.gravityScale = 0;
    stick.angularDrag = 0;
    Step(1);
    stick.AddImpulseAt({0, 0.3f}, {0.5f, 0});
    const float inertia = 3 * (1 + 0.01f) / 12;
    EXPECT_NEAR(stick.angularVelocity(), glm::degrees(0.3f * 0.5f / inertia), 0.1f);
    EXPECT_NEAR(stick.velocity().y, 0.1f, 1e-4f);
}

TEST_F(PhysicsTest, SpringsPullAndHingesTurn) {
    RigidBody& weight = AddBall("weight", {0, -1});
    auto& spring = weight.object().Add<SpringJoint>([](SpringJoint& spring) {
        spring.frequency = 2;
        spring.dampingRatio = 1;
    });
    Step(200);
    const float stretch = 9.81f / std::pow(2 * glm::pi<float>() * 2, 2.f);
    EXPECT_NEAR(PositionOf(weight).y, -1 - stretch, 0.01f);
    EXPECT_NEAR(glm::length(spring.reactionForce()), 9.81f, 0.1f);
    spring.frequency = 0;
    Step(50);
    EXPECT_NEAR(PositionOf(weight).y, -1, 0.01f);

    RigidBody& arm = AddBox("arm", {5, 0}, {1, 0.1f}).object().Add<RigidBody>();
    auto& hinge = arm.object().Add<HingeJoint>([](HingeJoint& hinge) {
        hinge.anchor = {-0.5f, 0};
        hinge.connectedAnchor = {4.5f, 0};
        hinge.range = {-30, 30};
    });
    Step(100);
    EXPECT_NEAR(arm.transform().angle(), -30, 2);
    hinge.motorSpeed = 90;
    hinge.motorTorque = 100;
    Step(100);
    EXPECT_NEAR(arm.transform().angle(), 30, 2);
    arm.object().Destroy();
    Step(2);
}

TEST_F(PhysicsTest, WhoLosesTheBodyThatHeldItIsFree) {
    RigidBody& hand = AddBall("hand", {3, 2});
    hand.type = BodyType::Kinematic;
    RigidBody& weight = AddBall("weight", {3, 1});
    weight.gravityScale = 0;
    weight.object().Add<SpringJoint>([&](SpringJoint& spring) { spring.connectedBody = hand; });
    Step(2);
    hand.object().Destroy();
    Step(50);
    EXPECT_NEAR(PositionOf(weight).x, 3, 0.01f);
    EXPECT_NEAR(PositionOf(weight).y, 1, 0.01f);
}

TEST_F(PhysicsTest, CollidersBelongToABodyThatComesLater) {
    AddTrigger("trigger", {0, 0});
    BoxCollider& box = AddBox("box", {0, 0}, {1, 1});
    Step();
    RigidBody& body = box.object().Add<RigidBody>([](RigidBody& added) { added.type = BodyType::Kinematic; });
    Note(body);
    EXPECT_EQ(Step(), Texts {"+trigger"});
    EXPECT_EQ(box.body(), Ref<RigidBody>(body));
}

TEST_F(PhysicsTest, EvenMotionIsDrawnEvenlyAndTheTruePoseComesBack) {
    constexpr float frameSeconds = 1.0f / 60;
    RigidBody& ball = AddBall("ball", {0, 0});
    ball.gravityScale = 0;
    ball.SetVelocity({1, 0});
    std::vector<float> drawn;
    world.drawing.Subscribe(ball, [&] {
        Physics::Current().FindAt({0, 0}); // a query must not take the drawn pose for the true one
        drawn.push_back(PositionOf(ball).x);
    });
    for (int frame = 0; frame < 60; ++frame) {
        if (frame % 2 == 0)
            world.time.HurryPhysics();
        Move(ball, {PositionOf(ball).x, float(frame)}); // the other axis is set by hand
        world.Step(frameSeconds);
        EXPECT_NEAR(PositionOf(ball).x, Now().physicsSeconds(), 1e-4f);
    }
    for (std::size_t i = 3; i < drawn.size(); ++i)
        EXPECT_NEAR(drawn[i] - drawn[i - 1], frameSeconds, 1e-4f) << i;

    Move(ball, {7, 0});
    world.Step(0);
    EXPECT_EQ(drawn.back(), 7);
}

TEST_F(PhysicsTest, SlowThingsBounceAndBouncyOnesComeToRest) {
    AddBox("wall", {1, 5}, {1, 2}).bounciness = 1;
    RigidBody& slow = AddBall("slow", {0.3f, 5});
    slow.gravityScale = 0;
    slow.SetVelocity({0.3f, 0});
    AddBox("floor", {0, -0.5f}, {4, 1}).bounciness = 0.6f;
    RigidBody& dropped = AddBall("dropped", {0, 0.5f});
    Step(150);
    EXPECT_NEAR(slow.velocity().x, -0.3f, 0.01f);
    for (int i = 0; i < 5; ++i) {
        Step();
        EXPECT_NEAR(dropped.velocity().y, 0, 0.001f);
    }
}

TEST_F(PhysicsTest, AWeldHoldsBodiesAsTheyStoodAndTellsItsForce) {
    RigidBody& hand = ActiveScene().Add("hand").Add<RigidBody>();
    hand.type = BodyType::Kinematic;
    RigidBody& stuck = AddBall("stuck", {0.3f, 0});
    stuck.mass = 2;
    WeldJoint& weld = stuck.object().Add<WeldJoint>();
    weld.connectedBody = hand;
    Step(10);
    EXPECT_NEAR(glm::length(weld.reactionForce()), 2 * 9.81f, 0.2f);
    stuck.gravityScale = 0;
    hand.SetVelocity({1, 0});
    Step();
    EXPECT_NEAR(glm::length(weld.reactionForce()), 2 / Time::physicsStepSeconds, 1);
    Step(20);
    EXPECT_LT(glm::distance(PositionOf(stuck) - PositionOf(hand), {0.3f, 0}), 0.01f);
}

TEST_F(PhysicsTest, TheNextSceneBeginsWithTheUsualSettings) {
    Physics::Current().SetGravity({0, -30});
    Physics::Current().SetLayersTouch(defaultLayer, defaultLayer, false);
    world.time.SetScale(0);
    world.scenes.Register("Next", [](SceneObject&) {});
    Forget(world.scenes.Load("Next", LoadMode::Additive));
    Step();
    EXPECT_EQ(Physics::Current().gravity().y, -30);
    Forget(world.scenes.Load("Next", LoadMode::Single));
    Step();
    EXPECT_EQ(Physics::Current().gravity().y, -9.81f);
    EXPECT_EQ(Now().scale(), 1);
    Note(AddTrigger("target", {0, 0}));
    AddBall("ball", {0, 0});
    EXPECT_EQ(Step(), Texts {"+ball"});
}
