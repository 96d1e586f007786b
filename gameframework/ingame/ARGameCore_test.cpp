/*
 * Plays games in a test world against a test server, and checks the states, the saved session, the
 * files and the reports that come of them. The fixture has no camera: Start() builds a stage with
 * a core and a rule, ShowPicture() hands the core a frame, and Play() goes on from there to
 * Playing. The tests move time on with Step and StepUntil, so they choose how far the half second
 * at the end has run. The clock is also tested by itself, without a core.
 */
#include "gameframework/ingame/ARGameCore.h"

#include "engine/camera/Cameras.h"
#include "engine/device/Device.h"
#include "engine/render/Texture.h"
#include "engine/storage/Json.h"
#include "engine/testing/TestCamera.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestVideos.h"
#include "engine/testing/TestWorld.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/session/SessionController.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/startup/AppStateManager.h"
#include "foundation/testing/TestReports.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/files/SessionFileManager.h"
#include "media/files/UnkeptSessions.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/FrameInformation.h"

#include <gmock/gmock.h>

using GameState = ARGameCore::GameState;
using testing::ElementsAre;
using testing::HasSubstr;

// Fills in the session when the game ends.
struct EndingRule : Component {
    Ref<ARGameCore> core;
    float finalScore = 0;

    // Runs within the change to Ending, so the score is in the session before it is sent. With
    // finalScore left at 0 the session counts as having no score of its own, and the one on the
    // ScoreController is saved.
    void OnStart() override {
        core->state.Subscribe(*this, [this](GameState state) {
            if (state == GameState::Ending && core->session)
                core->session->score = finalScore;
        });
    }
};

// The core with all that it needs, but for a camera: the tests bring the pictures.
class Core : public testing::Test {
protected:
    // The endpoint must point to the test server before a core makes its first request. With the
    // list of cameras emptied, no real picture can start the session ahead of ShowPicture().
    Core() {
        GlobalConfig::instance().parseGraphQLEndpoint = server.address() + "/graphql";
        world.services.Get<Cameras>().Replace({});
        activity->id = GameId::Reaction;
    }

    // The states are recorded only after the first step, yet the list begins with Initializing,
    // because a ReactiveProperty hands its present value to a new subscriber.
    ARGameCore& Start() {
        core = AddGameStage(ActiveScene(), {.activity = activity});
        core->sessionController->sessionEnded.Subscribe(
            *core, [this](const auto& event) { endings.push_back(event); });
        rule = ActiveScene().Add("Rule").Add<EndingRule>();
        rule->core = core;
        world.Step(0);
        core->state.Subscribe(*core, [this](GameState state) { states.push_back(state); });
        return *core;
    }

    // The picture takes the core to Setup, and the step gives it the next frame, in which play
    // begins. A failed ASSERT leaves only this helper; the test that called it goes on.
    void Play() {
        ShowPicture();
        core->OnInitialSetupDone();
        world.Step(0.1f);
        ASSERT_EQ(core->state.value(), GameState::Playing);
    }

    // Raises the manager's own event, so the picture takes the same way into the core as one from
    // a camera.
    void ShowPicture() {
        core->detectionManager->captureCameraFrame.Raise(
            {std::make_shared<Texture>(glm::ivec2(16, 9)), true});
    }

    void WaitForEnd() {
        ASSERT_TRUE(world.StepUntil([&] { return core->state.value() == GameState::Ended; }));
    }

    // Made to be polled by StepUntil: it collects the inputs of saving requests, passes over all
    // others, and stays true once one has been found.
    bool HasSaved() {
        for (const TestServer::Request& request : server.TakeRequests())
            if (request.body.find("mutation CreateGameSession") != request.body.npos)
                saved.push_back(ParseJson(request.body)["variables"]["input"]);
        return !saved.empty();
    }

