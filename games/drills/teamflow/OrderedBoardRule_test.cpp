/*
 * Plays both drills with simulated hands and steps of game time, then tries the level set, the
 * bonus target and the climbing tone more closely. A Board test builds a drill, may change its
 * config or levels before play, begins it, and reads the score change that a touch returns.
 * Mistakes are forgiven for a moment after numbers appear, so tests that expect a punishment let
 * time pass first. Many expected figures follow from the values in TeamFlow.cpp, so tuning those
 * can call for new figures here.
 */
#include "games/drills/teamflow/OrderedBoardRule.h"

#include "engine/render/components/ShapeRenderer.h"
#include "engine/testing/TestInput.h"
#include "engine/ui/Look.h"
#include "gameframework/kit/hud/HealthController.h"
#include "games/drills/targets/FixedTargetLocationController.h"
#include "games/drills/targets/TargetTemplate.h"
#include "games/drills/teamflow/TeamFlow.h"
#include "games/drills/teamflow/TwoPlayerOrderedBonusTarget.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionGameRule.h"
#include "games/drills/testing/TestDrill.h"

namespace TeamFlow {

using Level = TwoPlayerOrderedReactionLevel;

struct Board : TestDrill {
    // With the given level in place of all.
    void PlayLevel(const std::function<void(Level&)>& change, bool bonusTargetsWait = true) {
        Build(TeamFlowDrill());
        EditConfig<OrderedBoardRule>().bonusTargetsWait = bonusTargetsWait;
        for (const Ref<Level>& each : Find<TwoPlayerOrderedReactionLevelSet>()->allLevels) {
            each->numOfOrderedTargetsPerPlayer = 1;
            each->numOfBonusTargets = 1;
            each->bonusTargetScore = 20;
            each->bonusTargetTimeExpiry = 9;
            // Runs last, so a test can override the values above. Changing all levels alike keeps
            // the counts and the bonus the same when completed rounds lead to a climb.
            change(*each);
        }
        Begin();
        WaitForTargets();
    }

    // Touches 1, 2, 3 and so on until a number is not found. Numbering starts at 1 again in each
    // round, so one call plays one round.
    void ClearNumbers() {
        WaitForTargets();
        for (int number = 1; Number(number); ++number)
            Touch(Number(number));
    }

