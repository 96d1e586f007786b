/*
 * Tests the rules of the game, partly by stepping a whole Simulation and partly by calling one
 * system on a state made by hand. Match does the former: Hold places a paddle through the player's
 * input, Throw writes the ball straight into the state, Send gives a command, and Step gathers the
 * events. Seeds are fixed, so a failure can be repeated. The last test plays a complete match and
 * compares its checksum, which catches changes that the others don't look for.
 */
#include "games/pong/simulation/Simulation.h"

#include "games/pong/simulation/Commands.h"
#include "games/pong/simulation/systems/VidirIrorBotPlayAction.h"
#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"
#include "games/pong/simulation/testing/ScriptedHand.h"

#include <gmock/gmock.h>

namespace VidirIror {
namespace {

using Mode = VidirIrorGameMode;
using BallState = VidirIrorBallState;

double Real(Fixed value) { return double(value.raw) / Fixed::rawOne; }

// A match in which the test holds the paddles, and may put the ball where it likes.
struct Match {
    // Practice has one player. Against the computer there are still two entries, the second
    // without input from the test.
    explicit Match(Mode mode, const SimulationRules& rules = {})
        : simulation({1, mode}, rules), players(mode == Mode::Practice ? 1 : 2) {
        for (PlayerTick& player : players)
            player.command = WriteCommand(VidirIrorRuntimePlayer());
    }

    // A command lasts for one tick and is then cleared, while an input stays until the test
    // changes it. A paddle that is held therefore remains in place over many steps.
    void Step(int count = 1) {
        for (int step = 0; step < count; ++step) {
            std::ranges::copy(simulation.Step(players).events, std::back_inserter(events));
            for (PlayerTick& player : players)
                player.command.clear();
        }
    }