    // Chooses the reply by the operation's name in the body. Whatever is neither a login nor the
    // query for the best score gets the last reply, and so does the saving of a session.
    static TestServer::Reply Answer(const TestServer::Request& request) {
        if (request.body.find("mutation LogInAnonymously") != request.body.npos)
            return TestServer::Answer(200,
                R"({"data":{"logInWith":{"__typename":"LogInWithPayload","viewer":{"__typename":"Viewer","user":)"
                R"({"__typename":"User","id":"u","objectId":"ada","username":"ada",)"
                R"("createdAt":"2024-05-01T10:00:00.000Z"},"sessionToken":"secret"}}}})");
        if (request.body.find("query GetUserBestScoreAndSessionsCount") != request.body.npos)
            return TestServer::Answer(200,
                R"({"data":{"best":{"__typename":"GameSessionConnection","edges":[{"__typename":"GameSessionEdge",)"
                R"("node":{"__typename":"GameSession","id":"s","score":41.5}}]},)"
                R"("sessions":{"__typename":"GameSessionConnection","count":3},)"
                R"("visibleSessions":{"__typename":"GameSessionConnection","count":1}}})");
        return TestServer::Answer(200, R"({"data":{"createGameSession":null}})");
    }

    // Members are made in this order and destroyed in reverse, so the world is there before the
    // server and outlasts it.
    TestWorld world;
    TestServer server {Answer};
    std::shared_ptr<ActivityBase> activity = std::make_shared<ActivityBase>();
    Ref<ARGameCore> core;
    Ref<EndingRule> rule;
    std::vector<GameState> states;
    std::vector<SessionController::SessionEndedEvent> endings;
    std::vector<Json> saved; // what the backend was asked to save
};

TEST_F(Core, TakesAGameFromTheFirstPictureToTheSavedSession) {
    Start();
    ShowPicture();
    // The first picture makes the session. A second one must leave it alone, or the game would
    // change its localId midway.
    const std::shared_ptr<Session> session = core->session;
    ShowPicture();
    EXPECT_EQ(core->session, session);
    std::string thumbnail;
    core->thumbnailCapturer->doThumbnailSave.Subscribe(*core, [&](const auto& path) { thumbnail = path; });
    Play();
    ScoreController& score = Hud::Score().Instantiate();
    TimeController& time = Hud::Clock().Instantiate();
    time.StartTimer(60);
    score.UpdateScore(7);
    world.Step(1);

    // Setting the same value again still notifies, which is why Ending is expected twice in the
    // list below.
    core->state.Set(GameState::Ending); // the rule, because the player has lost,
    core->state.Set(GameState::Ending); // and something else that had noticed it, too
    EXPECT_EQ(time.state, TimeController::TimeState::Ended);
    world.Step(0.4f);
    EXPECT_EQ(core->state.value(), GameState::Ending); // the video goes on for a moment
    // 0.4 + 0.2 = 0.6 s is past the half second that the core waits. Saving the files may take
    // more frames, hence the wait.
    world.Step(0.2f);
    WaitForEnd();
    EXPECT_THAT(states,
        ElementsAre(GameState::Initializing, GameState::Setup, GameState::Playing, GameState::Ending,
            GameState::Ending, GameState::Ended));
    EXPECT_FALSE(core->detectionManager->object().IsActive());
    EXPECT_EQ(thumbnail,
        SessionFileManager::GetLocalSessionVideoThumbnailPath(
            session->localId, SceneRecorder::Quality::p720, SessionFileManager::Location::Temp));
    EXPECT_TRUE(std::filesystem::exists(thumbnail));

    ASSERT_TRUE(world.StepUntil([&] { return HasSaved(); }));
    // Two changes to Ending, but one session saved and one ending raised.
    ASSERT_EQ(saved.size(), 1u);
    EXPECT_EQ(saved[0]["localId"], session->localId);
    EXPECT_EQ(saved[0]["score"], 7);
    ASSERT_EQ(endings.size(), 1u);
    EXPECT_TRUE(endings[0].isEndedCompletely);
}

