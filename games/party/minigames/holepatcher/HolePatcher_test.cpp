/*
 * Plays rounds in simulated time and checks how long patching takes, how cracks spread and stop,
 * that they suit the size of a body, and when an unseen hand is dropped. Two tests place the hand
 * colliders directly through PlayWithAtMost and Touch; the others let simulated bodies play.
 */
#include "games/party/minigames/holepatcher/HolePatcher.h"

#include "engine/core/Rect.h"
#include "engine/scene/Ref.h"
#include "games/party/minigames/holepatcher/GlassCrackQuadrantSpawnManager.h"
#include "games/party/minigames/holepatcher/GlassCrackTarget.h"
#include "games/party/minigames/holepatcher/HolePatcherGameConfig.h"
#include "games/party/minigames/holepatcher/HolePatcherGameRule.h"
#include "games/party/testing/MinigameTest.h"

#include <gtest/gtest.h>

#include <array>
#include <memory>
#include <set>

namespace Bomblin::DerivoduVevuv {

class HolePatcherTest : public MinigameTest {
protected:
    // The test moves the hands' colliders itself.
    void PlayWithAtMost(int cracks) {
        Load(Describe());
        // Without bodies, no detected pose moves the colliders away from where Touch puts them.
        bodies = {};
        const auto config = std::make_shared<HolePatcherGameConfig>(*rule().config);
        config->maximumCracksPerPlayer = cracks;
        // The stamps of unseen hands stay at 0, so with the usual half second OnFrame would switch
        // off a touching hand at once.
        config->poseColliderExpiryTime = 1000;
        // The rule and both spawners must share the new settings, and get them before Start.
        rule().config = spawner(0).config = spawner(1).config = config;
        Start();
        Run(0.05f);
    }

    static HolePatcherGameRule& rule() { return *Find<HolePatcherGameRule>(); }
    static GlassCrackQuadrantSpawnManager& spawner(int playerIndex) {
        return *rule().playerSpawnManagers[playerIndex];
    }

    static void Touch(int playerIndex, int side, const GlassCrackTarget& crack) {
        rule().handColliders[playerIndex][side]->transform().SetPosition(crack.transform().position());
        rule().handColliders[playerIndex][side]->SetActive(true);
    }

    static void Lift(int playerIndex, int side) { rule().handColliders[playerIndex][side]->SetActive(false); }
};

TEST_F(HolePatcherTest, PatchingTakesThreeSecondsOfItsOwnersHandsInAll) {
    PlayWithAtMost(1);
    const Ref<GlassCrackTarget> crack = spawner(0).liveTargets().at(0);
    // The other player's hand must not help: 4 seconds at full flow cost 4 * 3 = 12 points, so
    // both players stand at 88.
    Touch(1, 0, *crack);
    Run(4);
    EXPECT_EQ(Scores(), (std::array {88, 88}));

    // Two hands patch no faster than one: 1 second with both and 0.5 with the last make 1.5 of the
    // 3 seconds. The 2 seconds without a hand must not undo that progress.
    Touch(0, 0, *crack);
    Touch(0, 1, *crack);
    Run(1);
    Lift(0, 0);
    Run(0.5f);
    Lift(0, 1);
    Run(2);
    EXPECT_NEAR(crack->currentFlowRatePercentageOfMaximum(), 0.125f, 0.02f);

    const int quadrant = crack->config().quadrantIndex;
    Touch(0, 0, *crack);
    // Brings the total to 2.9 seconds, just too little; the next 0.2 pass the 3 seconds and the
    // crack is gone.
    Run(1.4f);
    EXPECT_TRUE(crack);
    Run(0.2f);
    EXPECT_FALSE(crack);
    // The next crack must already be open, and in another quadrant than the one just patched.
    EXPECT_NE(spawner(0).liveTargets().at(0)->config().quadrantIndex, quadrant);
}

TEST_F(HolePatcherTest, FourCracksFloodAPortholeAndNoneComeAfterTheEnd) {
    PlayWithAtMost(4);
    Run(13);
    std::set<int> quadrants;
    for (const Ref<GlassCrackTarget>& crack : spawner(1).liveTargets()) {
        quadrants.insert(crack->config().quadrantIndex);
        EXPECT_TRUE((Rect {{0.24f, 0.4f}, {1.51f, 1.2f}}).Contains(crack->transform().position()))
            << "who has not been seen may be a child";
    }
    // Duplicates fall together in the set, so a size of 4 means that no two cracks share a
    // quadrant.
    EXPECT_EQ(quadrants.size(), 4u);

    ASSERT_TRUE(RunUntil([&] { return !core().IsPlaying(); }, 1));
    EXPECT_EQ(Scores(), (std::array {0, 0}));
    // Longer than the widest spawn interval of 3.5 seconds, so a spawner still at work would show
    // itself.
    Run(4);
    EXPECT_TRUE(FindAll<GlassCrackTarget>().empty());
    // However far below zero the argument lies, the interval must not shrink below
    // spawnIntervalAtEnd.
    EXPECT_FLOAT_EQ(spawner(0).GetNextSpawnTime(-100), 0.75f);
}

TEST_F(HolePatcherTest, CracksAreWithinReachOfChildrenAndAdults) {
    Resize(0, 0.7f, 1);
    Play(Describe());
    std::array<float, playerCount> highest {};
    // Looks once a second and keeps the highest crack of each player, since one look could miss
    // those that come and go.
    for (int second = 0; second < 12; ++second) {
        Run(1);
        for (const int playerIndex : bothPlayers)
            for (const Ref<GlassCrackTarget>& crack : spawner(playerIndex).liveTargets())
                highest[playerIndex] = std::max(highest[playerIndex], crack->transform().position().y);
    }
    EXPECT_LT(highest[0], 1.2f);
    EXPECT_GT(highest[1], 1.25f);

    // Else a child's hand would cover several at once.
    const auto scaleOf = [](const Component& thing) { return thing.transform().localScale().x; };
    EXPECT_LT(scaleOf(*spawner(0).liveTargets().back()), 0.8f * scaleOf(*spawner(1).liveTargets().back()));
    EXPECT_LT(rule().handColliders[0][0]->transform().localScale().x, 0.8f);
}

TEST_F(HolePatcherTest, AHandStaysForHalfASecondAfterItWasSeen) {
    Play(Describe());
    Run(0.1f);
    // From here the last stamp ages: after 0.4 seconds it is still within the 0.5 allowed, after
    // 0.6 it is not.
    bodies[0].reset();
    Run(0.4f);
    EXPECT_TRUE(rule().handColliders[0][0]->IsActive());
    Run(0.2f);
    EXPECT_FALSE(rule().handColliders[0][0]->IsActive());
}

} // namespace Bomblin::DerivoduVevuv
