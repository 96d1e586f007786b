#include "pose/motion/ExerciseCalculator.h"

#include "pose/testing/TestPlayers.h"

// A body of 10 pixels to the inch, whose wrists move.
class ExerciseCalculatorTest : public TestPlayers {
protected:
    ExerciseCalculatorTest() {
        calculator =
            ActiveScene().Add("Calculator").Add<ExerciseCalculator>([this](ExerciseCalculator& added) {
                added.cvDetectionManager = manager;
                added.autoStart = true;
                added.exerciseValueToCaloriesConversionRate = 0.5f;
                added.configs = {{Pose::kLeftWristNodeIndex, Pose::kRightWristNodeIndex}};
            });
        world.Step(0);
    }

    // Gives what that was worth. Places are in inches from where the wrist hangs.
    float MoveTo(glm::vec2 wrist, float chestX = 0, float secondsLater = 0.1f) {
        const float before = calculator->ComputeTotalExerciseValue();
        const std::shared_ptr<Pose> pose = StandingPose({500, 200}, 10);
        pose->pixelsPerInch = pixelsPerInch;
        pose->nodes[Pose::kLeftWristNodeIndex].ApplyOffset(int(10 * wrist.x), int(10 * wrist.y));
        pose->nodes[Pose::kChestNodeIndex].x += int(10 * chestX);
        Show(pose, secondsLater);
        return calculator->ComputeTotalExerciseValue() - before;
    }

    Ref<ExerciseCalculator> calculator;
    double pixelsPerInch = 10;
};

TEST_F(ExerciseCalculatorTest, MovingUpIsWorthMost) {
    EXPECT_EQ(MoveTo({0, 0}), 0); // nothing to compare with
    EXPECT_FLOAT_EQ(MoveTo({1, -2}), 10);
    EXPECT_FLOAT_EQ(MoveTo({1, 0}), 2);
    EXPECT_FLOAT_EQ(calculator->GetTotalCalories(), 6);

    calculator->StopRunning();
    EXPECT_EQ(MoveTo({1, -2}), 0);
    calculator->Reset();
    EXPECT_EQ(calculator->GetTotalCalories(), 0);
}

TEST_F(ExerciseCalculatorTest, MistakesOfTheNetworkAreWorthNothing) {
    MoveTo({0, 0});
    EXPECT_EQ(MoveTo({1, 0}, 13), 0); // the body jumps
    EXPECT_EQ(MoveTo({0, 0}), 0);     // and back
    EXPECT_EQ(MoveTo({41, 0}), 0);    // the hand does
    EXPECT_EQ(MoveTo({0, 0}), 0);
    EXPECT_EQ(MoveTo({-15.5f, 0}), 0);     // it is where the other one was
    EXPECT_EQ(MoveTo({1, 0}, 0, 0.6f), 0); // too long ago
    EXPECT_FLOAT_EQ(MoveTo({17, 0}), 32);  // just quick
    pixelsPerInch = 0;
    EXPECT_EQ(MoveTo({0, 0}), 0);
    pixelsPerInch = 10;
    EXPECT_FLOAT_EQ(MoveTo({1, 0}), 2);
}