TEST_F(Core, SavesWhatTheRuleFillsInAtTheEnd) {
    Start();
    Play();
    // There is no ScoreController in this test, so the 8 can only come from the rule.
    rule->finalScore = 8;
    core->StopGame(false);
    ASSERT_TRUE(world.StepUntil([&] { return HasSaved(); }));
    EXPECT_EQ(saved[0]["score"], 8);
}

TEST_F(Core, SavesTheVideoOfAProgramThatIsClosedAsTheGameEnds) {
    Start();
    Play();
    // Closing is only worth testing once the recorder runs; before that there would be no video to
    // save.
    world.StepUntil(
        [&] { return std::ranges::count(world.TakeLines(), "SceneRecorder: Started recording"); });
    world.Step(0.1f);
    core->StopGame(true);
    world.application.Quit();
    // The core holds back the quitting from before its half second until the files are written, so
    // the program may not end yet.
    EXPECT_FALSE(world.application.MayEnd());
    world.Step(0.6f);
    ASSERT_TRUE(world.StepUntil([&] { return world.application.MayEnd(); }));
    EXPECT_TRUE(exists(SessionFileManager::GetLocalSessionVideoPath(
        core->session->localId, SceneRecorder::Quality::p720, SessionFileManager::Location::Temp)));
}

TEST_F(Core, LeavesNoVideoOfPlayersWhoKeepNone) {
    PlayerPrefsStore::saveVideo.Set(false);
    Start();
    Play();
    world.StepUntil(
        [&] { return std::ranges::count(world.TakeLines(), "SceneRecorder: Started recording"); });
    world.Step(0.1f);
    core->StopGame(true);
    world.Step(0.6f);
    WaitForEnd();
    constexpr auto temporary = SessionFileManager::Location::Temp;
    // The files are written even for a player who keeps no videos; the session is only noted in
    // UnkeptSessions, whose DeleteFiles() then removes both.
    EXPECT_EQ(SessionFileManager::ListFiles(temporary).size(), 2u); // with the thumbnail, for the summary
    UnkeptSessions::Current().DeleteFiles();
    EXPECT_EQ(SessionFileManager::ListFiles(temporary).size(), 0u);
}

TEST_F(Core, IsNamedWhenTheDeviceGetsHot) {
    ActiveScene().Add("App").Add<AppStateManager>();
    const auto gameInReport = [](ThermalState state) {
        ThisDevice().state.Set({.thermalState = state});
        // Looks at the latest report; "none" also stands for a report without a game_id.
        return Reported("thermal_state_change").back().value("game_id", "none");
    };
    Start();
    Play();
    EXPECT_EQ(gameInReport(ThermalState::Severe), "reaction");
    core->StopGame(true);
    EXPECT_EQ(gameInReport(ThermalState::Light), "none");
}

TEST_F(Core, EndsWhenItIsStoppedOrLeftForAnotherProgram) {
    Start();
    // Before play there is nothing to stop: the call logs an error and the game can still be
    // played.
    core->StopGame(true);
    EXPECT_THAT(world.TakeErrors(), ElementsAre("Unexpected calling StopGame() while game has not started"));
    Play();
    core->StopGame(true);
    world.Step(0.1f);
    // Only 0.1 s of the half second has passed. The pause starts the saving itself instead of
    // waiting for the rest.
    world.application.SetPaused(true); // does not wait for the end of the video
    WaitForEnd();
    // Lets the interrupted half second run out. The first run must then notice that the pause has
    // taken over, and not end the game again.
    world.Step(1);
    world.application.SetPaused(false);

    core->isRestart = true;
    core->Reset();
    Play();
    // Paused while playing, the game skips the half second altogether, but saving still takes
    // time, so the state is Ending at first.
    world.application.SetPaused(true);
    EXPECT_EQ(core->state.value(), GameState::Ending);
    WaitForEnd();
    world.Step(1);
    EXPECT_EQ(core->state.value(), GameState::Ended);
    ASSERT_EQ(endings.size(), 2u);
    EXPECT_NE(endings[0].session, endings[1].session);
    // The stop button leaves a game incomplete, while a pause counts as a complete end.
    EXPECT_FALSE(endings[0].isEndedCompletely);
    EXPECT_TRUE(endings[1].isEndedCompletely);
    EXPECT_TRUE(endings[1].isRestart);
}

