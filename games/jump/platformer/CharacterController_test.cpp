/*
 * Checks the CharacterController, with jumps and moving platforms, by playing short scenes in a
 * TestWorld. Each test starts with a hero at rest on a wide floor whose top is at height 0, adds
 * what it needs, and lets Run step the time before it compares where the feet are.
 */
#include "games/jump/platformer/CharacterController.h"

#include "engine/core/Random.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "games/jump/platformer/Character.h"
#include "games/jump/platformer/CharacterInput.h"
#include "games/jump/platformer/CharacterJump.h"
#include "games/jump/platformer/PathMovement.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

namespace Platformer {

struct PlatformerKit : testing::Test {
    PlatformerKit() {
        AddPlatform({0, -0.05f}, {10, 0.1f}, SolidLayer());
        hero.Add<CharacterInput>();
        hero.Add<Character>();
        // A few frames for the controller to find the floor, so that tests begin grounded.
        Run(0.1f);
    }

    static SceneObject& AddPlatform(glm::vec2 middle, glm::vec2 size, Layers layer) {
        SceneObject& object = ActiveScene().Add("Platform");
        object.layer = layer;
        object.transform().SetPosition({middle, 0});
        object.Add<BoxCollider>().SetSize(size);
        return object;
    }

    // The highest that the feet have been.
    float Run(float seconds, float frame = 0.02f) {
        float highest = feet().y;
        // Half a frame of tolerance keeps rounding in the sum from adding a step: 0.1 s in frames
        // of 0.02 s are five steps.
        for (float time = 0; time < seconds - frame / 2; time += frame) {
            world.Step(frame);
            highest = std::max(highest, feet().y);
        }
        return highest;
    }

    glm::vec2 feet() const { return hero.transform().position(); }

    // Comes before the hero, as members are initialised in this order and the hero is added to the
    // active scene.
    TestWorld world;
    SceneObject& hero = ActiveScene().Add("Hero");
    CharacterController& controller = hero.Add<CharacterController>();
    CharacterJump& jump = hero.Add<CharacterJump>();
};

TEST_F(PlatformerKit, AJumpIsAsHighAtEveryFrameRate) {
    for (const float frame : {0.008f, 0.033f, 0.1f}) {
        jump.JumpStart();
        // Heights are seen only at the ends of frames. At 0.1 s a frame, the nearest one can be
        // 0.05 s from the peak, which under a gravity of 8 is 0.01 lower.
        EXPECT_NEAR(Run(1, frame), jump.jumpHeight, 0.012f);
        EXPECT_TRUE(controller.IsGrounded());
    }
}

TEST_F(PlatformerKit, OneWayPlatformsCarryOnlyFromAboveAndTriggersNever) {
    AddPlatform({0, 0.3f}, {1, 0.1f}, OneWayLayer());
    // On the solid layer and above the platform, this would stop the jump if rays noticed
    // triggers.
    AddPlatform({0, 0.4f}, {1, 0.05f}, SolidLayer()).Find<Collider>()->isTrigger = true;
    jump.JumpStart();
    Run(1);
    EXPECT_NEAR(feet().y, 0.35f, 1e-3f);

    // In 0.2 s the hero falls by 0.16, to 0.19, and so is below the platform's underside at 0.25
    // when that is solid again.
    controller.DisableCollisionsWithOneWayPlatforms(0.2f);
    Run(1);
    EXPECT_NEAR(feet().y, 0, 1e-3f);
}

TEST_F(PlatformerKit, WallsAndCeilingsStopIt) {
    AddPlatform({0, 0.55f}, {4, 0.1f}, SolidLayer());
    AddPlatform({1.5f, 0}, {1, 2}, SolidLayer());
    jump.JumpStart();
    // The controller never resets this speed, so the hero pushes against the wall, whose face is
    // at x = 1, to the end.
    controller.velocity.x = 5;
    EXPECT_NEAR(Run(1), 0.5f - controller.size.y, 1e-3f);
    EXPECT_NEAR(feet().x, 1 - controller.size.x / 2, 1e-3f);
}

TEST_F(PlatformerKit, AJumpJustBeforeALandingFollowsItAndAnEarlierOneIsLost) {
    int jumps = 0;
    jump.jumped.Subscribe(jump, [&] { ++jumps; });
    for (const float delay : {0.2f, 0.6f}) { // of a flight of 0.7 s
        jump.JumpStart();
        Run(delay);
        jump.JumpStart();
        Run(2);
    }
    // The press after 0.2 s is lost, the one after 0.6 s is kept until the landing: one jump, then
    // two.
    EXPECT_EQ(jumps, 3);
}

TEST_F(PlatformerKit, AMovingPlatformCarriesItThereAndBack) {
    hero.transform().SetPosition({0, 1.06f, 0});
    AddPlatform({0, 1}, {0.3f, 0.1f}, OneWayLayer()).Add<PathMovement>().points = {
        {{0, 0}, 0.2f}, {{1.2f, 1.6f}, 1}};
    Run(2.6f);
    // The platform's top was at 1.05 and has risen by 1.6.
    EXPECT_LT(glm::distance(feet(), glm::vec2(1.2f, 2.65f)), 0.01f);
    Run(1.6f);
    EXPECT_TRUE(controller.IsGrounded());
    // Halfway back; the hero must stay grounded although the platform sinks beneath it.
    EXPECT_NEAR(feet().x, 0.6f, 0.05f);
}

TEST_F(PlatformerKit, PathsCycleInFiveWays) {
    using enum PathMovement::CycleOption;
    const auto visits = [this](PathMovement::CycleOption cycle) {
        PathMovement& path = ActiveScene().Add("Path").Add<PathMovement>();
        path.points = {{{0, 0}}, {{1, 0}}, {{2, 0}}};
        path.speed = 1000; // a point in each frame
        path.cycleOption = cycle;
        std::string visited;
        for (int frame = 0; frame < 6; ++frame) {
            // Matters to StopAtBounds, which waits at the last point until it may move again,
            // hence the repeated 2 in "122100".
            path.canMove |= frame == 3;
            Run(0.02f);
            visited += std::to_string(int(path.transform().position().x));
        }
        return visited;
    };
    EXPECT_EQ(visits(BackAndForth), "121012");
    EXPECT_EQ(visits(Loop), "120120");
    EXPECT_EQ(visits(OnlyOnce), "122222");
    EXPECT_EQ(visits(StopAtBounds), "122100");
    const std::string atRandom = visits(Random);
    // No two neighbours are equal: a random path goes to another point each time.
    EXPECT_EQ(std::ranges::adjacent_find(atRandom), atRandom.end());
}

} // namespace Platformer
