/*
 * Plays the game with moved hands to check what a burr earns and costs and how it flies, and feeds
 * ShakeDetector directly for the exact limits. PlayWithOneNode leaves one kind of place for burrs
 * and has to come first; ShakeUntilItLetsGo then moves the left hand until the burr changes its
 * state. The expected points depend on the seconds run before a shake.
 */
#include "games/party/minigames/shakeitoff/ShakeItOff.h"

#include "engine/physics/RigidBody.h"
#include "engine/scene/Ref.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/toys/ToyPose.h"
#include "games/party/minigames/shakeitoff/ShakeDetector.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameConfig.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameRule.h"
#include "games/party/minigames/shakeitoff/StickyAttacker.h"
#include "games/party/testing/MinigameTest.h"
#include "pose/body/Pose.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace Bomblin::ShakeItOff {

class ShakeItOffTest : public MinigameTest {
protected:
    // Burrs appear on left wrists alone. Unless it is a child, the right player is to come later.
    void PlayWithOneNode(float spawnInterval, bool isRightPlayerAChild = false) {
        Load(Describe());
        // A copy of the rule's own config, so that what the scene has set, such as
        // alwaysThrowsAtOpponent, stays. Equal limits below keep the interval constant.
        const auto config = std::make_shared<ShakeItOffGameConfig>(*Find<ShakeItOffGameRule>()->config);
        config->spawnIntervalMinimum = config->spawnIntervalMaximum = spawnInterval;
        config->normalNodeKeys = {NodeKey::LeftWrist};
        config->hardNodeKeys = {};
        Find<ShakeItOffGameRule>()->config = config;
        if (isRightPlayerAChild)
            Resize(1, 0.7f, 1);
        else
            bodies[1].reset();
        PutHand(0, NodeKey::LeftHand, wrist);
        Start();
    }

    // Swings the hand 0.12 to either side, 0.1 seconds each, for 16 swings or 1.6 seconds at most.
    // The hand then goes back to the middle, so that the next shake starts from the same place.
    // False if the burr still holds.
    bool ShakeUntilItLetsGo(int playerIndex, const StickyAttacker& burr) {
        const glm::vec2 middle = (*bodies[playerIndex])[Pose::kLeftWristNodeIndex];
        for (int swing = 0; swing < 16 && burr.state() == StickyAttackerState::AttachedToTarget; ++swing)
            MoveHand(playerIndex, NodeKey::LeftHand, middle + glm::vec2(swing % 2 ? 0.12f : -0.12f, 0), 0.1f);
        PutHand(playerIndex, NodeKey::LeftHand, middle);
        return burr.state() == StickyAttackerState::DetachedFromInitialTarget;
    }

    const glm::vec2 wrist {-0.6f, 1};
};

TEST_F(ShakeItOffTest, ABurrIsWorthLessWithEverySecond) {
    PlayWithOneNode(2);
    Run(2.4f);
    ASSERT_TRUE(ShakeUntilItLetsGo(0, *Find<StickyAttacker>()));
    EXPECT_EQ(Scores()[0], 7);

    // The second burr sits on the only node until it is worth nothing, so the score stays at 7.
    Run(12);
    ASSERT_EQ(FindAll<StickyAttacker>().size(), 1u) << "the next has taken its node";
    ASSERT_TRUE(ShakeUntilItLetsGo(0, *Find<StickyAttacker>()));
    EXPECT_EQ(Scores(), (std::array {7, 0}));
}

TEST_F(ShakeItOffTest, ASlowCameraSeesEveryJolt) {
    PlayWithOneNode(2);
    for (const int framesApart : {2, 3, 4, 6}) {
        framesPerPose = framesApart;
        const auto sticks = [](const Ref<StickyAttacker>& burr) {
            return burr->state() == StickyAttackerState::AttachedToTarget;
        };
        ASSERT_TRUE(RunUntil([&] { return std::ranges::any_of(FindAll<StickyAttacker>(), sticks); }, 3));
        // Kept in a variable, because find_if returns an iterator into it. Burrs shaken off
        // earlier may still be there, so one that sticks is picked.
        const std::vector burrs = FindAll<StickyAttacker>();
        EXPECT_TRUE(ShakeUntilItLetsGo(0, **std::ranges::find_if(burrs, sticks))) << framesApart;
    }
}

