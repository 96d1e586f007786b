#include "games/drills/crosstraining/CrossfitGameRule.h"

#include "games/drills/crosstraining/BoxAttack.h"
#include "games/drills/crosstraining/BoxFigure.h"
#include "games/drills/testing/TestDrill.h"

namespace Game::ActivityRules {

using enum TargetBodyPosture;

// The player is 76 pixels tall, which is 1.05 in the world, and far enough for the bonus.
struct Boxes : TestDrill {
    Boxes() { Build(BoxAttackDrill()); }

    // Always this posture, in the left column.
    void Ask(TargetBodyPosture posture) {
        CrossfitGameRuleConfig& config = EditConfig<CrossfitGameRule>();
        config.lockTargetPosture = config.lockTargetPosition = true;
        config.lockedTargetBodyPosture = posture;
        config.lockedTargetPosition = TargetPosition::Left;
        Begin();
        for (int i = 0; i < 20; ++i)
            Move(128);
    }

    // Returns what it was worth.
    int Move(int x, int rise = 0, int stoop = 0, bool hasKnees = true) {
        const int before = score();
        const std::shared_ptr<Pose> pose = StandingPose({x, 70 - rise}, 1);
        pose->pixelsPerInch = 1;
        pose->nodes[Pose::kNoseNodeIndex].y += stoop;
        pose->nodes[Pose::kLeftKneeNodeIndex].isDetected = hasKnees;
        pose->nodes[Pose::kRightKneeNodeIndex].isDetected = hasKnees;
        Detect(pose);
        world.Step(0.01f);
        return score() - before;
    }

    static constexpr int column = 128 - 57;
};

TEST_F(Boxes, CountJumpsByHeightAndForm) {
    Ask(Jump);
    EXPECT_NEAR(Find<BoxFigure>()->transform().position().x, -0.79f, 0.02f);
    EXPECT_EQ(Move(128, 15), 0);     // in the wrong column
    EXPECT_EQ(Move(column, 15), 20); // arriving in the air
    EXPECT_EQ(Move(column) + Move(column, 15), 35);
    EXPECT_EQ(Move(column) + Move(column, 8) + Move(column, 7), 0); // falling again
    EXPECT_EQ(Move(column, 9), 18);
}

TEST_F(Boxes, CountSquatsThatAreDeepAndRealAndInTheColumn) {
    Ask(Squat);
    EXPECT_EQ(Move(column + 14, 0, 30), 0); // too far out to enter,
    EXPECT_EQ(Move(column, 0, 30, false) + Move(column, 0, 10), 0);
    EXPECT_EQ(Move(column + 14, 0, 30), 35); // but near enough to stay
}

TEST_F(Boxes, RemindASlowPlayerAndPayLess) {
    Ask(Pushup);
    EXPECT_EQ(Move(column, 0, 30), 0);
    EXPECT_FALSE(Find<BoxFigure>()->showsHint);
    Step(5);
    Move(column);
    EXPECT_TRUE(Find<BoxFigure>()->showsHint);
    EXPECT_EQ(Move(column, 0, 55), 13);
}

TEST_F(Boxes, StayInThePicture) {
    Begin();
    const Rect box = Find<CrossfitGameRule>()->FitIntoWorldSpace({{1.5f, -0.25f}, {2.5f, 2.25f}});
    EXPECT_NEAR(box.max.x, 16.0f / 9, 1e-4);
    EXPECT_EQ(box.min.y, 0);
    EXPECT_FLOAT_EQ(box.height(), 2.25f);

    core->state.Set(GameState::Ending); // before the player was measured
    Move(128);
    Move(128);
    EXPECT_FALSE(Find<BoxFigure>());
}

} // namespace Game::ActivityRules
