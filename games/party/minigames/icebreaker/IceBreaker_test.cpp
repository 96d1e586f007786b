/*
 * Plays the ice game with simulated bodies and checks the scores that swings of different speeds
 * bring. The fixture loads the game, cuts it down to one block for each player and lets the blocks
 * settle; Swing then strikes a block at a chosen speed. A test that needs another body or nose
 * sets it before the fixture starts play.
 */
#include "games/party/minigames/icebreaker/IceBreaker.h"

#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/minigames/icebreaker/IceBlock.h"
#include "games/party/minigames/icebreaker/IceBreakerGameConfig.h"
#include "games/party/minigames/icebreaker/IceBreakerGameRule.h"
#include "games/party/minigames/icebreaker/PlayerIcePick.h"
#include "games/party/testing/MinigameTest.h"

#include <gtest/gtest.h>

#include <array>
#include <memory>

namespace Bomblin::IceBreaker {

using Key = CustomLabel::Key;

class IceBreakerTest : public MinigameTest {
protected:
    // One block for each player, which has come to rest when play begins.
    void PlayWithOneBlockEach() {
        Load(Describe());
        // The rule holds its config as const, so the test changes a copy and hands that over. This
        // has to happen before Start for the game to begin with one block each.
        const auto config = std::make_shared<IceBreakerGameConfig>(*Find<IceBreakerGameRule>()->config);
        config->iceBlockCount = 1;
        Find<IceBreakerGameRule>()->config = config;
        for (const int playerIndex : bothPlayers)
            for (const Key hand : bothHands)
                PutHand(playerIndex, hand, {SideOf(playerIndex) * 0.2f, 1.6f});
        Start();
        Run(2);
    }

    // Lifts the hand to 0.8 above the block, then brings it down to 0.1 above it. That is a way of
    // 0.7, so at speed 5 the stroke takes 0.14 s. Finding the block by player index works because
    // there is one block for each player.
    void Swing(int playerIndex, float speed) {
        constexpr float way = 0.6f;
        const glm::vec2 target = FindAll<IceBlock>().at(playerIndex)->transform().position();
        MoveHand(playerIndex, Key::LeftHand, target + glm::vec2(0, way + 0.2f), 0.5f);
        MoveHand(playerIndex, Key::LeftHand, target + glm::vec2(0, 0.1f), (way + 0.1f) / speed);
        Run(0.2f);
    }
};

// Both thresholds are exclusive: an impulse of exactly 0.1 does nothing, and one of exactly 5
// still does 1.
TEST(IceBreakerGameConfig, CountsOnlyImpulsesAboveItsThresholds) {
    const IceBreakerGameConfig config;
    for (const auto& [impulse, damage] : {std::pair(0.1f, 0), {0.11f, 1}, {5.f, 1}, {5.01f, 2}})
        EXPECT_EQ(config.DamageOf(impulse), damage) << impulse;
}

TEST_F(IceBreakerTest, HarderSwingsDoMoreUntilAllIceIsGone) {
    PlayWithOneBlockEach();
    Swing(1, 0.3f);
    EXPECT_EQ(Scores(), (std::array {0, 0})) << "a touch";
    Swing(1, 1.6f);
    EXPECT_EQ(Scores(), (std::array {0, 1}));

    Swing(0, 5);
    Swing(0, 5);
    EXPECT_EQ(Scores(), (std::array {4, 1}));
    EXPECT_TRUE(core().IsPlaying());
    // Two swings took 2 each, so this one finds a single hit point left and scores 1, not 2: 2 + 2
    // + 1 = 5. The game ends at once, without waiting for the other player's ice.
    Swing(0, 5); // at the last hit point
    EXPECT_EQ(Scores(), (std::array {5, 1}));
    EXPECT_FALSE(core().IsPlaying());
    EXPECT_EQ(FindAll<IceBlock>().at(0)->state(), IceBlock::State::Disabled);
}

// The low nose makes player 0 small. The same speed of 0.8 then does damage for them and none for
// the other player.
TEST_F(IceBreakerTest, ASmallPlayersSlowerSwingsCountAsMuch) {
    PutNose(0, {-0.89f, 1});
    PlayWithOneBlockEach();
    for (const int playerIndex : bothPlayers)
        Swing(playerIndex, 0.8f);
    EXPECT_EQ(Scores(), (std::array {1, 0}));
}

TEST_F(IceBreakerTest, APickThatTremblesOnTheIceDoesNothing) {
    PlayWithOneBlockEach();
    glm::vec2 top = FindAll<IceBlock>().at(0)->transform().position();
    top.y += 0.2f;
    MoveHand(0, Key::LeftHand, top + glm::vec2(0, 0.12f), 1.5f);
    // The hand jumps 0.12 in a thirtieth of a second, or 3.6 units a second. That is faster than
    // the swing of 1.6 that scores elsewhere, so speed alone must not be enough.
    for (int pose = 0; pose < 30; ++pose) {
        PutHand(0, Key::LeftHand, top + glm::vec2(0, pose % 2 == 0 ? 0 : 0.12f));
        Run(1 / 30.f);
    }
    EXPECT_EQ(Scores(), (std::array {0, 0}));
}

TEST_F(IceBreakerTest, PicksStayOnTheirHalfAndSpareOthersBlocks) {
    PlayWithOneBlockEach();
    MoveHand(0, Key::LeftHand, {0.9f, 1.5f}, 0.3f);
    Run(0.3f);
    EXPECT_NEAR(Find<PlayerIcePick>()->transform().position().x, 0, 0.02f);

    // The block that player 0 strikes now belongs to player 1. A swing at speed 5 would otherwise
    // do 2, but here it scores for neither.
    Find<IceBlock>()->playerIndex = 1;
    Swing(0, 5);
    EXPECT_EQ(Scores(), (std::array {0, 0}));
}

} // namespace Bomblin::IceBreaker
