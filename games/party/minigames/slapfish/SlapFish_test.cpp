/*
 * Tests the scoring in the played scene, with fish placed by hand. The fixture starts the game and
 * stops both barrels, so that no other fish can score; AddFish then hangs a fish in the air, and
 * MoveHand sweeps a hand through it. Player 0 stands on the side where x is negative.
 */
#include "games/party/minigames/slapfish/SlapFish.h"

#include "engine/physics/RigidBody.h"
#include "engine/scene/Ref.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"
#include "games/party/minigames/slapfish/FishSpawnManager.h"
#include "games/party/minigames/slapfish/SlapFishGameConfig.h"
#include "games/party/minigames/slapfish/SlapFishGameRule.h"
#include "games/party/testing/MinigameTest.h"
#include "pose/body/Pose.h"

#include <gtest/gtest.h>

#include <array>
#include <memory>

namespace Bomblin::SlapFish {

using Key = CustomLabel::Key;

class SlapFishTest : public MinigameTest {
protected:
    SlapFishTest() {
        Play(Describe());
        for (const int playerIndex : bothPlayers)
            Find<SlapFishGameRule>()->spawnManagers[playerIndex]->EndGame();
        Run(0.1f);
    }

    // One that hangs in the air until it is slapped.
    static FishBehaviour& AddFish(int playerIndex, glm::vec2 position) {
        const FishSpawnManager& barrel = *Find<SlapFishGameRule>()->spawnManagers[playerIndex];
        FishBehaviour& fish = barrel.fishTemplate.InstantiateAt({position, 0});
        fish.gameConfig = std::make_shared<SlapFishGameConfig>(
            SlapFishGameConfig {.initialVelocity = 0, .initialVelocityDelta = 0, .fishTimeSlowScale = 0});
        fish.SetConfig({barrel.opponentHeadCollider, playerIndex});
        return fish;
    }

    // The hand waits outside the fish and then sweeps inwards: for player 0 from x -0.8 through
    // the fish at -0.4 to -0.15, which drives it towards the other head at nose height.
    void SlapAtTheOtherHead(int playerIndex) {
        const float side = SideOf(playerIndex);
        const float height = (*bodies[0])[Pose::kNoseNodeIndex].y;
        MoveHand(playerIndex, Key::LeftHand, {side * 0.8f, height}, 0.1f);
        Run(0.3f);
        const Ref fish = AddFish(playerIndex, {side * 0.4f, height});
        MoveHand(playerIndex, Key::LeftHand, {side * 0.15f, height}, 0.2f);
        MoveHand(playerIndex, Key::LeftHand, {side * 0.8f, 0.7f}, 0.1f);
        Run(0.5f);
        // A fish left over could score again during the next call.
        fish->object().DestroyNow();
    }
};

// Player 0's first slap earns 10 and costs player 1 20 points. The second finds that head still
// stunned, so it costs nothing more. Player 1 then slaps while stunned for 5, giving -15, and hits
// player 0, giving 0. After 3 seconds the stuns are over, and the last slap makes 10 and -35.
TEST_F(SlapFishTest, AFishOnTheHeadCostsPointsAndStuns) {
    SlapAtTheOtherHead(0);
    EXPECT_EQ(Scores(), (std::array {10, -20}));
    SlapAtTheOtherHead(0);
    EXPECT_EQ(Scores(), (std::array {20, -20})) << "while stunned";
    SlapAtTheOtherHead(1);
    EXPECT_EQ(Scores(), (std::array {0, -15}));
    Run(3);
    SlapAtTheOtherHead(0);
    EXPECT_EQ(Scores(), (std::array {10, -35}));
}

// The first fish flies at player 1's head without a slap and costs nothing. Then player 0's hand
// waits beyond the middle, at x 0.05, and its sweep through a fish there earns nothing.
TEST_F(SlapFishTest, OnlySlappedFishHurtAndOnlyHandsOnTheirHalfSlap) {
    AddFish(0, {0.4f, 1.38f}).object().Find<RigidBody>()->SetVelocity({2, 0});
    Run(0.6f);

    MoveHand(0, Key::LeftHand, {0.05f, 1}, 0.2f);
    Run(0.2f);
    AddFish(0, {0.05f, 1.5f});
    MoveHand(0, Key::LeftHand, {0.05f, 1.8f}, 0.3f);
    EXPECT_EQ(Scores(), (std::array {0, 0}));
}

TEST_F(SlapFishTest, AFishInSlowTimeIsSlowerAndHeavier) {
    FishBehaviour& fish = AddFish(0, {-0.9f, 1});
    RigidBody& body = *fish.object().Find<RigidBody>();
    body.SetVelocity({1, 0});
    // Scales count from normal time and do not multiply up: after 0.5 and then 0.25 the speed is
    // 0.25, not 0.125, and the mass 4, not 8.
    for (const float timeScale : {0.5f, 0.25f}) {
        fish.SetTimeScale(timeScale);
        EXPECT_FLOAT_EQ(body.velocity().x, timeScale);
        EXPECT_FLOAT_EQ(body.mass, 1 / timeScale);
    }
}

TEST_F(SlapFishTest, EachFishPaysOnceWhenTheHandMoves) {
    for (const Key hand : bothHands)
        PutHand(0, hand, {hand == Key::LeftHand ? -0.3f : -1.5f, 1});
    Run(0.5f);
    FishBehaviour& fish = AddFish(0, {-0.9f, 1});
    fish.object().Find<RigidBody>()->SetVelocity({0.8f, 0});
    // The fish drifts from x -0.9 to the hand waiting at -0.3; touching a still hand is no slap.
    Run(0.6f);
    EXPECT_FALSE(fish.IsAttacking());
    EXPECT_EQ(Scores(), (std::array {0, 0})) << "it came to rest on the hand";
    MoveHand(0, Key::LeftHand, {-0.9f, 1}, 0.3f);
    EXPECT_TRUE(fish.IsAttacking());
    EXPECT_EQ(Scores(), (std::array {10, 0}));
    // Sent back towards the hand, the same fish earns nothing more.
    fish.object().Find<RigidBody>()->SetVelocity({3, 0});
    MoveHand(0, Key::LeftHand, {-1.2f, 1}, 0.2f);
    MoveHand(0, Key::LeftHand, {-0.3f, 1}, 0.3f);
    EXPECT_EQ(Scores(), (std::array {10, 0}));
}

} // namespace Bomblin::SlapFish
