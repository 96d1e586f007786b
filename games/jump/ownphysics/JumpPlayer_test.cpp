#include "games/jump/ownphysics/JumpPlayer.h"

#include "engine/scene/Ref.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/jump/detection/PoseNodeHorizontalPositionTracker.h"
#include "games/jump/ownphysics/JumpItems.h"
#include "games/jump/testbed/JumpTestbeds.h"
#include "pose/CvDetectionManager.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/testing/TestPoses.h"

#include <gtest/gtest.h>

#include <string>

namespace BunnyHop {

struct OwnPhysics : TestGameScene {
    OwnPhysics() : TestGameScene(AddJumpTestbeds) {
        LeaveOutDetection();
        person.frameSeconds = 0.04f;
        Load("ZedudeJumpOwnPhysics");
        player = Find<JumpPlayer>();
    }

    glm::vec2 position() const { return player->transform().position(); }

    Ref<JumpPlayer> player;
};

TEST_F(OwnPhysics, AJumpClimbsALineAndOneAskedForBeforeTheLandingFollowsIt) {
    EXPECT_TRUE(player->TryJump());
    person.Wait(0.2f);
    EXPECT_FALSE(player->TryJump()); // too early
    person.Wait(1);
    EXPECT_FALSE(player->InAir());
    EXPECT_NEAR(position().y, 0.6f, 0.03f);
    EXPECT_EQ(player->point(), 1);

    player->TryJump();
    person.Wait(0.56f);
    player->TryJump();
    person.Wait(1.2f);
    EXPECT_NEAR(position().y, 1.6f, 0.03f);
}

TEST_F(OwnPhysics, BothWaysOfSteeringReachThePlayersPlace) {
    using enum JumpPlayer::HorizontalControlType;
    for (const auto& [type, x] : {std::pair {SpringJointAffector, 0.6}, {SmoothDamping, -0.5}}) {
        player->horizontalControlType = type;
        player->poseNodeHorizontalPositionTracker->xPos = x;
        person.Wait(1);
        EXPECT_NEAR(position().x, x, 0.05) << int(type);
    }
}

TEST_F(OwnPhysics, FitnessMovesJumpOnlyWhileTheyAreChosen) {
    const auto move = [] { Find<CvDetectionManager>()->captureFitnessMoveDetection.Raise({}); };
    person.Tap("Collision");
    person.Tap("Fitness");
    move();
    EXPECT_FALSE(player->firstJump);
    person.Tap("Collision");
    move();
    EXPECT_TRUE(player->firstJump);
}

TEST_F(OwnPhysics, TheMapGivesEachPieceByItsNeighbours) {
    std::string lowestLines;
    for (const auto& piece : ActiveScene().FindNamed("Level")->children())
        if (piece->tag == "JumpPlatform" && piece->name != "Floor" && piece->transform().position().y < 2.2f)
            lowestLines += piece->name.front();
    EXPECT_EQ(lowestLines, "LMMMRLMRLMRLMMMRSS");
    EXPECT_NEAR(Find<JumpGoal>()->transform().position().y, 14.8f, 1e-3f);
}

} // namespace BunnyHop
