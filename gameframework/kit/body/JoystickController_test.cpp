/*
 * Places nodes by hand instead of finding them in a picture, steps the world, and compares the
 * joystick's value with one worked out beforehand.
 */
#include "gameframework/kit/body/JoystickController.h"

#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/kit/body/PoseFollowerNode.h"

class JoystickControllerTest : public testing::Test {
protected:
    static PoseFollowerNode& AddNode(glm::vec2 position) {
        PoseFollowerNode& node = ActiveScene().Add("Node").Add<PoseFollowerNode>(
            [](PoseFollowerNode& added) { added.customLabel = added.object().Add<CustomLabel>(); });
        node.normalizedPosition = position;
        node.poseScale = 0.5f;
        return node;
    }

    // The order matters, as members are made from top to bottom: the node needs the world's scene,
    // and the joystick needs the node.
    TestWorld world;
    PoseFollowerNode& node = AddNode({0.4f, 0.6f});
    JoystickController& joystick =
        ActiveScene().Add("Joystick").Add<JoystickController>([this](JoystickController& added) {
            added.node = node;
            // Without easing the joystick is at its goal after one update, so the values are
            // exact.
            added.easing = std::nullopt;
        });
};

TEST_F(JoystickControllerTest, MakesAValueOfWhereTheBodyIs) {
    joystick.transform().SetLocalPosition({0, 0, 7});
    joystick.outputMultiplier = {2, 1};
    joystick.outputOffset = {0, -1};
    world.Step(0.1f);
    // (0.4, 0.6) * (2, 1) + (0, -1) = (0.8, -0.4).
    EXPECT_FLOAT_EQ(joystick.joystickValue.x, 0.8f);
    EXPECT_FLOAT_EQ(joystick.joystickValue.y, -0.4f);
    EXPECT_EQ(joystick.transform().localPosition(), glm::vec3(joystick.joystickValue, 7));

    // From the other node it is (0.4, 0.4), halved by the pose's scale to (0.2, 0.2). Multiplier
    // and offset make that (0.4, -0.8), which the limits cut to (0.3, -0.5).
    joystick.relativeNode = AddNode({0, 0.2f});
    joystick.scaleWithPoseSize = true;
    joystick.outputLimits = Rect {{-1, -0.5f}, {0.3f, 1}};
    world.Step(0.1f);
    EXPECT_FLOAT_EQ(joystick.joystickValue.x, 0.3f);
    EXPECT_FLOAT_EQ(joystick.joystickValue.y, -0.5f);
}

TEST_F(JoystickControllerTest, FollowsSmoothlyAndOnlyWhatIsSeen) {
    joystick.easing = Easing::Linear;
    node.normalizedPosition = {0.5f, 0};
    world.Step(1.0f / 60); // half of the way, as it is half of the picture away
    EXPECT_FLOAT_EQ(joystick.joystickValue.x, 0.25f);
    // 0.25 is left, and 0.25 * 0.1 * 60 = 1.5 is limited to 1.
    world.Step(0.1f); // far enough for all of it
    EXPECT_FLOAT_EQ(joystick.joystickValue.x, 0.5f);

    // The node moves on while hidden, which the joystick must not notice.
    node.object().SetActive(false);
    node.normalizedPosition = {1, 0};
    world.Step(0.1f);
    EXPECT_FLOAT_EQ(joystick.joystickValue.x, 0.5f);
}

TEST_F(JoystickControllerTest, CanKeepStepWithPhysics) {
    joystick.updateMode = JoystickController::UpdateMode::PhysicsStep;
    // Half a step of physics isn't enough for an update; one and a half contain one.
    world.Step(Time::physicsStepSeconds / 2);
    EXPECT_EQ(joystick.joystickValue, glm::vec2(0));
    world.Step(Time::physicsStepSeconds);
    EXPECT_FLOAT_EQ(joystick.joystickValue.x, 0.4f);
}