    // The spot is where AddTimedRule puts the bonus marker, and the tag decides whose hand it is.
    int TouchBonus(const char* player) { return TouchAt({0, 1, 0}, Part::LeftHand, player); }
    static int hearts() { return Find<HealthController>()->health; }
};

TEST_F(Board, ClimbsWithCompletedRoundsAndFallsWithAWrongTouch) {
    Play(TeamFlowDrill());
    WaitForTargets();
    // With one number per player, 1 and 2 lie on different sides. A hand with the tag of 2 is
    // therefore the wrong player's for 1, and it neither scores nor costs anything.
    EXPECT_EQ(TouchAt(Number(1)->transform().position(), Part::LeftHand, Number(2)->object().tag), 0);
    ClearNumbers();
    ClearNumbers();
    // Touches alone give 2 rounds of 2 numbers at 3 points, which is 12; the expected 24 holds as
    // much again on top.
    EXPECT_EQ(score(), 2 * 4 * 3);
    EXPECT_EQ(level(), 1);
    EXPECT_NEAR(WaitForTargets(), 0.75f, 0.1f);
    EXPECT_EQ(Targets(Kind::TwoPlayer1P).size(), 2u);
    EXPECT_EQ(Targets(Kind::TwoPlayer2P).size(), 2u);

    EXPECT_EQ(Touch(Number(2)), 0); // a hand that was on its way
    Step(0.5f);
    EXPECT_EQ(Touch(Number(2)), -5);
    EXPECT_EQ(level(), 0);
    // The wrong touch ends the round, and the wait for new numbers is longer than the 0.75 seconds
    // after a cleared one. Two targets instead of four show that the easier level is back.
    EXPECT_NEAR(WaitForTargets(), 1.25f, 0.1f);
    EXPECT_EQ(Targets().size(), 2u);
}

TEST_F(Board, GivesTheBonusToTwoTouchesCloseTogether) {
    PlayLevel([](Level&) {}, false);
    Step(0.5f);
    EXPECT_EQ(Targets(Kind::TwoPlayerBonus).at(0)->backgroundImage->look.color, Look::ink);
    EXPECT_EQ(TouchBonus("Player1"), -5); // too early
    ClearNumbers();
    // Two touches by the same player never make a pair, however close they are.
    EXPECT_EQ(TouchBonus("Player1") + TouchBonus("Player1"), 0);
    Step(0.8f);
    // Player1's touch is 0.8 seconds old by now and no longer counts, but this one starts a new
    // wait. Player1 answers it after 0.5 seconds and wins, so the allowed gap lies between those
    // two times.
    EXPECT_EQ(TouchBonus("Player2"), 0);
    Step(0.5f);
    EXPECT_EQ(TouchBonus("Player1"), 20);
}

TEST_F(Board, BringsNoLateBonusIntoTheNextRound) {
    PlayLevel([](Level& level) {
        level.bonusTargetEntranceMode = Level::BonusTargetEntrance::TimeDelay;
        level.bonusTargetStartDelay = 2;
    });
    ClearNumbers();
    WaitForTargets();
    // The first round was cleared before its delay of 2 seconds was over. Had that wait lived on,
    // the bonus would show up here in less than 2 seconds.
    EXPECT_NEAR(StepUntil([] { return !Targets(Kind::TwoPlayerBonus).empty(); }), 2, 0.1f);
}

TEST_F(Board, BringsTheBonusWhenFewNumbersAreLeft) {
    PlayLevel([](Level& level) {
        level.bonusTargetEntranceMode = Level::BonusTargetEntrance::RemainingTargets;
        level.bonusTargetOnRemainingTargets = 1;
    });
    EXPECT_TRUE(Targets(Kind::TwoPlayerBonus).empty());
    // The key stands in for one right touch. It leaves one of the two numbers, which is the count
    // that brings the bonus.
    TestInput().Tap(Key::Space);
    EXPECT_EQ(score(), 3);
    EXPECT_EQ(Targets(Kind::TwoPlayerBonus).size(), 1u);
    // Costs nothing because PlayLevel leaves bonusTargetsWait on; with it off, the same early
    // touch costs 5 points.
    EXPECT_EQ(TouchBonus("Player1"), 0); // on the way to the last number
    EXPECT_EQ(Targets().size(), 2u);
}

TEST_F(Board, RefillsEachPlaceUpToTheLastNumberInTheSurvivalMode) {
    Build(TeamFlowDrill());
    auto& config = EditConfig<OrderedBoardRule>();
    config.gameMode = TwoPlayerOrderedReactionGameConfig::GameMode::Survival;
    config.survivalLevelLastId = 5;
    Begin();
    WaitForTargets();
    for (int number = 1; number <= 5; ++number) {
        EXPECT_TRUE(IsPlaying());
        EXPECT_EQ(Touch(Number(number)), 3);
        // Gives the freed place time to receive its next number, and after the fifth touch gives
        // the game time to end.
        Step(1.1f);
    }
    EXPECT_FALSE(IsPlaying());
}

TEST_F(Board, GrowsInFlowSurvivalUntilTheHeartsAreGone) {
    Play(FlowSurvivalDrill());
    WaitForTargets();
    EXPECT_EQ(Targets().size(), 4u);
    for (int number = 1; number <= 12; ++number) {
        EXPECT_EQ(Touch(Number(number)), 1);
        Step(0.4f);
    }
    // The board began with 4 numbers and has 8 places, so hits must bring in more numbers than
    // they remove.
    EXPECT_GE(Targets().size(), 7u);

    Touch(Number(14));
    Touch(Number(15)); // forgiven
    EXPECT_EQ(hearts(), 2);
    // 14 cost a heart and dropped out of the order, while the forgiven 15 stayed on the board.
    // After 13 the next one due is therefore 15, and the two are worth 1 point each.
    EXPECT_EQ(Touch(Number(13)) + Touch(Number(15)), 2);
    for (const int number : {17, 18}) {
        // Outlasts the forgiveness that follows a mistake. With 16 due, 17 and then 18 are both
        // wrong and take the last two hearts.
        Step(1.1f);
        Touch(Number(number));
    }
    EXPECT_EQ(hearts(), 0);
    for (const Ref<HittableTarget>& number : Targets())
        EXPECT_EQ(Touch(number), 0); // "Game over" is on the screen
    EXPECT_LT(StepUntil([&] { return !IsPlaying(); }), 3.1f);
}

TEST_F(Board, NeverPunishesHandsThatWereThereBeforeTheNumber) {
    Build(FlowSurvivalDrill());
    // A hand rests on each of the places before any number is dealt, so numbers appear under hands
    // that never moved there.
    for (const Ref<SceneObject>& place : Find<FixedTargetLocationController>()->targetLocations)
        AddLimb(place->transform().position(), Part::LeftHand, place->tag).layer = LayerNamed("Pose");
    Begin();
    Step(5);
    EXPECT_GE(score(), 1);
    EXPECT_EQ(hearts(), 3);
    // Each number is worth 1 point, so score() + 1 is due and score() + 2 is wrong. This is a
    // fresh touch, which is punished although the resting hands were not.
    Touch(Number(score() + 2));
    EXPECT_EQ(hearts(), 2);
}

TEST_F(Board, PunishesNoBrushOfANumberThatIsNotDue) {
    Play(TeamFlowDrill());
    WaitForTargets();
    Step(0.5f);
    const auto brush = [&](int number) {
        const Ref<HittableTarget> target = Number(number);
        // 0.13 from the centre is within the targetRadius of 0.17, but outside the 0.085 that
        // otherTargetRadiusMul leaves to a number that is not due. Once 1 is hit, 2 is due and the
        // same brush counts.
        return TouchAt(
            target->transform().position() + glm::vec3(0.13f, 0, 0), Part::LeftHand, target->object().tag);
    };
    EXPECT_EQ(brush(2), 0);
    EXPECT_EQ(brush(1), 3);
    EXPECT_EQ(brush(2), 3);
}

TEST_F(Board, PassesOverInactiveLevels) {
    Build(TeamFlowDrill());
    TwoPlayerOrderedReactionLevelSet& levels = *Find<TwoPlayerOrderedReactionLevelSet>();
    for (const std::size_t index : {1, 3, 4})
        levels.allLevels[index]->object().SetActive(false);
    EXPECT_EQ(levels.GoToNextLevel(), levels.allLevels[2]);
    // Levels 3 and 4 are inactive too, so there is nowhere to climb and the current level stays.
    EXPECT_EQ(levels.GoToNextLevel(), levels.allLevels[2]);
    EXPECT_EQ(levels.GoToPrevLevel(), levels.allLevels[0]);
}

TEST(BonusTarget, NeedsOnlyAnAreaToBeTouched) {
    TestWorld world;
    auto round = std::make_shared<TwoPlayerOrderedReactionRoundController>();
    SceneObject& object = ActiveScene().Add("Bonus");
    Collider& area = object.Add<CircleCollider>();
    auto& bonus = object.Add<TwoPlayerOrderedBonusTarget>();
    bonus.roundController = round;
    std::vector<bool> results;
    bonus.targetHitObserver.Subscribe(bonus, [&](const auto&, bool isWon) { results.push_back(isWon); });
    const auto touchAs = [&](const char* player) {
        SceneObject& hand = ActiveScene().Add("Hand");
        hand.tag = player;
        area.triggerStayed.Raise(Ref<Collider>(hand.Add<CircleCollider>()));
    };
    touchAs("Player1"); // the numbers come first
    Level level;
    level.numOfBonusTargets = 1;
    // This level asks for a bonus but no numbers were dealt, so the bonus is due at once.
    round->ResetRound(level);
    touchAs("Player2");
    world.Step(0.8f);
    touchAs("Player1"); // too late for that pair
    world.Step(0.7f);
    EXPECT_TRUE(results.empty());
    touchAs("Player2");
    touchAs("Player1");
    EXPECT_EQ(results, std::vector {true});
}

TEST(BonusTarget, IsDarkUntilItIsDueIfItsGameWantsThat) {
    for (const bool isDarkUntilDue : {false, true}) {
        TestWorld world;
        HittableTarget& target = TargetTemplate().Instantiate();
        target.SetState(HittableTarget::State::TwoPlayerBonus);
        auto& bonus = target.object().Add<TwoPlayerOrderedBonusTarget>();
        const auto round = std::make_shared<TwoPlayerOrderedReactionRoundController>();
        bonus.roundController = round;
        bonus.isDarkUntilDue = isDarkUntilDue;
        // A reference, so the later check reads the colour as it is after the next frame.
        const Color& color = target.backgroundImage->look.color;
        // Runs a frame without letting time pass, so only the round's state can change the colour.
        world.Step(0);
        EXPECT_EQ(color, isDarkUntilDue ? Look::ink : target.twoPlayerBonusColor);
        Level level;
        level.numOfBonusTargets = 1;
        round->ResetRound(level);
        world.Step(0);
        EXPECT_EQ(color, target.twoPlayerBonusColor);
    }
}

TEST(ClimbingTone, RisesBySemitonesAndComesRoundAgain) {
    // Thirteen numbers cover a whole octave and the return: 12 is 11 semitones up, and 13 is back
    // at 0.
    for (int number = 1; number <= 13; ++number) {
        const auto voices = ClimbingTone::VoicesOf(number);
        EXPECT_NEAR(voices[0].volume + voices[1].volume + voices[2].volume, 1, 1e-5);
        EXPECT_NEAR(12 * std::log2(voices[2].pitch), (number - 1) % 12, 1e-4);
        EXPECT_FLOAT_EQ(voices[0].pitch, 4 * voices[1].pitch);
    }
}

} // namespace TeamFlow
