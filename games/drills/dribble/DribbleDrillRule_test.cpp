/*
 * Plays the three drills with bounces and ball detections raised by hand on the detection manager,
 * so that the counter, the rule and the tracker get them the way they do in a game. Time moves on
 * through Step, which makes pauses in the dribble exact. The tests cover the count before the
 * game, the wait for a bounce, pairs of targets, hits with the ball and the session's statistics.
 */
#include "games/drills/dribble/DribbleDrillRule.h"

#include "engine/testing/TestInput.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/hud/Timer.h"
#include "games/drills/dribble/DribbleController.h"
#include "games/drills/dribble/DribbleGames.h"
#include "games/drills/dribble/MotionTracker.h"
#include "games/drills/testing/TestDrill.h"
#include "pose/ball/BallFlowDetection.h"
#include "pose/ball/Dribble.h"

namespace DribbleDrill {

struct Dribbling : TestDrill {
    void Bounce(DribbleType type = DribbleType::Left) {
        Dribble dribble;
        dribble.type = type;
        dribble.startGoingUpTime = Now().realSeconds();
        core->detectionManager->captureDribbleDetection.Raise(dribble);
    }

    // Leaves the drill with a dribble going on and its first targets out. The pause for "GO!" is
    // long enough to end the dribble, so the last bounce is needed to bring the round.
    void PlayWithBall(const Drill& drill) {
        Play(drill);
        Find<DribbleController>()->StartCounter(0);
        Step(0.1f);
        Detect(near);
        Bounce();
        Step(1.1f); // "GO!"
        Bounce();
    }
};

TEST_F(Dribbling, BeginsOnceAfterEnoughBounces) {
    Build(SingleTargetDrill());
    world.Step(0);
    DribbleController& counter = *Find<DribbleController>();
    int endings = 0;
    counter.counterDidEnded = [&] { ++endings; };
    counter.HandleDribbleUpdate({}); // nobody counts yet
    EXPECT_EQ(counter.state.value(), DribbleController::DribbleCounterState::Initializing);
    EXPECT_GT(counter.remainingDribble(), 0);
    // 4.7 is taken for 4 bounces: after the first one the label shows 3.
    counter.StartCounter(4.7f);
    Bounce();
    EXPECT_EQ(counter.timer->timerLabel->text(), "3");
    TestInput().Tap(Key::D); // jumps over the target
    // More bounces than needed must still give a single ending, and that comes after "GO!" has
    // been shown, not with the last bounce.
    for (int i = 0; i < 3; ++i)
        Bounce();
    EXPECT_EQ(counter.timer->timerLabel->text(), "GO!");
    EXPECT_EQ(endings, 0);
    Step(1.1f);
    EXPECT_EQ(endings, 1);
    EXPECT_FALSE(counter.isDribbling());
}

TEST_F(Dribbling, BringsTargetsOnlyWhileTheBallBounces) {
    PlayWithBall(SingleTargetDrill());
    EXPECT_EQ(Touch(Targets(Kind::Normal).at(0), Part::Ball), 0);
    EXPECT_EQ(Touch(Targets(Kind::Normal).at(0)), 1);
    // Three seconds without a bounce outlast both the targets and the dribble, so the rule has to
    // be waiting; one bounce is then enough.
    Step(3);
    EXPECT_TRUE(Targets().empty());
    EXPECT_TRUE(Find<DribbleDrillRule>()->IsWaitingForDribble());
    Bounce();
    EXPECT_FALSE(Targets().empty());

    // A bounce after the game has ended must not bring a new round.
    core->state.Set(GameState::Ending);
    Bounce();
    EXPECT_TRUE(Targets().empty());
}

TEST_F(Dribbling, DoubleTargetAlwaysHasTwo) {
    PlayWithBall(DoubleTargetDrill());
    // The persistent level for doubles is 0 in this drill, so the pair has to be there from the
    // first round on. The bounce after each pause lets the next round come.
    for (int round = 0; round < 6; ++round) {
        ASSERT_EQ(Targets(Kind::Normal).size(), 2u);
        for (const Ref<HittableTarget>& target : Targets())
            Touch(target);
        Step(0.6f);
        Bounce();
    }
}

TEST_F(Dribbling, BallControlCountsOnlyTheBallAndShowsIt) {
    PlayWithBall(BallControlDrill());
    const Ref<HittableTarget> target = Targets().at(0);
    EXPECT_LT(target->transform().position().y, 1.2f);
    EXPECT_EQ(Touch(target, Part::RightHand), 0);
    EXPECT_EQ(Touch(target, Part::Ball), 1);

    BallFlowDetection ball {.majorBallFlow = std::make_shared<ObjectFlow>(1), .frameSize = {256, 144}};
    ObjectFlowItem item;
    item.detection.rect = {191, 99, 18, 18};
    ball.majorBallFlow->AddItem(item);
    core->detectionManager->captureBallFlowDetection.Raise(ball);
    const UIRectangle& box = *Find<DribbleDrillRule>()->ballHintBox;
    EXPECT_TRUE(box.object().IsActive());
    // The ball's centre is at pixel (200, 108) of 256 x 144. In a picture 2 high with its foot at
    // 0 and x = 0 in the middle, that is (1, 0.5).
    EXPECT_LT(glm::distance(glm::vec2(box.transform().position()), {1, 0.5f}), 0.01f);
    EXPECT_NEAR(box.size().x, 135, 1); // pixels of the screen
}

TEST_F(Dribbling, IsCountedForEachSession) {
    Play(SingleTargetDrill());
    Bounce(); // before any session
    const std::shared_ptr<Session> session = core->sessionController->CreateSession(*core->activity);
    for (const DribbleType type :
        {DribbleType::Right, DribbleType::Unknown, DribbleType::LeftToRightCrossover, DribbleType::Left})
        Bounce(type);
    Step(2);
    core->sessionController->EndSession(session, true, false);
    DribbleSession& counts = Find<MotionTracker>()->dribbleSession.value();
    // Three of the four bounces count, as the unknown one is left out, and so is the one before
    // the session: 3 / 2 s = 1.5.
    EXPECT_EQ(counts.speedString(), "1.5/s");
    counts.SetAggregatedCrossoverCount(5);
    // Five crossovers are split into 2 and 3. With one left and one right bounce the total is 7.
    EXPECT_EQ(counts.rightToLeftCrossoverCount, 3);
    EXPECT_EQ(counts.totalDribbleCount(), 7);
    EXPECT_EQ(DribbleSession().speed(), 0);
}

} // namespace DribbleDrill
