/*
 * Plays whole runs on small levels drawn as text, and checks scores, stars and metrics without a
 * scene. The fixture builds the game once. Start then loads a level, Jump stands in for the
 * player, and waiting moves the time on. Results are read from the core's session, and
 * endedSessions tells whether and how often a session has ended.
 */
#include "games/jump/bunnyhop/BunnyHopGameManager.h"

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/scene/Ref.h"
#include "engine/storage/Json.h"
#include "engine/ui/Label.h"
#include "foundation/session/Session.h"
#include "foundation/session/SessionController.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/jump/bunnyhop/BunnyHopScene.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/levels/BunnyHopLevels.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"
#include "games/jump/bunnyhop/platforms/MovingPlatform.h"
#include "games/jump/bunnyhop/session/BunnyHopAnalyticsManager.h"
#include "games/jump/bunnyhop/session/GamePlayAnalyticsData.h"
#include "games/jump/platformer/CharacterJump.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gtest/gtest.h>

#include <vector>

namespace BunnyHop {

// Runs of small levels, without screens and without the network: the test says when the player jumps.
struct BunnyHopRun : TestGameScene {
    BunnyHopRun() : TestGameScene([](GameCatalogue&) {}) {
        LeaveOutDetection();
        person.frameSeconds = 0.04f;
        ActiveScene().Add("Game", [this](SceneObject& object) { game = AddBunnyHopGame(object); });
        game->arGameCore->sessionController->sessionEnded.Subscribe(
            *game, [this](const auto&) { ++endedSessions; });
        // Lets OnStart pass while no level is set. If it came after Start, it would find a config
        // and begin the run a second time.
        person.WaitForFrame();
    }

    void Start(const std::vector<std::string>& rows, float limit = 60) {
        Forget(game->StartLevel(MakeLevel("test", {limit, 30, 10}, rows)));
        // Leaves time for loading. The manager listens for a jump only once the level is ready, so
        // an earlier one would go unheard.
        person.Wait(0.2f);
    }

    // Detection is left out, so both halves are done by hand: JumpStart moves the body and
    // PlayerJumped reports the jump to the game. With 0 seconds the test goes on in the same
    // frame.
    void Jump(float secondsAfter = 0.8f) {
        hero().Find<Platformer::CharacterJump>()->JumpStart();
        game->playerStateController->PlayerJumped();
        person.Wait(secondsAfter);
    }

    SceneObject& hero() const { return game->playerStateController->object(); }
    // 0 is the ground and 1 is standing one row up.
    float row() const { return (hero().transform().position().y - groundHeight) / rowHeight; }
    const Session& session() const { return *game->arGameCore->session; }
    // endedSessions is never set back, so this waits only for the first end in a test.
    bool WaitForTheEnd() {
        return person.WaitAtMost(5, [this] { return endedSessions > 0; });
    }

