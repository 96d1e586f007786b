#include "engine/core/Rotation.h"
#include "engine/core/Smoothing.h"

#include <gtest/gtest.h>

static void ExpectNear(const glm::vec3& value, const glm::vec3& expected, float tolerance = 1e-3f) {
    EXPECT_LT(glm::distance(value, expected), tolerance)
        << value.x << ' ' << value.y << ' ' << value.z << " is not " << expected.x << ' ' << expected.y << ' '
        << expected.z;
}

TEST(Rotation, DegreesTurnAboutZThenXThenY) {
    ExpectNear(RotationAboutZ(90) * glm::vec3(1, 0, 0), {0, 1, 0});
    ExpectNear(RotationFromDegrees({90, 90, 0}) * glm::vec3(0, 1, 0), {1, 0, 0});
    for (const glm::vec3 degrees :
        {glm::vec3(0, 0, 170), glm::vec3(20, -100, 75), glm::vec3(90, 40, 0), glm::vec3(-90, 40, 0)})
        ExpectNear(DegreesOf(RotationFromDegrees(degrees)), degrees, 0.05f);
}

TEST(Rotation, LooksAlongForwardWithUpAsFarAsPossible) {
    const glm::quat tilted = LookRotation({0, 0, 1}, {-1, 1, 0});
    ExpectNear(DegreesOf(tilted), {0, 0, 45});
    const glm::quat sideways = LookRotation({2, 0, 0});
    ExpectNear(sideways * glm::vec3(0, 0, 1), {1, 0, 0});
    ExpectNear(sideways * glm::vec3(0, 1, 0), {0, 1, 0});
    ExpectNear(LookRotation({0, 3, 0}) * glm::vec3(0, 0, 1), {0, 1, 0});
}

TEST(Rotation, TurnsOneDirectionOntoAnother) {
    const glm::vec3 directions[] = {{1, 0, 0}, {-2, 0, 0}, {0, 0, 1}, {0, 0, -1}, {1, 2, 3}, {-1, -2, -3}};
    for (const glm::vec3& from : directions)
        for (const glm::vec3& to : directions)
            ExpectNear(RotationBetween(from, to) * glm::normalize(from), glm::normalize(to));
}

TEST(Rotation, AnglesTakeTheShortestWay) {
    EXPECT_NEAR(SignedAngle(glm::vec2(0, 1), glm::vec2(1, 1)), -45, 1e-3f);
    EXPECT_NEAR(SignedAngle(glm::vec3(1, 0, 0), {0, 0, 1}, {0, 1, 0}), -90, 1e-3f);
    EXPECT_FLOAT_EQ(AngleDifference(350, 10), 20);
    EXPECT_FLOAT_EQ(TurnTowards(10, 350, 5), 5);
    EXPECT_FLOAT_EQ(TurnTowards(10, 12, 5), 12);
    ExpectNear(DegreesOf(TurnTowards(RotationAboutZ(170), RotationAboutZ(-170), 15)), {0, 0, -175});
}

TEST(Smoothing, ComesCloseInTimeAndNeverSwingsPastTheTarget) {
    float value = 0, velocity = 0, farthest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        value = SmoothDamp(value, 10, velocity, 0.25f, 1 / 60.f);
        farthest = std::max(farthest, value);
        if (frame == 14)
            EXPECT_NEAR(value, 6, 0.2f); // 1 - 3 / e² of the way after the smoothing time
    }
    EXPECT_NEAR(value, 10, 0.1f);
    EXPECT_LE(farthest, 10);

    glm::vec3 position(0), speed(100, 0, 0);
    position = SmoothDamp(position, {1, 0, 0}, speed, 0.1f, 0.1f);
    ExpectNear(position, {1, 0, 0});
    ExpectNear(speed, {0, 0, 0});
    position = SmoothDamp(position, {100, 0, 0}, speed, 1, 0.1f, 2);
    EXPECT_LT(position.x, 1.2f);
}