TEST_F(ShakeItOffTest, AFlyingBurrCostsTheOtherPlayerAndLeavesNoNodeBehind) {
    PlayWithOneNode(1);
    Run(0.3f);
    const Ref<StickyAttacker> burr = Find<StickyAttacker>();
    ASSERT_TRUE(ShakeUntilItLetsGo(0, *burr));
    const int earned = Scores()[0];

    bodies[1] = Standing(0.89f);
    // Stopped and put on the right player's wrist, so that the hit does not depend on how the burr
    // flew.
    burr->object().Find<RigidBody>()->Stop();
    burr->transform().SetPosition({(*bodies[1])[Pose::kLeftWristNodeIndex], 0});
    Run(0.2f);
    ASSERT_EQ(Scores(), (std::array {earned, -20}));

    // The right player's own burrs find no room meanwhile.
    Run(2);
    // The same burr now sticks to player 1 and earns 2 when it is shaken off: -20 becomes -18.
    ASSERT_TRUE(ShakeUntilItLetsGo(1, *burr));
    EXPECT_EQ(Scores()[1], -18);
    burr->object().Destroy();
    Run(1.2f);
    EXPECT_EQ(FindAll<StickyAttacker>().size(), 2u) << "one for each player";
}

TEST_F(ShakeItOffTest, ABurrFliesLowerAndFartherToAChild) {
    constexpr glm::vec2 leastVelocityToAnAdult(2, 4);
    PlayWithOneNode(2, true);
    Run(1);
    const Ref<StickyAttacker> burr = FindAll<StickyAttacker>().at(0);
    ASSERT_TRUE(ShakeUntilItLetsGo(0, *burr));
    const glm::vec2 velocity = burr->object().Find<RigidBody>()->velocity();
    // ShakeDetector gives at least (2, 4), so a y below 3.7 shows that the throw is adjusted for
    // the smaller player.
    EXPECT_GT(velocity.x, leastVelocityToAnAdult.x + 0.1f);
    EXPECT_LT(velocity.y, leastVelocityToAnAdult.y - 0.3f);
}

TEST(ShakeDetector, AsksForJoltsThatGoOnAndLessOfHardNodes) {
    struct Case {
        const char* jolts; // a sign for each pose, 25 a second
        float force;
        bool isHardNode;
        bool letsGo;
    };
    TestWorld world;
    const auto pose = std::make_shared<Pose>();
    pose->pixelsPerInch = 4;
    // The pose halves each force: 100 gives 50, 99 gives 49.5, and 33 gives 16.5, above the 16 of
    // a hard node. The gaps in "x..x..x..x" are short enough to go on. In "xx.....xxx" the wait
    // from 0.04 is too long at 0.16, and the new shake from 0.28 is only 0.08 seconds old at the
    // end.
    for (const Case& test : {Case {"xxxxxxxxxx", 100, false, true}, Case {"xxxxxxxxxx", 99, false, false},
             Case {"xxxxxxxxxx", 33, true, true}, Case {"x..x..x..x", 100, false, true},
             Case {"xx.....xxx", 100, false, false}}) {
        ShakeDetector detector;
        detector.isHardNode = test.isHardNode;
        std::optional<glm::vec2> velocity;
        for (int frame = 0; test.jolts[frame] && !velocity; ++frame) {
            detector.UpdateState(
                {pose, frame * 0.04, 1}, {test.jolts[frame] == 'x' ? test.force : 0, 0}, {-9, 0});
            velocity = detector.BreakJointWithVelocity(1, frame * 0.04);
        }
        EXPECT_EQ(velocity, test.letsGo ? std::optional(glm::vec2(-5, 4)) : std::nullopt)
            << test.jolts << test.force;
    }
}

} // namespace Bomblin::ShakeItOff
