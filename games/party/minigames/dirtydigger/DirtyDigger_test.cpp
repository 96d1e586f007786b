/*
 * Plays the complete minigame with simulated keys, nose and hand. The tests check how fast digging
 * can go, which treasure pays whom, and how often each kind is buried.
 */
#include "games/party/minigames/dirtydigger/DirtyDigger.h"

#include "engine/scene/SceneObject.h"
#include "engine/testing/TestInput.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/dirtydigger/CaveMap.h"
#include "games/party/minigames/dirtydigger/DiggerAvatarBehaviour.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameRule.h"
#include "games/party/minigames/dirtydigger/InteractableBlock.h"
#include "games/party/testing/MinigameTest.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>

namespace Bomblin::DirtyDigger {

class DirtyDiggerTest : public MinigameTest {
protected:
    DirtyDiggerTest() {
        Play(Describe());
        // Time for the diggers to drop onto the floor of the shaft, which already counts as its
        // first hit.
        Run(1);
    }

    static CaveMap& cave(int playerIndex) {
        return *Find<DirtyDiggerGameRule>()->playerAvatars[playerIndex]->caveMap;
    }
    static std::array<int, playerCount> Depths() { return {cave(0).depth(), cave(1).depth()}; }

    void Punch(const InteractableBlock& block, int times) {
        const glm::vec2 target = block.transform().position();
        for (int punch = 0; punch < times; ++punch) {
            // The second position is far above the block, so that the next pass begins a new
            // touch.
            for (const glm::vec2 position : {target, glm::vec2(target.x, 1.5f)}) {
                PutHand(0, CustomLabel::Key::LeftHand, position);
                Run(0.1f);
            }
        }
    }

    TestInput input;
};

TEST_F(DirtyDiggerTest, KeysAndJumpsDigAtALimitedPace) {
    // The taps are 0.2 seconds apart, well within the cooldown of 0.84.
    for (int press = 0; press < 3; ++press) { // which is one jump
        input.Tap(Key::J);
        Run(0.2f);
    }
    Run(1);
    EXPECT_EQ(Depths(), (std::array {0, 0}));
    input.Tap(Key::J);
    Run(1);
    EXPECT_EQ(Depths(), (std::array {1, 0})) << "at the third landing, with that of the start";

    for (int jump = 0; jump < 4; ++jump) {
        // One jump takes 0.2 + 1.3 = 1.5 seconds, which is longer than the cooldown, so none of
        // the four is refused.
        for (const auto& [noseY, seconds] : {std::pair(1.55f, 0.2f), {1.38f, 1.3f}}) {
            PutNose(1, {0.89f, noseY});
            Run(seconds);
        }
    }
    EXPECT_EQ(Depths(), (std::array {1, 2}));
    // The earth slides up instead of the digger moving down, so it still stands at its starting
    // height of about 0.64.
    EXPECT_NEAR(Find<DiggerAvatarBehaviour>()->transform().position().y, 0.64f, 0.03f);
}

TEST_F(DirtyDiggerTest, TreasureInTheTopRowPaysTheOwnerOfItsCaveOnce) {
    const auto top = cave(1).rows[0]->FindAllInChildren<InteractableBlock>();
    const Ref<InteractableBlock> deeper = cave(1).rows[1]->FindInChildren<InteractableBlock>();
    // By index, 5 is the gem with 20 points, 0 is plain earth and 3 is the coin.
    top[0]->SetBlockValueIndex(5);
    top[1]->SetBlockValueIndex(0);
    deeper->SetBlockValueIndex(3);

    Punch(*top[1], 3);
    Punch(*deeper, 3);
    // Two punches only crack it, so there are no points yet.
    Punch(*top[0], 2);
    EXPECT_EQ(Scores(), (std::array {0, 0}));
    // The first of these is the third punch and breaks it; the other three meet a disabled
    // collider. Player 0's hand does the punching, yet player 1 is paid.
    Punch(*top[0], 4);
    EXPECT_EQ(Scores(), (std::array {0, 20}));
}

TEST_F(DirtyDiggerTest, TreasureIsBuriedByItsWeight) {
    const auto blocks = ActiveScene().FindAllInChildren<InteractableBlock>(Search::InactiveToo);
    const auto plain =
        std::ranges::count(blocks, 0, [](const auto& block) { return block->BlockValue().pointValue; });
    // Two caves with 30 rows of four such blocks make 240, for which 0.1 is about three standard
    // deviations.
    EXPECT_NEAR(double(plain) / double(blocks.size()), 10. / 21, 0.1);
}

} // namespace Bomblin::DirtyDigger
