/*
 * Plays sessions in a small scene and compares the reported events with the expected ones. The
 * fixture wires a controller, a timer, metrics and a tracker for one game, and time moves only
 * when a test steps the world. Events are then read back by name, in the order in which they were
 * reported. The last test feeds the metrics tracker by hand instead of playing a session.
 */
#include "foundation/analytics/SessionAnalyticsTracker.h"

#include "engine/testing/TestWorld.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/analytics/PerfStats.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/SessionController.h"
#include "foundation/session/SessionTimer.h"
#include "foundation/testing/TestReports.h"
#include "pose/body/PoseDetection.h"

namespace {

class PlayedScene {
public:
    PlayedScene() {
        SceneObject& scene = ActiveScene();
        controller = scene.Add<SessionController>();
        metrics =
            scene.Add<MetricsTracker>([&](MetricsTracker& m) { m.renderingFPS = scene.Add<PerfStats>(); });
        tracker = scene.Add<SessionAnalyticsTracker>([&](SessionAnalyticsTracker& t) {
            t.metricsTracker = metrics;
            t.gamesToTrack = {game};
            t.sessionTimer = scene.Add<SessionTimer>();
            t.sessionController = controller;
        });
        // The tracker hears only of sessions created after its OnStart has subscribed; a step of
        // zero lets the scene begin without using up time.
        world.Step(0);
    }

    // Steps of one second make the calls due after 2 and 10 seconds fall exactly on a step.
    void Play(int seconds) {
        for (int i = 0; i < seconds; ++i)
            world.Step(1);
    }

    // Joins id and time, as in "a 2s", so that one comparison checks the session, the moment and
    // the order.
    std::vector<std::string> TimesOfStats() const {
        std::vector<std::string> times;
        for (const Json& stats : Reported("game_play_stats"))
            times.push_back(stats["local_id"].get<std::string>() + " "
                + stats["game_play_time_stamp"].get<std::string>());
        return times;
    }

    // Declared first and therefore destroyed last, after the game and the references.
    TestWorld world;
    std::shared_ptr<ActivityBase> game = std::make_shared<ActivityBase>();
    Ref<SessionController> controller;
    Ref<MetricsTracker> metrics;
    Ref<SessionAnalyticsTracker> tracker;
};

} // namespace

TEST(SessionAnalyticsTracker, ReportsAGameFromItsBeginningToItsEnd) {
    PlayedScene scene;
    const std::shared_ptr<Session> session = scene.controller->CreateSession(*scene.game);
    // Set after the session was created; the end report reads the session when it ends and so
    // carries this id.
    session->localId = "a";
    // 25 seconds hold the reports at 2, 10 and 20 seconds. The 20 seconds after the end must add
    // none, which shows that the calls were cancelled.
    scene.Play(25);
    scene.controller->EndSession(session, true, false);
    scene.Play(20);
    EXPECT_EQ(scene.TimesOfStats().back(), "a end_of_game");
    EXPECT_EQ(ReportedNames(),
        (std::vector<std::string> {"start_recording", "game_play_stats", "game_play_stats", "game_play_stats",
            "end_recording", "game_play_stats"}));
    EXPECT_EQ(Reported("end_recording")[0]["duration"], 25);
    // One frame in each second is a rate of 1.
    EXPECT_EQ(Reported("game_play_stats").back()["max_rendering_fps"], 1);
}

TEST(SessionAnalyticsTracker, ForgetsAGameThatIsStartedAgain) {
    PlayedScene scene;
    const std::shared_ptr<Session> first = scene.controller->CreateSession(*scene.game);
    // Ends before the report due at 2 seconds, so the first session leaves only its end_of_game.
    // The times of the second one count from its own start.
    scene.Play(1);
    scene.controller->EndSession(first, false, false);
    const std::shared_ptr<Session> second = scene.controller->CreateSession(*scene.game);
    scene.Play(10);
    EXPECT_EQ(scene.TimesOfStats(),
        (std::vector<std::string> {
            first->localId + " end_of_game", second->localId + " 2s", second->localId + " 10s"}));

    // The session was created for CrossTraining, so GameOf no longer finds a match and throws.
    scene.game->id = GameId::Skipnik;
    scene.controller->EndSession(second, true, true);
    EXPECT_EQ(scene.world.TakeErrors(),
        (std::vector<std::string> {"Unable to find activity by ID CrossTraining."}));
}

TEST(MetricsTracker, CountsDetectionsByTheTimeTheyTake) {
    PlayedScene scene;
    MetricsTracker& metrics = *scene.metrics;
    metrics.StartTracking();
    PoseDetection detection;
    detection.frameSize = {256, 144};
    // Equals 8 detections a second. 0.125 is exact in binary, so 40 of them add up to exactly 5
    // seconds and the 41st is the first to go beyond.
    detection.runningTimeInSeconds = 0.125;
    for (int i = 0; i < 40; ++i) // 5 s: not above them yet
        metrics.HandlePoseResult(detection);
    EXPECT_EQ(metrics.averageDetectionFPS, 0);
    metrics.HandlePoseResult(detection);
    EXPECT_EQ(metrics.averageDetectionFPS, 8);
    EXPECT_EQ(metrics.maxDetectionFPS, 8);
    EXPECT_EQ(metrics.frameHeight, 144);
}
