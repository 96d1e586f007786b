/*
 * Plays the cone drill through a fixture and checks its points, its sides and the times at which
 * no cone may stand. Poses come in by Detect as pixels per inch, where a smaller number means a
 * player further away. No cone comes before the first of them.
 */
#include "games/drills/cone/ConeKnockoutGameRule.h"

#include "engine/render/Camera.h"
#include "engine/testing/TestInput.h"
#include "games/drills/cone/ConeKnockout.h"
#include "games/drills/testing/TestDrill.h"

namespace ConeKnockout {

struct Cones : TestDrill {
    Cones() { Play(ConeKnockoutDrill()); }

    static Ref<ConeTarget> Standing() {
        // A cone that was hit stays in the scene while it tumbles, so finding one is not enough:
        // it must also be active. With none standing the result is an empty Ref, which the tests
        // use as false.
        for (const Ref<ConeTarget>& cone : ActiveScene().FindAllInChildren<ConeTarget>())
            if (cone->isActive())
                return cone;
        return {};
    }

    int KnockOverWith(float secondsLeft) {
        // Also waits for a cone if none stands yet. With 3 seconds asked for, the touch comes on
        // the first frame with less than 3.05 left.
        StepUntil([&] { return Standing() && Standing()->timeLeft < secondsLeft + 0.05f; });
        return TouchAt(Standing()->transform().position());
    }
};

TEST_F(Cones, AreWorthMoreWhenHitSoonAndFromFar) {
    for (const auto& [pixelsPerInch, points] : {std::pair(1.5, 11), std::pair(2.0, 6), std::pair(2.5, 1)}) {
        // As many as the rule's moving average is made with, so that the distance before no longer
        // counts.
        for (int i = 0; i < 16; ++i)
            Detect(pixelsPerInch);
        EXPECT_EQ(KnockOverWith(3), points);
    }
    // The 19 is 11 + 6 + 1 from the loop and the 1 of this hit.
    EXPECT_EQ(KnockOverWith(3), 1 + 19); // the level, once more
    EXPECT_EQ(level(), 1);
}

TEST_F(Cones, ChangeSidesAndCostTheBonusWhenMissed) {
    Step(1);
    EXPECT_FALSE(Standing()); // the floor is not known
    Detect(2.0);
    const float firstX = Standing()->transform().position().x;
    EXPECT_NEAR(std::abs(firstX), 1.45f, 0.01f);
    KnockOverWith(0.5f);
    StepUntil([] { return bool(Standing()); });
    EXPECT_EQ(Standing()->transform().position().x, -firstX);
    EXPECT_NEAR(StepUntil([] { return !Standing(); }), 4, 0.1f);
    for (int i = 0; i < 4; ++i)
        KnockOverWith(0.5f);
    EXPECT_EQ(score(), 5 + 4);
}

TEST_F(Cones, TakeNoMoreClicksOnceTheyFall) {
    Detect(2.0);
    const Ref<ConeTarget> cone = Standing();
    // The place is read anew for each tap, as the cone slides away after the first.
    for (int i = 0; i < 3; ++i)
        TestInput().Tap(Camera::Main()->ToScreen(cone->transform().position()));
    EXPECT_EQ(score(), 11); // with all of its time left
}

TEST_F(Cones, StandFurtherInForWhoIsFarAway) {
    Detect(1.0);
    EXPECT_NEAR(std::abs(Standing()->transform().position().x), 1.1f, 0.02f);
}

TEST_F(Cones, DoNotComeAfterTheEnd) {
    core->state.Set(GameState::Ending);
    Detect(2.0);
    EXPECT_FALSE(Standing());
}

} // namespace ConeKnockout
