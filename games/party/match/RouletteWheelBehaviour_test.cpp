/*
 * Spins twelve fresh wheels and checks that each reports one index, that its place then stands
 * upright and that locked places do not come up.
 */
#include "games/party/match/RouletteWheelBehaviour.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <set>

namespace Bomblin::Landing {

TEST(RouletteWheel, TurnsOnceAndStopsWithAFreePocketUnderItsMarker) {
    TestWorld world;
    std::set<int> picks;
    for (int round = 0; round < 12; ++round) {
        RouletteWheelBehaviour& wheel = RouletteWheelBehaviour::StandardTemplate().Instantiate();
        std::vector<int> reported;
        wheel.selectedIndex.Subscribe(wheel, [&](int index) { reported.push_back(index); });
        // The locked count is still -1, so this call must return without using up the single turn.
        Forget(wheel.StartSpinning()); // before it is filled
        wheel.SetNumberOfLockedPocket(6);
        // Nine seconds outlast the four of the spin, and the repeated calls must not start
        // another.
        for (int second = 0; second < 9; ++second) {
            Forget(wheel.StartSpinning());
            world.Step(1);
        }

        ASSERT_EQ(reported.size(), 1u);
        EXPECT_NEAR(wheel.pockets[reported[0]]->transform().up().y, 1, 1e-3f);
        picks.insert(reported[0]);
        wheel.object().DestroyNow();
    }
    EXPECT_EQ(picks, (std::set {0, 1}));
}

} // namespace Bomblin::Landing