    Ref<BunnyHopGameManager> game;
    int endedSessions = 0;
};

TEST_F(BunnyHopRun, IsTimedFromTheFirstJumpToTheFlag) {
    Start({"...F...", "...c...", "...c..."});
    // Two seconds without a jump must leave the board at the full minute.
    person.Wait(2);
    EXPECT_EQ(game->timeScoreboard->scoreLabel->text(), "01:00");
    Jump();
    EXPECT_NEAR(row(), 1, 0.01f);
    Jump();
    Jump();
    EXPECT_EQ(endedSessions, 0); // the celebration
    ASSERT_TRUE(WaitForTheEnd());

    EXPECT_EQ(session().endCause, BunnyHopEndCause::Finished);
    EXPECT_EQ(session().levelPath, "level-test");
    // Two jumps of 0.8 s each, and about 0.2 s of the third until the flag is reached.
    EXPECT_NEAR(session().duration, 1.8f, 0.2f);
    EXPECT_EQ(session().fruits, 2);
    EXPECT_EQ(session().stars, 3);
    EXPECT_EQ(game->fruitScoreboard->scoreLabel->text(), "×2");
    EXPECT_TRUE(session().analyticsProperties().contains("detection_metrics"));
    EXPECT_THROW(BunnyHopAnalyticsManager::Instance()->GameEnd(1), std::logic_error); // once for each run
}

TEST_F(BunnyHopRun, RunsOutOfTimeUnlessItCountsUp) {
    Start({"F......"}, 1);
    // The limit of 1 s passes during this wait, and the game over display is still up at 1.3 s.
    Jump(1.3f);
    EXPECT_TRUE(game->gameOverContainer->IsActive());
    ASSERT_TRUE(WaitForTheEnd());
    EXPECT_EQ(session().endCause, BunnyHopEndCause::RanOutOfTime);
    EXPECT_EQ(session().stars, 0);

    // Works on a copy, so the config of the first run is left as it was.
    const auto countingUp = std::make_shared<JumpLevelConfig>(*game->jumpLevelConfig);
    countingUp->timerType = JumpTimerType::CountUp;
    Forget(game->StartLevel(countingUp));
    Jump(3);
    // Three seconds are well past the limit of 1 s, which has no effect when counting up.
    EXPECT_EQ(game->gameState.value(), GameState::Playing);
    EXPECT_NEAR(game->timeScore.value(), 3, 0.1f);
}

TEST_F(BunnyHopRun, AStopInTheFrameOfTheFirstJumpEndsItOnce) {
    Start({"F......"});
    // The core is not playing yet, so both stops wait in EndGame for it. The first to get through
    // records the run and ends the other's wait.
    Jump(0);
    Forget(game->UserStopGame());
    Forget(game->UserStopGame());
    person.Wait(1);
    EXPECT_EQ(endedSessions, 1);
    EXPECT_EQ(session().endCause, BunnyHopEndCause::ManualStop);
}

TEST_F(BunnyHopRun, APauseClosesItAsStopped) {
    Start({"F......"}, 2);
    Jump();
    world.application.pauseChanged.Raise(true);
    // Goes far beyond the limit of 2 s. If the run's waits outlived the pause, the end would be
    // recorded again or as out of time.
    person.Wait(4);
    EXPECT_EQ(endedSessions, 1);
    EXPECT_EQ(session().endCause, BunnyHopEndCause::ManualStop);
    EXPECT_EQ(session().levelPath, "level-test");
}

TEST_F(BunnyHopRun, AResetLeavesOneLevelAndNothingOfTheLastRun) {
    Start({"F......", ".......", "...j..."});
    Jump();
    // Puts the hero inside the level that is about to be destroyed. LoadLevelMap has to take it
    // out first, or it would go too.
    hero().SetParent(game->levelGrid->object(), Placement::KeepInWorld);
    Forget(game->ResetGameToInitialState());
    Forget(game->ResetGameToInitialState());
    person.Wait(0.5f);
    // Two resets overlap, and only one grid may remain in the container.
    EXPECT_EQ(game->platformContainer->children().size(), 1u);
    EXPECT_NEAR(row(), 0, 0.01f);
    EXPECT_EQ(game->gameState.value(), GameState::NotStarted);
}

TEST_F(BunnyHopRun, ItemsAndPlatformsTakeTheHeroWhereTheyShould) {
    // The last string is row 1, and row is the height at which the hero should be at the end. In
    // the second case that is row 4, the second string from the top. The three x cases follow one
    // platform over time: it still holds at 2.2 s, has let the hero down by 3.2 s, and can be
    // jumped on again after 4.6 s.
    const struct {
        std::vector<std::string> rows; // from the top
        std::vector<float> jumps;      // the seconds after each
        float row;
    } cases[] {
        {{"=======", "......."}, {1}, 0},
        {{"=======", "=======", ".......", ".......", "...m..."}, {1.6f}, 4},
        {{"=======", "=======", ".......", "...g..."}, {0.8f, 1.2f}, 3},
        {{"...#...", "...=..."}, {1}, 0},
        {{"...x..."}, {2.2f}, 1},
        {{"...x..."}, {3.2f}, 0},
        {{"...x..."}, {4.6f, 0.8f}, 1},
        {{"..^^..."}, {3.8f}, 4},
        {{"=======", "=======", "=======", "=======", "=======", "=======", "=======", "=======", "=======",
             "=======", "=======", "...j..."},
            {4.5f}, 9},
    };
    for (const auto& test : cases) {
        Start(test.rows);
        for (const float seconds : test.jumps)
            Jump(seconds);
        EXPECT_NEAR(row(), test.row, 0.01f) << test.rows.back() << " after " << test.jumps.front();
    }
}

TEST_F(BunnyHopRun, ALiftComesBackForWhoeverHasFallenOff) {
    Start({"..^^..."});
    Jump(1);
    // Takes the hero off the lift halfway. The lift must finish its way up to row 4 alone.
    hero().transform().SetPosition({0, groundHeight, 0});
    const Transform& lift = Find<MovingPlatform>()->transform();
    person.Wait(3);
    EXPECT_NEAR(lift.position().y, RowTop(4), 0.01f);
    // The first look finds the lift back at row 1, and the second, 3 s later, that it has stayed
    // there.
    for (const float seconds : {5, 3}) {
        person.Wait(seconds);
        EXPECT_NEAR(lift.position().y, RowTop(1), 0.01f);
    }
}

TEST_F(BunnyHopRun, TheBodySteersUntilTheKeysTakeOver) {
    Start({"F......"});
    const auto standAt = [this](int x) {
        // Thirty frames of 0.04 s make 1.2 s, in which the hero can reach the place. The pose is
        // raised anew for each frame.
        for (int frame = 0; frame < 30; ++frame) {
            PoseDetection detection {.frameSize = {256, 144}};
            detection.playerPoseByPlayerIndex = {
                PlayerPose {StandingPose({x, 50}, 1.3), Now().realSeconds()}};
            game->arGameCore->detectionManager->capturePoseDetection.Raise(detection);
            person.WaitForFrame();
        }
        return hero().transform().position().x;
    };
    // The picture is 256 wide, so 128 is its middle. 34 to the right of it leads to column 5 of 0
    // to 6, and 10, near the left edge, to column 0.
    EXPECT_NEAR(standAt(128 + 34), ColumnMiddle(5), 0.05f);
    EXPECT_NEAR(standAt(10), ColumnMiddle(0), 0.02f);

    person.input.Tap(Key::Up);
    EXPECT_EQ(game->gameState.value(), GameState::NotStarted);
    // Before this key, Up does not start the run. After it, the body no longer steers: standing at
    // 200 leaves the hero in column 0.
    person.input.Tap(Key::P);
    EXPECT_NEAR(standAt(200), ColumnMiddle(0), 0.02f);
    person.input.Tap(Key::Up);
    person.Wait(0.2f);
    EXPECT_EQ(game->gameState.value(), GameState::Playing);
    EXPECT_GT(row(), 0.5f);
}

TEST(BunnyHopScores, SortByStarsThenTimeAndShowRoundedTimes) {
    EXPECT_GT(BunnyHopGameManager::NormalizeScore(2, 90, 0), BunnyHopGameManager::NormalizeScore(1, 10, 30));
    // One second is worth 10,000 and so outweighs the 30 fruits.
    EXPECT_GT(BunnyHopGameManager::NormalizeScore(1, 10, 0), BunnyHopGameManager::NormalizeScore(1, 11, 30));
    EXPECT_EQ(BunnyHopGameManager::FormatTime(59.5f), "01:00");
    // Halves go to the even second: 58.5 becomes 58, while 59.5 becomes 60.
    EXPECT_EQ(BunnyHopGameManager::FormatTime(58.5f), "00:58");
}

TEST(BunnyHopScores, StarsAreThoseOfTheLastSchemeThatIsMet) {
    using enum BunnyHopEndCause;
    JumpLevelConfig level;
    level.scoringScheme = {{1, 60, 0}, {1.5f, 50, 0}, {2, 45, 5}, {3, 30, 4}};
    EXPECT_EQ(level.CalculateStars(Finished, 45, 5), 2);
    // The search climbs the list and stops at the first scheme that is not met. 25 s and 4 fruits
    // would do for 3 stars, but the entry for 2 asks for 5 fruits, so the result is 1.5.
    EXPECT_EQ(level.CalculateStars(Finished, 25, 4), 1.5f);
    EXPECT_EQ(level.CalculateStars(Finished, 61, 9), 0);
    EXPECT_EQ(level.CalculateStars(ManualStop, 1, 9), 0);
    EXPECT_EQ(level.GetNextLevelScoringScheme(std::nullopt)->stars, 1);
    // A record of 0 stars is not the same as no record: it leads to the scheme for 2 stars, not to
    // the first.
    EXPECT_EQ(level.GetNextLevelScoringScheme(JumpLevelRecord {.stars = 0})->stars, 2);
    EXPECT_FALSE(level.GetNextLevelScoringScheme(JumpLevelRecord {.stars = 3}));
}

TEST(BunnyHopMetrics, QuantilesAreMidpointsAndEmptyRunsGiveZeros) {
    AggregatedDetectionMetrics metrics;
    EXPECT_EQ(metrics.analyticsProperties()["jump_per_second"], 0);
    // Given out of order on purpose. Sorted they are 1, 2, 3, 4, and the quartiles lie midway
    // between neighbours, at 1.5 and 3.5.
    metrics.jumps = {{0, 4}, {0, 1}, {0, 3}, {0, 2}};
    metrics.poses = {{.position = {0.5f, 0}, .headDetected = true}, {.position = {0.25f, 0}}};
    const Json properties = metrics.analyticsProperties();
    EXPECT_EQ(properties["p25_jump_speed"], 1.5f);
    EXPECT_EQ(properties["p75_jump_speed"], 3.5f);
    // The way from 0.5 to 0.25 counts as 0.25, without its sign.
    EXPECT_EQ(properties["total_horizontal_movement"], 0.25f);
    EXPECT_EQ(properties["head_detected_rate"], 0.5f);
}

} // namespace BunnyHop
