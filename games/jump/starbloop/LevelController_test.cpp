/*
 * Plays matches with a simulated person, as a rule in frames of 0.1 s. Open starts the game for a
 * number of players, TakeOff brings it to Playing, and Hover keeps one bird up by raising the
 * event of a detected jump. A bird that gets no jumps falls, which is how a test settles who
 * crashes first. Since level is empty at first, Open or Load has to come before its use.
 */
#include "games/jump/starbloop/LevelController.h"

#include "engine/async/Task.h"
#include "engine/input/Keys.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "gameframework/testing/TestGameScene.h"
#include "gameframework/testing/TestPerson.h"
#include "games/jump/starbloop/Starbloop.h"
#include "games/jump/starbloop/art/GameAssets.h"
#include "games/jump/starbloop/art/Scenery.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/PoseDetection.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/fitness/FitnessMoveType.h"
#include "pose/networks/MlProcessorUtils.h"
#include "pose/testing/TestPoses.h"
#include "progression/testing/TestMods.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

namespace FlappyJump {

// Matches without the network: the test says who is seen, and who jumps.
struct StarbloopMatch : TestGameScene {
    StarbloopMatch() : TestGameScene(AddStarbloop) { person.frameSeconds = 0.1f; }

    void Open(std::optional<int> playerCount) {
        LeaveOutDetection();
        Load("Starbloop");
        // Has to happen before the view is opened, since LevelController reads the count in
        // OnStart. Without a count the map is empty, which gives one player.
        PlayerPrefsStore::SetFlexiblePlayerSettings(playerCount
                ? std::map<GameId, int> {{GameId::FlappyJump, *playerCount}}
                : std::map<GameId, int>());
        Forget(Find<SingleClassicARGameManager>()->OpenGameplayView(false));
        ASSERT_TRUE(person.WaitAtMost(
            1, [] { return Find<LevelController>() && !Find<LevelController>()->birds().empty(); }));
        level = Find<LevelController>();
    }

    void TakeOff() {
        for (int press = 0; press < 2; ++press) {
            person.input.Tap(Key::Space);
            person.Wait(0.2f);
        }
        ASSERT_TRUE(person.WaitAtMost(5, TestPerson::IsPlaying));
    }

    CvDetectionManager& detection() const { return *level->gameCore->detectionManager; }
    Bird& bird(std::size_t index) const { return *level->birds().at(index); }
    void Jump(int player) const {
        detection().captureFitnessMoveDetection.Raise({FitnessMoveType::JumpRope, player});
    }

    void Hover(int player, float seconds) {
        for (float time = 0; time < seconds; time += person.frameSeconds) {
            // Jumps only when the bird is low and already falling; with the height alone it would
            // jump again in each low frame of the rise.
            if (bird(std::size_t(player)).transform().position().y < 0.93f
                && bird(std::size_t(player)).body->velocity().y < 0)
                Jump(player);
            person.WaitForFrame();
        }
    }

    Ref<LevelController> level;
};

TEST_F(StarbloopMatch, APlayerIsReadyWhenSeenForAWhileAndThenJumps) {
    Open(2);
    PoseDetection onlyTheFirst {.frameSize = {256, 144}};
    onlyTheFirst.playerPoseByPlayerIndex = {PlayerPose {StandingPose({64, 50}, 1.3)}, std::nullopt};
    person.WaitForFrame();
    detection().capturePoseDetection.Raise(onlyTheFirst);
    // After 2.5 s in view a jump doesn't count yet; the same jump after 3.7 s does. Player 1 is
    // missing from the poses, so its jump has no effect, and with one bird waiting the match is
    // still in WaitForPlayers 2 s later.
    person.Wait(2.5f);
    Jump(0);
    EXPECT_EQ(bird(0).state.value(), Bird::State::WaitingForPlayer);

    person.Wait(1.2f);
    Jump(0);
    Jump(1);
    person.Wait(2);
    EXPECT_EQ(bird(0).state.value(), Bird::State::ReadyToPlay);
    EXPECT_EQ(bird(1).state.value(), Bird::State::WaitingForPlayer);
    EXPECT_EQ(level->state.value(), LevelState::WaitForPlayers);
}

TEST_F(StarbloopMatch, ItsSetUpIsLeftByKeysOnlyOnPurpose) {
    Open(2);
    person.input.Tap(Key::Return);
    person.Wait(1);
    ASSERT_TRUE(level);
    person.input.Tap(Key::Up);
    person.input.Tap(Key::Return);
    EXPECT_TRUE(person.WaitAtMost(2, [this] { return !level; }));
}

TEST_F(StarbloopMatch, WhoFliesLongestWins) {
    Open(2);
    TakeOff();
    // Bird 0 gets no jumps and falls. The first gate is made at 4 s and reaches the centre at
    // about 7.3 s, the second is made only at about 8 s, so one has passed.
    Hover(1, 8);
    EXPECT_EQ(bird(0).state.value(), Bird::State::Dead);
    EXPECT_EQ(bird(1).state.value(), Bird::State::Playing);
    EXPECT_EQ(level->GetPipesPassedCount(), 1);

    // A pylon 1.5 high bars the way of a bird that jumps whenever it sinks below 0.93. From 0.8 it
    // comes 0.6 nearer within the next second, so the crash falls at about 8.7 s.
    level->CreatePipe(1.5f, 0.8f, true);
    Hover(1, 1);
    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<GameSummaryView>()); }));
    const Session& session = *level->gameCore->session;
    EXPECT_EQ(session.winnerIndex, 1);
    EXPECT_NEAR(session.winnerSurvivalTime, 8.7f, 0.3f);
    EXPECT_FLOAT_EQ(session.score, 1000 * session.winnerSurvivalTime);
    person.Wait(1);
}