TEST_F(Core, ShowsWhatBelongsToThePlay) {
    SceneObject& stopButton = ActiveScene().Add("StopButton");
    SceneObject& poster = ActiveScene().Add("Poster");
    Start();
    core->enableDuringPlay = {stopButton};
    core->disableDuringPlay = {poster};
    Play();
    EXPECT_TRUE(stopButton.IsActive());
    EXPECT_FALSE(poster.IsActive());
    // The objects change back within the call, without another step.
    core->StopGame(false);
    EXPECT_FALSE(stopButton.IsActive());
    EXPECT_TRUE(poster.IsActive());
}

TEST_F(Core, KnowsTheBestScore) {
    Start();
    // Nobody asks for the score here: the core fetches it by itself. Above 0 means that the reply
    // has come.
    ASSERT_TRUE(world.StepUntil([&] { return core->highScore > 0; }));
    EXPECT_EQ(core->didFetchHighScore.value(), 41.5f);
}

TEST(TimeController, CountsDownWholeSeconds) {
    TestWorld world;
    TimeController& time = ActiveScene().Add("Time").Add<TimeController>();
    std::vector<int> seconds;
    time.timeUpdated.Subscribe(time, [&](int remaining) { seconds.push_back(remaining); });
    time.StartTimer(8);
    // The remaining time is rounded up and reported only when the whole number changes: 8 - 0.9 =
    // 7.1 still counts as 8, and 6.9 as 7.
    world.Step(0.9f);
    world.Step(0.2f);
    time.state = TimeController::TimeState::Frozen;
    // A frozen clock loses nothing. Had it run on, 4.9 s would have been left and a 5 reported.
    world.Step(2);
    time.state = TimeController::TimeState::Running;
    // 6.9 - 0.5 = 6.4 is still 7, so nothing new is reported before the key is tapped.
    world.Step(0.5f);
    TestInput input;
    input.Tap(Key::T);
    input.Tap(Key::T); // beyond the end
    world.Step(3);
    EXPECT_THAT(seconds, ElementsAre(8, 7, 2, 0));
    EXPECT_EQ(time.state, TimeController::TimeState::Ended);
}

TEST_F(Core, HoldsOnToItsPlayersFromTheEndOfTheSetUp) {
    const auto consistency = [&] {
        // The config is optional, so the defaults stand in while none is set.
        return core->detectionManager->trackingConfig.value_or(PlayerTrackingConfig())
            .consistencyRateForPositionAndScale;
    };
    Start();
    ShowPicture();
    EXPECT_EQ(consistency(), 0);
    Play();
    EXPECT_EQ(consistency(), 1);
}

TEST_F(Core, TakesADebugVideoInsteadOfTheCameraOnce) {
    const auto camera = std::make_shared<TestCamera>();
    // Unlike the other tests this one needs a camera, to see whether it is started.
    world.services.Get<Cameras>().Replace({camera});
    // Must come before Start(), since the core reads it when it is created.
    GameDataStore::instance().enableCvDetection = false;
    const std::filesystem::path video = world.dataFolder.path() / "video.mp4";
    TestVideo::Write(world, video, 1);

    ARGameCore::SetDebugVideoPath(video);
    Start();
    // No ShowPicture() here: the picture that leads to Setup comes from the video.
    EXPECT_TRUE(world.StepUntil([&] { return core->state.value() == GameState::Setup; }));
    EXPECT_EQ(camera->state.value(), CameraState::Stopped);

    // The path served the first core only, so the second one goes back to the camera.
    core->object().DestroyNow();
    Start();
    EXPECT_NE(camera->state.value(), CameraState::Stopped);
}
