/*
 * Plays the drill through the TestDrill fixture: poses and touches go in, and scores, levels,
 * targets and waiting times are checked. The helpers of Flow bring a round to the wanted state,
 * and each test then follows the effect of hits, misses or expiry into the next round.
 */
#include "games/drills/flow/OrderedReactionDrillRule.h"

#include "games/drills/flow/ReactionFlow.h"
#include "games/drills/testing/TestDrill.h"

namespace ReactionFlow {

struct Flow : TestDrill {
    Flow() { Build(ReactionFlowDrill()); }

    // Touches the numbers in order until the next one doesn't exist, which leaves bonus targets
    // standing.
    void ClearNumbers() {
        WaitForTargets();
        for (int number = 1; Number(number); ++number)
            Touch(Number(number));
    }

    // Finishes the current round first, since its targets were made for the old level; the wanted
    // level shows in the next round.
    void GoToLevel(int wanted) {
        ClearNumbers();
        Find<LevelController>()->SetLevel(wanted, false, false);
        WaitForTargets();
    }
};

TEST_F(Flow, PaysALevelAgainWhenItIsCleared) {
    Begin();
    int levelOfBonus = 0;
    Find<ScoreController>()->scoreUpdated.Subscribe(*core, [&](int, int) { levelOfBonus = level(); });
    ClearNumbers();
    EXPECT_EQ(score(), 2);
    // Has to come during the pause, because targets get their Distance state when they are
    // created.
    Detect(far);
    EXPECT_NEAR(WaitForTargets(), 0.7f, 0.1f);
    EXPECT_EQ(Targets(Kind::Distance).size(), 2u);
    ClearNumbers();
    // The rounds bring 2 and, at double points, 4; the 6 points of the level are then paid once
    // more, which makes 12.
    EXPECT_EQ(score(), 2 * (2 + 4));
    EXPECT_EQ(levelOfBonus, 1);
    WaitForTargets();
    EXPECT_EQ(Targets().size(), 3u);
}

TEST_F(Flow, DropsALevelForAWrongOrAMissedNumber) {
    Begin();
    GoToLevel(3);
    EXPECT_EQ(Touch(Number(2)), 0); // a hand that was on its way
    Step(0.5f);
    EXPECT_EQ(Touch(Targets(Kind::Bonus).at(0)), -4);
    EXPECT_TRUE(Targets().empty());
    EXPECT_NEAR(WaitForTargets(), 0.9f, 0.1f);
    Step(0.5f);
    EXPECT_EQ(Touch(Number(2)), -3);
    EXPECT_EQ(level(), 1);
    WaitForTargets();
    // Two mistakes led from level 3 to 1, where a round that nobody plays lasts 4.5 * 0.97 s,
    // about 4.4 s.
    EXPECT_NEAR(StepUntil([] { return level() == 0; }), 4.5f * 0.97f, 0.1f);
}

TEST_F(Flow, TakesBonusTargetsLastAndDoesNotMissThem) {
    EditConfig<OrderedReactionDrillRule>().maxNumTargets = 9;
    EditConfig<OrderedReactionDrillRule>().extraTargetPerLevel = 2;
    Begin();
    GoToLevel(3);
    EXPECT_EQ(Targets().size(), 6u); // there are no more spots
    ClearNumbers();
    EXPECT_EQ(Touch(Targets().at(1)), 8);
    StepUntil([] { return Targets().empty(); });
    // The round ran out with bonus targets left and still counted as cleared, so the level rose
    // from 3.
    EXPECT_EQ(level(), 4);
    EXPECT_EQ(Find<LevelController>()->progress, 1);
}

TEST_F(Flow, MakesOnlyTheNextNumberEasyToHit) {
    Begin();
    // Lies between the collider radii of a waiting target, 0.2 * 0.5 = 0.1, and of the expected
    // one, 0.2 * 1.25 = 0.25.
    const glm::vec3 rim(0.22f, 0, 0);
    const glm::vec3 second = Number(2)->transform().position();
    EXPECT_EQ(TouchAt(second + rim), 0);
    EXPECT_EQ(TouchAt(Number(1)->transform().position() + rim), 1);
    EXPECT_EQ(TouchAt(second + rim), 1);
}

} // namespace ReactionFlow