TEST_F(StarbloopMatch, WhoMeetsAGateLaterHasNoAdvantage) {
    Open(2);
    TakeOff();
    level->CreatePipe(1.5f, 1.2f, true);
    // Hovering for half a frame lasts just one frame, so the two take turns: 60 frames, about 6 s
    // in all.
    for (int frame = 0; frame < 30; ++frame)
        for (const int player : {0, 1})
            Hover(player, person.frameSeconds / 2);
    ASSERT_EQ(bird(0).state.value(), Bird::State::Dead);
    // Bird 0 flies further left and meets the pylon later, but comparableDiedTime evens this out
    // to about one frame.
    EXPECT_GT(bird(0).diedTime, bird(1).diedTime + 0.3f);
    EXPECT_NEAR(bird(0).comparableDiedTime(), bird(1).comparableDiedTime(), person.frameSeconds + 0.01f);
}

TEST_F(StarbloopMatch, BeginnersHaveTimeToFindTheRhythmAndOfTwoWhoCrashTogetherTheFirstWins) {
    Open(2);
    TakeOff();
    person.Wait(3);
    EXPECT_EQ(bird(0).state.value(), Bird::State::Playing);
    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<GameSummaryView>()); }));
    EXPECT_EQ(level->gameCore->session->winnerIndex, 0);
}

TEST_F(StarbloopMatch, AStoppedMatchHasNoWinnerAndEndsOnce) {
    Open(std::nullopt);
    EXPECT_EQ(level->birds().size(), 1u);
    TakeOff();
    level->gameCore->StopGame(true);
    ASSERT_TRUE(person.WaitUntil([this] { return Find<GameSummaryView>() && !backend.sessions().empty(); }));
    // Longer than the 2 s that EndMatch waits, so a second ending would show up as another summary
    // or session.
    person.Wait(5);
    EXPECT_EQ(level->gameCore->session->winnerIndex, -1);
    EXPECT_EQ(ActiveScene().FindAllInChildren<GameSummaryView>(Search::InactiveToo).size(), 1u);
    EXPECT_EQ(backend.sessions().size(), 1u);
}

TEST_F(StarbloopMatch, AModIsTheFirstPlayersFlyer) {
    AddTestMods(games.mods());
    GiveAndActivateMod(ModId::StarbloopMonkey);
    EXPECT_EQ(Bird::GetCharacter(0), Character::Monkey);
    EXPECT_NE(Bird::GetCharacter(1), Character::Monkey);
}

TEST_F(StarbloopMatch, GatesGetNarrowerAndTheGroundHasNoSeam) {
    Open(1);
    std::vector<float> gaps;
    for (int gate = 0; gate < 25; ++gate) {
        // 4 s is enough for either interval, so each frame makes a gate. Setting Playing skips the
        // set-up.
        level->pipeSpawnTimer = 4;
        level->state.Set(LevelState::Playing);
        level->scenery->Scroll(5);
        bird(0).Freeze();
        person.WaitForFrame();
        gaps.push_back(level->pipeList().back().GapEdge() - level->pipeList().end()[-2].GapEdge());
    }
    // Checks the gates on both sides of each step: the one that reaches a limit, such as the
    // twelfth, still has the old width.
    for (const auto& [gate, gap] :
        std::map<int, float> {{5, 1}, {6, 0.8f}, {12, 0.8f}, {13, 0.7f}, {24, 0.7f}, {25, 0.6f}})
        EXPECT_NEAR(gaps[std::size_t(gate - 1)], gap, 1e-4f) << gate;

    std::vector<float> middles;
    for (const Ref<Piece>& piece : level->scenery->groundList())
        middles.push_back(piece->transform().position().x);
    // The list need not run from left to right after scrolling. From the first middle to the third
    // there are two steps, 2.4 each if no seam opens.
    std::ranges::sort(middles);
    EXPECT_NEAR(middles[2] - middles[0], 4.8f, 1e-3f);
}

TEST_F(StarbloopMatch, DrawnPlayersKeepTheirFlyersUp) {
    // No jumps are raised here and LeaveOutDetection isn't called, so what keeps the birds up has
    // to come from the demo itself.
    person.frameSeconds = 1.0f / 20;
    MlProcessorUtils::settings().networkThreads = 1;
    Load("FlappyJumpDemo");
    level = Find<LevelController>();
    ASSERT_TRUE(person.WaitAtMost(7, [this] { return level->GetPipesPassedCount() > 0; }));
    EXPECT_EQ(bird(0).state.value(), Bird::State::Playing);
    EXPECT_EQ(bird(1).state.value(), Bird::State::Playing);
}

} // namespace FlappyJump
