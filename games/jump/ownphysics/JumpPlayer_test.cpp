/*
 * Plays the whole testbed scene with a simulated person and checks what its parts do together:
 * jumps, steering, detectors, the spring, the ferry and the fairground. The fixture loads the
 * scene for each test and keeps the player; the tests then move time on with person.Wait and read
 * positions or states. Detection is left out, so poses are set and detector events are raised by
 * hand.
 */
#include "games/jump/ownphysics/JumpPlayer.h"

#include "engine/physics/SpringJoint.h"
#include "engine/scene/Ref.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/jump/detection/PoseNodeHorizontalPositionTracker.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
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
    // The floor's 0.1 and one line of 0.5.
    EXPECT_NEAR(position().y, 0.6f, 0.03f);
    EXPECT_EQ(player->point(), 1);

    player->TryJump();
    person.Wait(0.56f);
    // The landing comes about 0.7 s after the take-off, so this request waits 0.14 s, less than
    // the 0.25 s allowed. The one made at 0.2 s above had grown too old.
    player->TryJump();
    person.Wait(1.2f);
    EXPECT_NEAR(position().y, 1.6f, 0.03f);
}

TEST_F(OwnPhysics, BothWaysOfSteeringReachThePlayersPlace) {
    using enum JumpPlayer::HorizontalControlType;
    // Keyboard steering is left out, as it ignores the pose. The goal is not rounded, because the
    // scene gives the player no manager.
    for (const auto& [type, x] : {std::pair {SpringJointAffector, 0.6}, {SmoothDamping, -0.5}}) {
        player->horizontalControlType = type;
        player->poseNodeHorizontalPositionTracker->xPos = x;
        person.Wait(1);
        EXPECT_NEAR(position().x, x, 0.05) << int(type);
    }
}

TEST_F(OwnPhysics, FitnessMovesJumpOnlyWhileTheyAreChosen) {
    const auto move = [] { Find<CvDetectionManager>()->captureFitnessMoveDetection.Raise({}); };
    // Two taps go once round, back to detection by collision, where a fitness move does nothing.
    person.Tap("Collision");
    person.Tap("Fitness");
    move();
    EXPECT_FALSE(player->firstJump);
    person.Tap("Collision");
    move();
    EXPECT_TRUE(player->firstJump);
}

TEST_F(OwnPhysics, TheSpringThatSteersIsSoftForAMomentAfterALanding) {
    const SpringJoint& spring = *Find<SpringJoint>();
    const JumpDetectionConfig& jumps =
        spring.object().FindInChildren<VelocityBasedJumpDetector>()->jumpDetectionConfigs.front();
    const float usual = spring.frequency;
    person.WaitForFrame();
    jumps.onFallDetected.Raise();
    jumps.onFallDetected.Raise(); // has its turn after the first
    // The first softening lasts 0.3 s and the second follows it, so at 0.5 s the spring is still
    // soft and at 0.7 s it is not.
    person.Wait(0.5f);
    EXPECT_LT(spring.frequency, usual);
    person.Wait(0.2f);
    EXPECT_EQ(spring.frequency, usual);

    jumps.onFallDetected.Raise();
    EXPECT_LT(spring.frequency, usual);
    jumps.onJumpDetected.Raise({});
    EXPECT_EQ(spring.frequency, usual);
}

TEST_F(OwnPhysics, TheFerryCarriesItsPassengerAsFarAsItGoes) {
    const Transform& ferry = ActiveScene().FindNamed("Ferry")->transform();
    const Transform& passenger = ActiveScene().FindNamed("Passenger")->transform();
    person.Wait(0.5f);
    const float place = passenger.position().x - ferry.position().x;
    person.Wait(1.5f);
    // It starts at -1.6, so it has gone more than 0.2 with the passenger's offset unchanged.
    EXPECT_GT(ferry.position().x, -1.4f);
    EXPECT_NEAR(passenger.position().x - ferry.position().x, place, 0.001f);
}

TEST_F(OwnPhysics, TheFairgroundBouncesFeedsAndTurns) {
    const auto goTo = [this](const char* name) {
        const glm::vec3 place = ActiveScene().FindNamed(name)->transform().position();
        // The pose goes along, or the steering would pull the player back to where it was.
        player->poseNodeHorizontalPositionTracker->xPos = place.x;
        player->transform().SetPosition(place);
    };
    goTo("Mushroom");
    person.Wait(1);
    EXPECT_EQ(player->point(), 1); // the cherries above it
    EXPECT_FALSE(player->isBoosted());
    goTo("golden-carrot");
    person.Wait(0.1f);
    EXPECT_TRUE(player->isBoosted());

    const Transform& cabin = Find<JumpFerrisWheel>()->cabins[0].container->transform();
    const glm::vec3 before = cabin.position();
    person.Wait(0.5f);
    // The cabins hang still until the player is in the entrance.
    EXPECT_LT(glm::distance(cabin.position(), before), 0.01f);
    goTo("Entrance");
    person.Wait(1);
    EXPECT_GT(glm::distance(cabin.position(), before), 0.1f);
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
