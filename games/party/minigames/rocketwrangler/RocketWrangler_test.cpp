/*
 * Plays rounds in a simulated scene and checks lives, the size and speed of rockets, the ending
 * and the spawning of the next rocket. PlayWithNoses loads the scene, swaps the configs and
 * starts; bodies are placed, resized or removed before that, so that the round begins with them.
 * The spans given to Run depend on the default spawn interval of 3 seconds at the start.
 */
#include "games/party/minigames/rocketwrangler/RocketWrangler.h"

#include "engine/scene/Ref.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/standing/PlayerSize.h"
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameConfig.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameRule.h"
#include "games/party/testing/MinigameTest.h"
#include "media/collage/FirstToFivePartyCollage.h"

#include <gtest/gtest.h>

#include <array>
#include <memory>

namespace Bomblin::RocketWrangler {

class RocketWranglerTest : public MinigameTest {
protected:
    // All rockets hunt noses.
    void PlayWithNoses(int lives) {
        Load(Describe());
        const auto config = std::make_shared<RocketWranglerGameConfig>(RocketWranglerGameConfig {
            .numberOfLives = lives, .normalNodeKeys = {}, .hardNodeKeys = {CustomLabel::Key::Nose}});
        RocketWranglerGameRule& rule = *Find<RocketWranglerGameRule>();
        // The rule and both spawners hold separate pointers. The swap has to come after Load,
        // which makes them, and before Start, which uses them.
        rule.gameConfig = rule.spawnManagers[0]->gameConfig = rule.spawnManagers[1]->gameConfig = config;
        Start();
    }
};

TEST_F(RocketWranglerTest, ARocketThatReachesItsMarkCostsALife) {
    PutNose(1, {1.7f, 1.9f});
    PlayWithNoses(2);
    // Nobody has lost a life after 3 seconds; then player 1 loses both, and the other keeps 2.
    Run(3);
    EXPECT_EQ(Scores(), (std::array {2, 2}));
    ASSERT_TRUE(RunUntil([&] { return !core().IsPlaying(); }, 8));
    EXPECT_EQ(Scores(), (std::array {0, 2}));
    Run(0.1f);
    EXPECT_TRUE(FindAll<RocketAttacker>().empty() && FindAll<RocketTargetPoseNodeFollower>().empty());
}

TEST_F(RocketWranglerTest, RocketsAreSmallerAndSlowerAgainstAChild) {
    Resize(1, 0.7f, 1);
    PlayWithNoses(5);
    Run(9);
    // A zero stays for a player without a rocket, and the ratios below then fail.
    std::array<float, playerCount> speeds {}, sizes {};
    for (const Ref<RocketAttacker>& rocket : FindAll<RocketAttacker>()) {
        speeds[rocket->config().playerIndex] = rocket->config().velocity;
        sizes[rocket->config().playerIndex] = rocket->transform().localScale().x;
    }
    EXPECT_NEAR(speeds[1] / speeds[0], 0.7f, 0.05f);
    EXPECT_NEAR(sizes[1] / sizes[0], 0.7f, 0.05f);
}

TEST_F(RocketWranglerTest, AllCountAsAdultsWhereNobodyIsMeasured) {
    Resize(1, 0.7f, 1);
    Load(Describe());
    // The smaller body of player 1 must make no difference once the size object is gone.
    core().playerSize->Destroy();
    Start();
    Run(4);
    for (const Ref<RocketAttacker>& rocket : FindAll<RocketAttacker>()) {
        EXPECT_EQ(rocket->transform().localScale().x, 1);
        EXPECT_NEAR(rocket->config().velocity, 0.35f, 0.02f);
    }
}

TEST_F(RocketWranglerTest, TwoLastHitsAtOnceEndOneGame) {
    PlayWithNoses(1);
    ASSERT_TRUE(RunUntil([&] { return !core().IsPlaying(); }, 8));
    RunToTheEnd();
    EXPECT_EQ(FirstToFivePartyCollage::GetThumbnailComponents().size(), 1u);
}

TEST_F(RocketWranglerTest, ARocketThatCrashesWhileItHuntsMakesRoomForTheNext) {
    bodies[1].reset();
    PlayWithNoses(5);
    Run(3.2f);
    const Ref<RocketAttacker> rocket = Find<RocketAttacker>();
    ASSERT_EQ(rocket->state(), RocketAttackerState::Live);
    // Far off to the side, so that the rocket meets the boundary and not its mark.
    rocket->transform().SetPosition({-2.2f, 1, 0});
    Run(0.1f);
    EXPECT_EQ(rocket->state(), RocketAttackerState::DestroyedByHitBoundary);
    // The crashed rocket is still there beside its successor. Within 1.8 seconds it is gone, and
    // the Ref to it turns empty.
    EXPECT_EQ(FindAll<RocketAttacker>().size(), 2u);
    Run(1.8f);
    EXPECT_FALSE(rocket);
    EXPECT_EQ(Scores(), (std::array {5, 5}));
}

} // namespace Bomblin::RocketWrangler
