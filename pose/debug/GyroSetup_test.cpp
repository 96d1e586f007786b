/*
 * Feeds made-up gravity to the device, steps the world and reads what the controller concludes.
 * One test checks the advice for single tilts, the other how the smoothed verdict follows over
 * many frames of 0.1 seconds.
 */
#include "engine/device/Device.h"
#include "engine/testing/TestWorld.h"
#include "pose/debug/GyroSetupController.h"

#include <gtest/gtest.h>

class GyroSetupTest : public testing::Test {
protected:
    GyroSetupInstructionType InstructionFor(const glm::vec3& gravity) {
        ThisDevice().gravity = gravity;
        world.Step(0.1f);
        return controller->state().ComputeGyroSetupInstructionType();
    }

    // Upright is (0, -1, 0), and a backward lean makes z negative: 15 degrees give about (0,
    // -0.97, -0.26).
    static glm::vec3 LeaningBack(float degrees) {
        const float angle = glm::radians(degrees);
        return {0, -std::cos(angle), -std::sin(angle)};
    }

    TestWorld world;
    Ref<GyroSetupController> controller = ActiveScene().Add("Gyro").Add<GyroSetupController>();
};

TEST_F(GyroSetupTest, TellsWhichWayToTilt) {
    using enum GyroSetupInstructionType;
    EXPECT_EQ(InstructionFor({0, -1, 0}), TiltUp);
    EXPECT_EQ(InstructionFor({0, -1.02f, 0.01f}), TiltUp); // shaken
    EXPECT_EQ(InstructionFor(LeaningBack(15)), GoodAngle);
    EXPECT_NEAR(controller->state().yAngle, 15, 0.01);
    EXPECT_EQ(InstructionFor(LeaningBack(25)), TiltDown);
    EXPECT_EQ(InstructionFor(LeaningBack(-15)), TiltUp);

    controller->useOverwriteAngle = true;
    controller->overwriteAngle = 12;
    EXPECT_EQ(InstructionFor({0, -1, 0}), GoodAngle);
}

TEST_F(GyroSetupTest, JudgesTheLastSecond) {
    const auto isGoodAfter = [&](float degrees, int frames) {
        for (int i = 0; i < frames; ++i)
            InstructionFor(LeaningBack(degrees));
        return controller->state().isGoodTiltSmoothed;
    };
    EXPECT_FALSE(isGoodAfter(15, 5)); // too early to tell
    EXPECT_TRUE(isGoodAfter(15, 10));
    // The last second holds about ten frames: four upright ones leave the good ones in the
    // majority, three more don't.
    EXPECT_TRUE(isGoodAfter(0, 4));
    EXPECT_FALSE(isGoodAfter(0, 3));
}