    void StepUntil(const std::function<bool()>& condition) {
        // At 60 ticks a second this allows 1000 seconds of play, so a condition that never comes
        // true fails instead of hanging.
        for (int step = 0; step < 60'000 && !condition(); ++step)
            Step();
        // Checks by asking once more, so a condition must bear an extra call. A failure leaves
        // only this function, and the test itself goes on.
        ASSERT_TRUE(condition());
    }

    // The place is in court coordinates. Only the sign of z matters here: it tells the conversion
    // from which end the player looks.
    void Hold(int player, Fixed2 place) {
        VidirIrorInput input;
        input.Set(
            0, VidirIrorPaddleSystem::ComputeNormalizedPosition({}, WithZ(place, SideOfPlayer(player))));
        players[player].input = input.ToBytes();
    }

    void Throw(Fixed3 position, Fixed3 velocity) {
        // The ball is put in play only once the match is on, after the opening wait.
        StepUntil([&] { return game.state == VidirIrorGameState::Playing; });
        ball.state = BallState::Playing;
        ball.body.position = position;
        ball.body.velocity = velocity;
        // The velocity was set behind the systems' back, so the energy kept beside it has to be
        // brought into line.
        ball.kineticEnergyAtReferenceTime = ball.body.KineticEnergy();
        // Leaves only what happens after the throw for a test to look at.
        events.clear();
    }

    void Send(int player, const Command& command) {
        players[player].command = WriteCommand(command);
        Step();
    }

    Simulation simulation;
    // The simulation itself isn't const, so writing through this reference is allowed. The
    // references point into `simulation`, which has to be declared before them, and a copied Match
    // would still refer to the original's state.
    SimulationState& state = const_cast<SimulationState&>(simulation.state());
    VidirIrorGame& game = state.vidirIrorGame;
    VidirIrorBall& ball = state.ball;
    std::vector<PlayerTick> players;
    std::vector<SimulationEvent> events;
};

TEST(AnimatedChange, TakesASmoothStepAndBeginsAnewWithANewTarget) {
    AnimatedChange change;
    EXPECT_EQ(AnimatedChangeUtils::Compute(change, 10, 4, 1, 9), 1);
    EXPECT_EQ(AnimatedChangeUtils::Compute(change, 11, 4, 1, 9), 2.25_fx);
    EXPECT_EQ(AnimatedChangeUtils::Compute(change, 12, 4, 2.25_fx, 9), 5);
    // The new target begins at the value of this tick, 5. Two of four ticks later half the way is
    // done: 5 - 2 * 0.5 = 4.
    EXPECT_EQ(AnimatedChangeUtils::Compute(change, 13, 4, 5, 3), 5);
    EXPECT_EQ(AnimatedChangeUtils::Compute(change, 15, 4, 5, 3), 4);
    // A length of 0 jumps to the target at once.
    EXPECT_EQ(AnimatedChangeUtils::Compute(change, 16, 0, 4, 7), 7);
}

TEST(Paddles, AreMirroredForTheSecondPlayerAndLeaveWithTheHand) {
    Match match(Mode::PlayerVsPlayer);
    VidirIrorInput input;
    input.Set(0, {0.25_fx, 0.5_fx});
    input.Set(3, {0, 0});
    match.players[0].input = match.players[1].input = input.ToBytes();
    match.Step();
    // The court is 16 wide and 9 high here, so 0.25 and 0.5 become 4 and 4.5. Player 1 looks from
    // the other end, which turns x around but not y.
    EXPECT_EQ(match.state.paddles()[0].position, (Fixed3 {4, 4.5_fx, -12}));
    EXPECT_EQ(match.state.paddles()[1].position, (Fixed3 {-4, 4.5_fx, 12}));

    match.players[0].input = {};
    // A paddle stays for 30 ticks without input, half a second, and leaves with the 31st. A short
    // gap in the input thus doesn't take it away.
    match.Step(30);
    EXPECT_EQ(match.state.paddles()[0].position.x, 4);
    match.Step();
    EXPECT_TRUE(IsAtInvalidPosition(match.state.paddles()[0].position.xy()));
}

TEST(Paddles, HaveTheSpeedOfTheirLastSteps) {
    const Fixed gone = invalidCoordinate;
    const SimulationRules plain, game = SpacePongRules();
    // Each case has the x positions with the newest first, the expected speed and the rules. One
    // unit a tick is 60 a second. In the second case the older positions lie behind a gap, and
    // only the step from 1 to 0 counts, which gives -60.
    const std::tuple<std::array<Fixed, 5>, double, SimulationRules> cases[] = {
        {{4, 3, 2, 1, 0}, 60, plain},
        {{0, 1, gone, 7, 7}, -60, plain},
        {{2, 2, 0, 0, -2}, 0, plain}, // a camera that is half as fast as the ticks
        {{2, 2, 0, 0, -2}, 84.85, game},
        {{1, gone, 3, 2, 1}, 0, game},
        {{gone, 3, 2, 1, 0}, 0, game},
    };
    SimulationState state;
    state.tickNumber = 6;
    for (const auto& [history, speed, rules] : cases) {
        const Tick tick {state, Mode::PlayerVsPlayer, rules};
        VidirIrorPaddle paddle;
        std::ranges::transform(history, paddle.positionHistory.begin(), [](Fixed x) {
            return Fixed2 {x, 0};
        });
        EXPECT_NEAR(Real(VidirIrorPaddleSystem::EstimatePaddleVelocity(tick, paddle).x), speed, 0.05);
    }
}

TEST(Ball, IsServedByASwingThatBeginsClearOfIt) {
    Match match(Mode::Practice);
    match.Step();
    const Fixed2 ball = match.ball.body.position.xy();
    // The paddle covers the ball from the start, so the serve has to wait until it has moved away.
    match.Hold(0, ball);
    // Together with the first step this makes 180 ticks, three seconds, in which the match hasn't
    // begun.
    match.Step(179);
    EXPECT_EQ(match.game.state, VidirIrorGameState::Pending);
    match.Step(20);
    EXPECT_EQ(match.ball.state, BallState::ServingPendingPaddleAway);

    match.Hold(0, ball - Fixed2 {2.5_fx, 0});
    match.Step(10);
    // At 0.05 a tick the paddle moves 3 units a second. It ends nearer than 2.2, which the next
    // test shows to be within reach, and still doesn't serve.
    for (Fixed gap = 2.5_fx; gap > 2; gap += -0.05_fx) { // too slow
        match.Hold(0, ball - Fixed2 {gap, 0});
        match.Step();
    }
    EXPECT_EQ(match.ball.state, BallState::ServingPendingPaddleHit);

    // Covers the last 2 units or so in a single tick, which is fast enough.
    match.Hold(0, ball);
    match.Step();
    const Fixed3 velocity = match.ball.body.velocity;
    EXPECT_NEAR(Real(Length(velocity)), 14, 0.71);
    EXPECT_NEAR(Real(velocity.x / velocity.z), 0.55, 0.001); // along the swing, but no more than that
    // The serve itself earns no score.
    EXPECT_EQ(match.game.players[0].score, 0);
}

TEST(Ball, IsHitByWhatCoversIt) {
    struct Case {
        Fixed x;
        int score;
        double speed;
    };
    // Speed goes with the root of the energy, so 12 percent more energy takes 14 to about 14.82.
    // The hit near the middle is 1.25 times as fast again, about 18.52.
    const double faster = 14 * std::sqrt(1.12);
    for (const auto& [x, score, speed] :
        {Case {0.3_fx, 3, faster * 1.25}, {1, 1, faster}, {2.2_fx, 1, faster}, {2.21_fx, 0, 14}}) {
        Match match(Mode::PlayerVsPlayer);
        // The paddle is in the centre, so x is the distance between it and the ball. At 2.2 the
        // ball is still hit, at 2.21 it is missed.
        match.Hold(1, {});
        match.Throw({x, 0, 9}, {0, 0, 14});
        match.StepUntil([&] { return match.ball.body.velocity.z < 0 || match.ball.state == BallState::Out; });
        EXPECT_EQ(match.game.players[1].score, score);
        // A miss gives the other player exactly one game point, and a hit gives none.
        EXPECT_EQ(match.game.players[0].gamePoints, score == 0);
        EXPECT_NEAR(Real(Length(match.ball.body.velocity)), speed, 0.1);
        if (score == 1)
            EXPECT_GT(match.ball.body.velocity.x, 0); // outwards
    }
}

TEST(Ball, CurvesAfterASwipe) {
    Match match(Mode::PlayerVsPlayer);
    match.Throw({0, 0, -9}, {0, 0, -14});
    // Sweeps to the right at 0.25 a tick, 15 units a second, until the ball has turned back.
    for (Fixed x = -1; match.ball.body.velocity.z < 0; x += 0.25_fx) {
        match.Hold(0, {x, 0});
        match.Step();
    }
    const Fixed sideways = match.ball.body.velocity.x;
    match.Step(30);
    // The spin bends the flight against the direction of the swipe, so the sideways speed falls
    // without a touch of the paddle.
    EXPECT_LT(match.ball.body.velocity.x, sideways - 0.5_fx);
    // The spin holds no more than about a twentieth of the energy of the flight.
    EXPECT_LE(match.ball.rotationalEnergyAtReferenceTime, match.ball.kineticEnergyAtReferenceTime * 0.051_fx);
}

TEST(Ball, StaysInTheCourtAndGetsOnlySoFast) {
    Match match(Mode::Practice);
    match.Throw({}, {6, 3, 12});
    for (int step = 0; step < 6000; ++step) {
        // Keeping 1 unit beside the ball makes for hits off the middle, which send it outwards and
        // into the side walls.
        match.Hold(0, match.ball.body.position.xy() + Fixed2 {1, 0});
        match.Step();
        const Fixed3 position = match.ball.body.position;
        // Each limit is 0.6 short of a wall, at 8, 4.5 and 12, which leaves room for the ball's
        // radius. There is no lower limit for z, since player 0's end is open.
        ASSERT_TRUE(Abs(position.x) <= 7.4_fx && Abs(position.y) <= 3.9_fx && position.z <= 11.4_fx);
    }
    EXPECT_GT(match.game.players[0].score, 20);
    // The energy has levelled off. Without a limit, twenty hits of 12 percent each would multiply
    // it by more than nine.
    EXPECT_NEAR(
        Real(match.ball.kineticEnergyAtReferenceTime + match.ball.rotationalEnergyAtReferenceTime), 294, 3);
}

TEST(SlowMotion, LetsANearMissBeSaved) {
    // Slow motion keeps the rate of ticks and lets each stand for 0.3 of the usual time.
    const Fixed normal = Fixed(1) / 60, slow = 0.3_fx / 60;
    Match match(Mode::PlayerVsComputer);
    // The ball has 5 units left to the paddle's plane, about 21 ordinary ticks at 14 a second, and
    // passes 6 units beside the paddle.
    match.Hold(0, {6, 0});
    match.Throw({0, 0, -7}, {0, 0, -14});
    match.Step(2);
    EXPECT_EQ(match.state.deltaTime, normal);
    match.Step(10);
    EXPECT_EQ(match.state.deltaTime, slow);
    // Now the ball is within reach, so the time runs normally again and the hit counts.
    match.Hold(0, {1, 0});
    match.Step(30);
    EXPECT_EQ(match.state.deltaTime, normal);
    EXPECT_GT(match.game.players[0].score, 0);

    match.Throw({-7, -3, 8}, {0, 0, 14}); // nobody needs time for the computer's misses
    match.Step(5);
    EXPECT_EQ(match.state.deltaTime, normal);
}

TEST(Match, PassesTheServeAndEndsAtFivePoints) {
    Match match(Mode::PlayerVsPlayer);
    for (int point = 1; point <= 5; ++point) {
        const int server = match.game.nextServingPlayer;
        // Nobody holds a paddle for player 0, so the ball goes out at that end and the point is
        // player 1's in each round.
        match.Throw({0, 0, -11}, {0, 0, -14});
        match.StepUntil([&] { return match.ball.state == BallState::Out; });
        // The serve changes hands after each point, whoever made it.
        EXPECT_EQ(match.game.nextServingPlayer, 1 - server);
        EXPECT_THAT(match.events,
            testing::Contains(SimulationEvent(EventVidirIrorGamePlayerGamePointsChanged {1, 1})));
        match.Step(73);
        // After the fifth point no new serve is prepared, and the ball stays out.
        EXPECT_EQ(match.ball.state, point < 5 ? BallState::PendingServe : BallState::Out);
    }
    EXPECT_EQ(match.game.state, VidirIrorGameState::Ended);
}

TEST(Match, EndsWhenTheOpponentStopsOrIsGone) {
    for (const Mode mode : {Mode::PlayerVsComputer, Mode::PlayerVsPlayer}) {
        Match stopped(mode), left(mode);
        stopped.Step(200);
        stopped.Send(1, VidirIrorTriggerEndGameCommand());
        // Gives the match one more tick, because VidirIrorCommandsSystem::Update comes after
        // VidirIrorGamePlaySystem::UpdateState in a step.
        stopped.Step();
        left.Step(200);
        left.players[1].isAbsent = true;
        // Steps the simulation directly, because Match plays confirmed ticks only. An absence in a
        // predicted tick must not count yet, and the confirmed one after it must.
        left.simulation.Step(left.players, TickKind::Predicted);
        EXPECT_FALSE(left.game.hasPlayerDisconnected);
        left.Step();
        for (const Match* match : {&stopped, &left})
            EXPECT_EQ(match->game.state == VidirIrorGameState::Ended, mode == Mode::PlayerVsPlayer);
    }
}

TEST(Match, TakesDebugCommandsOnlyWhereTheyAreAllowed) {
    for (const bool isAllowed : {false, true}) {
        Match match(Mode::PlayerVsPlayer, {.allowsDebugCommands = isAllowed});
        // Debug commands count players from 1, so the game point belongs to index 1 and the score
        // to index 0, whoever sends them.
        match.Send(1, VidirIrorDebugCommand {.addPlayer2GamePoint = true, .addPlayer1Score = 10});
        EXPECT_EQ(match.game.players[1].gamePoints, isAllowed);
        EXPECT_EQ(match.game.players[0].score, 10 * isAllowed);
    }
}

// The sanitizers watch.
TEST(Match, SurvivesWhateverTheOtherSideSends) {
    Match match(Mode::PlayerVsPlayer);
    FixedRandom random = FixedRandom::FromSeed(3);
    for (int step = 0; step < 5000; ++step) {
        PlayerTick& hostile = match.players[1];
        std::ranges::generate(hostile.input, [&] { return random.Between(0, 255); });
        std::ranges::copy(std::array {1, 0, 0, 0}, hostile.input.begin());
        // Every other tick repeats the first command. The rest are runs of one byte from 0 to 2,
        // which are valid kinds, so it is mostly the length that has to give them away.
        hostile.command = step % 2 ? WriteCommand(VidirIrorRuntimePlayer())
                                   : std::string(random.Between(0, 9), char(step % 3));
        match.Step();
    }
    // 2500 repeated first commands have added no paddles beyond the usual ones.
    EXPECT_EQ(match.state.paddleCount, 4);

    const VidirIrorRuntimeConfig config {7, Mode::PlayerVsPlayer};
    EXPECT_EQ(VidirIrorRuntimeConfig::FromBytes(config.ToBytes()), config);
    // The last two have the right length, so it takes a check of the values to turn them down.
    for (const std::string& bytes : {std::string(), config.ToBytes() + "x",
             VidirIrorRuntimeConfig {7, Mode(9)}.ToBytes(), VidirIrorRuntimeConfig {.botRef = 2}.ToBytes()})
        EXPECT_FALSE(VidirIrorRuntimeConfig::FromBytes(bytes));
}

TEST(Computer, JudgesBetterTheNearerTheBallIs) {
    // With all errors at 0 the aim is exact and can be worked out by hand.
    SimulationRules exact;
    exact.botConfig = {.coefficient1ForPrecisionLevel1 = 0,
        .coefficient2ForPrecisionLevel1 = 0,
        .coefficient1ForPrecisionLevel2 = 0,
        .coefficient2ForPrecisionLevel2 = 0,
        .coefficient1ForPrecisionLevel3 = 0,
        .coefficient2ForPrecisionLevel3 = 0,
        .coefficient1ForPrecisionLevel4 = 0,
        .coefficient2ForPrecisionLevel4 = 0,
        .estimateBallPositionZVariance = 0,
        .estimateBallPositionXVariance = 0,
        .estimateBallVelocityXVariance = 0,
        .estimateBallVelocityYVariance = 0,
        .estimateBallVelocityZVariance = 0,
        .targetPositionErrorX = 0,
        .targetPositionErrorY = 0};
    // The ball is at x = 5 and moves 6 sideways. From z = 10 it needs 0.2 seconds to the plane at
    // 12 and arrives at 6.2. From z = 5 it needs 0.7 and would be at 9.2, but turns at 7.4 and
    // arrives at 5.6. From z = 0 the computer goes by the present 5, and for a ball that is
    // farther off or flying away it stays at -2.
    struct Case {
        Fixed z, zSpeed;
        double aim;
    };
    // Where it will arrive, also after a bounce; where it is; and where the paddle is.
    for (const auto& [z, zSpeed, aim] :
        {Case {10, 10, 6.2}, {5, 10, 5.6}, {0, 10, 5}, {-10, 10, -2}, {10, -10, -2}}) {
        SimulationState state;
        state.ball.state = BallState::Playing;
        state.ball.body.position = {5, 0, z};
        state.ball.body.velocity = {6, 0, zSpeed};
        VidirIrorPaddle paddle {.player = 1, .position = {-2, 0, 12}};
        Tick tick {state, Mode::PlayerVsComputer, exact};
        // Multiplying by -16 brings player 1's normalized and mirrored x back to the court.
        EXPECT_NEAR(Real(VidirIrorBotPlayAction(tick, paddle).ComputeTargetPosition().x * -16), aim, 0.01);
    }
}

TEST(Computer, SendsTheBallToASideWallWhenItIsBehind) {
    const auto shareOfWideReturns = [](int pointsBehind) {
        constexpr int draws = 200;
        const SimulationRules rules = SpacePongRules();
        SimulationState state;
        state.vidirIrorGame.players[0].gamePoints = pointsBehind;
        state.ball.state = BallState::Playing;
        state.ball.body.position = {5, 0, 9};
        state.ball.body.velocity = {0, 0, 14};
        VidirIrorPaddle paddle {.player = 1, .position = {5, 0, 12}};
        int wide = 0;
        // The state is kept from draw to draw, so its random numbers go on. A new one each time
        // would repeat the same draw.
        for (int draw = 0; draw < draws; ++draw) {
            Tick tick {state, Mode::PlayerVsComputer, rules};
            const double x = Real(VidirIrorBotPlayAction(tick, paddle).ComputeTargetPosition().x * -16);
            // Counts aims between 3.8 and 5. The ball is at 5, so it meets the paddle up to 1.2
            // outside its middle.
            wide += std::abs(x - 4.4) < 0.6; // the ball meets the outer half, but not its edge
        }
        return double(wide) / draws;
    };
    // When level, about one return in five goes wide. Four points behind, it is more than half.
    EXPECT_NEAR(shareOfWideReturns(0), 0.2, 0.1);
    EXPECT_GT(shareOfWideReturns(4), 0.5);
}

// If the numbers or the rules were changed on purpose, the game needs a new version, and this a new checksum.
TEST(Simulation, PlaysAWholeMatchAlikeInEveryBuild) {
    Match match(Mode::PlayerVsComputer, SpacePongRules());
    ScriptedHand hand(0, ScriptedHand::average, 1);
    // The condition also plays: StepUntil asks it before each step, so the hand answers the newest
    // state in every tick.
    match.StepUntil([&] {
        match.players[0].input = hand.Play(match.simulation);
        return match.game.state == VidirIrorGameState::Ended;
    });
    // Makes sure that there were rallies, so the checksum covers hits by the computer as well as
    // misses.
    EXPECT_GT(match.game.players[1].score, 5);
    EXPECT_EQ(match.state.Checksum(), 9261290754771538941u);
}

} // namespace
} // namespace VidirIror
