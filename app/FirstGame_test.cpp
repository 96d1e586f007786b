/*
 * Follows a new player through the whole application: the introduction, a full round, a round
 * stopped early, and then the high score and the recorded video. The backend runs beside it, so
 * the test can wait until both sessions have been saved with their videos. The score of the first
 * round is kept, to be compared with the best score shown at the end.
 */
#include "app/AllScenes.h"
#include "backend/OwnBackend.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/session/Session.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/testing/TestPerson.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/landing/GameStatistics.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "games/drills/reaction/ReactionDrillRule.h"
#include "games/drills/targets/DemoPlayer.h"
#include "home/HomeView.h"

#include <gmock/gmock.h>

using namespace Reaction;

// The whole application from its first start, with its backend, and somebody who plays.
class FirstGame : public testing::Test {
protected:
    FirstGame() {
        GlobalConfig::instance().parseGraphQLEndpoint = backend.address() + "/graphql";
        GlobalConfig::instance().parseEndpoint = backend.address() + "/parse";
        RegisterAllScenes(world.scenes);
        Forget(world.scenes.Load("SplashScene", LoadMode::Single));
    }

    ~FirstGame() override {
        for (const std::string& error : world.TakeErrors()) // who only tests has no videos
            EXPECT_THAT(error, testing::MatchesRegex("assets/videos/.* cannot be played.*"));
    }

    template <class T> static Ref<T> Find() { return TestPerson::Find<T>(); }

    // Has to be called after the game's scene is open and before the round starts. The rule may
    // still be inactive then, hence the wider search. The config is copied before the change, so
    // that others who share the old one keep their duration.
    static void MakeRoundLast(int seconds) {
        const auto rule = ActiveScene().FindInChildren<ReactionDrillRule>(Search::InactiveToo);
        const auto config = std::make_shared<ReactionDrillConfig>(*rule->config);
        config->gameDuration = seconds;
        rule->config = config;
    }

    // The backend is asked again until it has them.
    bool WaitForSavedSessions(int count) {
        // Saving goes on in the background, so one answer may come too early. Each request is
        // finished before the next is sent, and after 100 of them the wait has failed.
        for (int i = 0; i < 100; ++i) {
            const Task<GameStatistics> statistics = FetchGameStatistics(GameId::Reaction);
            person.WaitUntil([&] { return !statistics.IsRunning(); });
            if (statistics.result().sessionsWithVideo == count)
                return true;
        }
        return false;
    }

    TestWorld world;
    OwnBackend backend;
    TestPerson person {world};
};

TEST_F(FirstGame, IsPlayedAndFoundAgain) {
    person.Tap("Let's go");
    person.Tap("Got it");
    person.Tap("All right");
    person.PassSpeedCheck();
    person.Tap("Reaction");

    person.Tap("Play");
    MakeRoundLast(5);
    person.Tap("Let's play");
    // Plays the round in place of a person, so that there is a score to find again.
    ActiveScene().Add<DemoPlayer>();
    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<GameSummaryView>()); }));
    const std::shared_ptr<GameSummaryViewModel> summary = Find<GameSummaryView>()->model();
    const float score = summary->session.value()->score;
    EXPECT_GT(score, 0);
    // The thumbnail is made after the summary has appeared, so its path is empty at first.
    EXPECT_TRUE(person.WaitUntil([&] { return !summary->sessionThumbnailPath.value().empty(); }));
    EXPECT_TRUE(WaitForSavedSessions(1));

    person.Tap("Play again");
    ASSERT_TRUE(person.WaitUntil([] { return TestPerson::IsPlaying(); }));
    // A tenth of the width and height, which is (192, 108) on a screen of 1920 by 1080.
    person.input.Tap(glm::vec2(Screen::Current().size()) * 0.1f); // shows the button
    person.Tap("Stop");
    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<GameSummaryView>()); }));
    // A round that was stopped early counts as a session with a video, too.
    EXPECT_TRUE(WaitForSavedSessions(2));
    person.Tap("close");

    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<GameTileDetailsView>()); }));
    const Ref<Label> best = Find<GameTileDetailsView>()->highScoreLabel;
    // The stopped round must not have replaced the first one's score.
    EXPECT_TRUE(person.WaitUntil([&] { return best->text() == fmt::format("{}", score); }));
    person.Tap("Highlights");
    person.Tap("Session");
    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<SessionVideoView>()); }));
    const Ref<VideoPlayer> video = Find<SessionVideoView>()->mediaPlayer;
    EXPECT_TRUE(person.WaitUntil([&] { return video->time() > 1; }));
    // Accepts 5 to 6 seconds, which fits the round of five seconds set above.
    EXPECT_NEAR(video->length(), 5.5, 0.5);
    person.Tap("Close");
    person.Tap("Back");
    person.Tap("Close");
    EXPECT_TRUE(person.WaitUntil([] { return bool(Find<HomeView>()); }));
}
