/*
 * Plays the egg game with noses put at chosen heights and checks how much money each squat, egg
 * and basket brings. The scene tests load the game, slow down its supply of baskets and clear the
 * belts, so that a change of the score comes from what the test itself did. Money is read before
 * and after, since it adds up within a test. The last two tests need no game: they check the squat
 * area and the belt speed by their numbers.
 */
#include "games/party/minigames/eggdrop/EggDrop.h"

#include "engine/core/Rect.h"
#include "engine/motion/Curve.h"
#include "engine/scene/Ref.h"
#include "engine/testing/TestWorld.h"
#include "games/party/minigames/eggdrop/ConveyorBelt.h"
#include "games/party/minigames/eggdrop/EggDropBasketBehaviour.h"
#include "games/party/minigames/eggdrop/EggDropBasketConfig.h"
#include "games/party/minigames/eggdrop/EggDropGameRule.h"
#include "games/party/minigames/eggdrop/SquatBodyAreaTarget.h"
#include "games/party/testing/MinigameTest.h"
#include "games/party/testing/TestPoseFeed.h"

#include <gtest/gtest.h>

#include <array>
#include <optional>

namespace Bomblin::EggDrop {

class EggDropTest : public MinigameTest {
protected:
    // The players have been measured, and no baskets come but the test's own.
    void PlayWithEmptyBelts() {
        Load(Describe());
        // At 100 seconds between pairs, no further pair disturbs a test; the loop below clears
        // what has come in the first 2.1 seconds.
        Find<EggDropGameRule>()->spawnRateCurve = Curve::Straight({{0, 100}, {1, 100}});
        Start();
        Run(2.1f);
        for (const auto& basket : FindAll<EggDropBasketBehaviour>())
            basket->object().DestroyNow();
    }

    // The nose stays at that height after the call, until it is put elsewhere.
    void HoldNoseAt(float y, float seconds) {
        PutNose(1, {0.89f, y});
        Run(seconds);
    }
};

TEST_F(EggDropTest, BasketsPayForWhatTheyWant) {
    using enum EggDropBasketBonusMode;
    struct Case {
        int wanted, eggs;
        EggDropBasketBonusMode bonus;
        int money;
    };
    PlayWithEmptyBelts();
    // The money runs on from case to case: it changes by 18, -5, 62, 0, 88 and 0, so it stands 18,
    // 13, 75, 75, 163 and 163 above the start. Too many or too few eggs in a basket that wants
    // some pay nothing.
    for (const Case& test : {Case {0, 0, Medium, 18}, Case {0, 1, High, -5}, Case {1, 1, High, 62},
             Case {1, 2, None, 0}, Case {2, 2, Medium, 88}, Case {2, 1, None, 0}}) {
        const int before = Scores()[1];
        const Ref basket = Find<EggDropGameRule>()->SpawnBasket(
            {.bonusBasketMode = test.bonus, .playerIndex = 1, .targetContentsN = test.wanted});
        Run(0.8f);
        for (int egg = 0; egg < test.eggs; ++egg) { // the other player's count as well
            // The position is read anew for each egg, as the belt has moved the basket on. Player
            // 0 lays the egg, yet the money must go to player 1, who owns the basket.
            Find<EggDropGameRule>()->SpawnEgg({basket->transform().position().x - 0.1f, 0.7f}, 0);
            Run(0.3f);
        }
        EXPECT_EQ(Scores()[1], before) << "while it is on the belt";
        // A basket whose opening is off has been settled. The assertion ends the test if that
        // never happens, or the next case would share the belt.
        ASSERT_TRUE(RunUntil([&] { return !basket->opening->IsEnabled(); }, 5));
        EXPECT_EQ(Scores(), (std::array {0, before + test.money})) << test.wanted << " wanted, " << test.eggs;
    }
}

TEST_F(EggDropTest, EachSquatLaysOneEgg) {
    PlayWithEmptyBelts();
    HoldNoseAt(1.22f, 1);
    EXPECT_EQ(Scores()[1], 0) << "not deep enough";
    HoldNoseAt(0.9f, 2);
    EXPECT_EQ(Scores()[1], -10);
    HoldNoseAt(1.1f, 0.3f);
    HoldNoseAt(0.9f, 1);
    EXPECT_EQ(Scores()[1], -10) << "without standing up";

    // Rising to 1.1 was not enough to make the next squat count; 1.38 is. The squat then lasts a
    // single frame before the body vanishes.
    HoldNoseAt(1.38f, 0.3f);
    HoldNoseAt(0.9f, 1 / 30.f);
    const std::optional<BodyPoints> squatting = std::exchange(bodies[1], {});
    Run(1.2f);
    EXPECT_EQ(Scores()[1], -20) << "and none while the player is away";
    // Coming back already squatting lays one more egg.
    bodies[1] = squatting;
    Run(1);
    EXPECT_EQ(Scores(), (std::array {0, -30}));
}

TEST_F(EggDropTest, ASmallChildLaysEggsToo) {
    // Put before the game starts, so that the child is measured at this height. Standing at 0.92
    // is then no squat, though 0.9 is one for the player of the test above.
    PutNose(1, {0.89f, 0.92f});
    PlayWithEmptyBelts();
    HoldNoseAt(0.92f, 2);
    EXPECT_EQ(Scores()[1], 0);
    HoldNoseAt(0.6f, 1);
    EXPECT_EQ(Scores(), (std::array {0, -10}));
}

TEST(SquatArea, IsTrimmedAndShiftedIntoThePicture) {
    // The top stands out by 3 - 0.6 - 2 = 0.4 too much, which leaves 2.6 of the height. Around the
    // center at 1.5 that starts at 0.2, and the left edge moves from 1.5 to 1 to end at the
    // picture's edge, 2.
    const Rect area = SquatBodyAreaTarget::AreaFor(Rect::FromSize({1.5f, 0}, {1, 3}), {}, {4, 2});
    EXPECT_FLOAT_EQ(area.max.x, 2);
    EXPECT_NEAR(area.min.y, 0.2f, 1e-5f);
    EXPECT_FLOAT_EQ(area.height(), 0.7f * 2.6f);
}

TEST(ConveyorBelt, SpeedsUpByItsEasing) {
    TestWorld world;
    ConveyorBelt belt;
    // Half of the 30 seconds are over. Between 0.35 and 1.1, an even rise gives 0.725 and the
    // cubic one, at 0.875 of the way, 1.00625. Past the end, the speed stays at 1.1.
    const ConveyorBeltConfig halfOver {.startTime = -15, .gameDuration = 30};
    EXPECT_FLOAT_EQ(belt.CalculateSpeed(halfOver), 0.725f);
    EXPECT_FLOAT_EQ(belt.CalculateSpeed({.startTime = -99, .gameDuration = 30}), 1.1f);
    belt.easing = ConveyorVelocityEasing::EaseOutCubic;
    EXPECT_FLOAT_EQ(belt.CalculateSpeed(halfOver), 1.00625f);
}

} // namespace Bomblin::EggDrop
