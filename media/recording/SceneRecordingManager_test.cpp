/*
 * Runs whole sessions through SceneRecordingManager and judges them by the length of the saved
 * videos, the log and the reported events. The tests centre on overlaps and failures: a session
 * stopped while another begins, a scene that is left, a recorder or file that can't be made. After
 * most failures a further session is recorded, to show that the manager has recovered.
 */
#include "media/recording/SceneRecordingManager.h"

#include "foundation/settings/GameDataStore.h"
#include "foundation/testing/TestReports.h"
#include "media/testing/TestRecording.h"

#include <gmock/gmock.h>

using Location = SessionFileManager::Location;

class SceneRecording : public testing::Test {
protected:
    SceneRecordingManager& AddManager() {
        return ActiveScene().Add("Recording").Add<SceneRecordingManager>([&](SceneRecordingManager& manager) {
            manager.cameras = {world.camera};
            manager.recordingQuality = SceneRecorder::Quality::p360;
        });
    }

    // The manager makes its recorder in the background, so this steps the world until the log
    // tells of the start. Time played earlier would be missing from the video and spoil the
    // expected lengths.
    void Start(SceneRecordingManager& manager) {
        manager.StartRecordingIfNeeded();
        world.StepUntil([&] {
            const std::vector<std::string> lines = world.TakeLines();
            return std::count(lines.begin(), lines.end(), "SceneRecorder: Started recording") > 0;
        });
    }

    double LengthOf(const std::string& sessionId) {
        return world
            .Open(SessionFiles::GetLocalSessionVideoPath(
                sessionId, SceneRecorder::Quality::p360, Location::Temp))
            .length();
    }

    TestRecording world;
    // Has to be declared after the world, since members are initialized in order and AddManager
    // uses the world's camera.
    SceneRecordingManager& manager = AddManager();
};

TEST_F(SceneRecording, SavesASessionWhileTheNextAndAnotherSceneAreRecorded) {
    SceneRecordingManager& other = AddManager();
    Start(manager);
    Start(other);
    world.Play(1);
    // Not awaited until the second session is being recorded, so that finishing one video and
    // recording the next overlap.
    const auto first = manager.StopRecordingIfNeeded("first", Location::Temp, false);
    Start(manager);
    // Must do nothing here, as the manager is already recording again; otherwise the second video
    // would be lost.
    manager.UnsetSceneRecorder();
    world.Play(0.5f);
    world.Wait(first);
    world.Wait(manager.StopRecordingIfNeeded("second", Location::Temp, false));
    world.Wait(other.StopRecordingIfNeeded("other", Location::Temp, false));
    EXPECT_NEAR(LengthOf("first"), 1, 0.07);
    EXPECT_NEAR(LengthOf("second"), 0.5, 0.07);
    // The other manager ran through both parts, 1 + 0.5 seconds, undisturbed by the stop and start
    // of the first.
    EXPECT_NEAR(LengthOf("other"), 1.5, 0.07);
}

TEST_F(SceneRecording, SavesTheVideoEvenIfTheSceneIsLeft) {
    Start(manager);
    world.Play(0.5f);
    Forget(manager.StopRecordingIfNeeded("session", Location::Temp, false));
    // Destroys the manager while the video is still being finished. The task was let go, so the
    // test can only watch for the file.
    manager.object().Destroy();
    const auto path =
        SessionFiles::GetLocalSessionVideoPath("session", SceneRecorder::Quality::p360, Location::Temp);
    EXPECT_TRUE(world.StepUntil([&] { return std::filesystem::exists(path); }));
}

TEST_F(SceneRecording, NeverStartsForASessionThatHasEndedMeanwhile) {
    manager.StartRecordingIfNeeded();
    // Comes before the recorder is made, so the start is called off and there is nothing to save.
    world.Wait(manager.StopRecordingIfNeeded("short", Location::Temp, false));
    EXPECT_FALSE(manager.isRecording());
    world.TakeLines();
    world.Play(0.5f);
    // Creation does part of its work on a worker, so further steps give a late start the chance to
    // show itself.
    for (int i = 0; i < 50; ++i)
        world.StepUntil([] { return true; });
    EXPECT_THAT(world.TakeLines(), testing::Not(testing::Contains("SceneRecorder: Started recording")));

    // The next start gets a new Lifetime, so the one that was ended doesn't hold it back.
    Start(manager);
    world.Play(0.5f);
    world.Wait(manager.StopRecordingIfNeeded("next", Location::Temp, false));
    EXPECT_NEAR(LengthOf("next"), 0.5, 0.07);
}

TEST_F(SceneRecording, ReportsAVideoThatCannotBeSaved) {
    Start(manager);
    world.Play(0.1f);
    const auto folder = SessionFiles::GetLocalRootPath(Location::Temp);
    std::filesystem::create_directories(folder.parent_path());
    // A plain file takes the place of the folder, so that no video can be put there. remove
    // deletes a folder only if it is empty.
    std::filesystem::remove(folder);
    std::ofstream(folder) << "in the way";
    // Returns normally, as the exception is caught, logged and reported on the way.
    world.Wait(manager.StopRecordingIfNeeded("lost", Location::Temp, false));
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    EXPECT_EQ(Reported("failed_to_save_recording").at(0)["path"], "lost");

    std::filesystem::remove(folder);
    Start(manager);
    world.Play(0.5f);
    world.Wait(manager.StopRecordingIfNeeded("next", Location::Temp, false));
    EXPECT_NEAR(LengthOf("next"), 0.5, 0.07);
}

TEST_F(SceneRecording, TriesAgainAfterARecorderCouldNotBeMade) {
    const std::filesystem::path folder = CacheFolder() / "Recordings";
    // Here the file blocks the making of the recorder itself, not the saving.
    std::ofstream(folder) << "in the way";
    manager.StartRecordingIfNeeded();
    std::vector<std::string> errors;
    EXPECT_TRUE(world.StepUntil([&] {
        // Once errors have been taken they are kept, and the world isn't asked again.
        if (errors.empty())
            errors = world.TakeErrors();
        return !errors.empty();
    }));
    // There is no recorder to save, but this clears the flag, without which the next start would
    // be ignored.
    world.Wait(manager.StopRecordingIfNeeded("lost", Location::Temp, false));

    std::filesystem::remove(folder);
    Start(manager);
    world.Play(0.5f);
    world.Wait(manager.StopRecordingIfNeeded("next", Location::Temp, false));
    EXPECT_NEAR(LengthOf("next"), 0.5, 0.07);
}

TEST_F(SceneRecording, CanBeSwitchedOff) {
    GameDataStore::instance().enableSceneRecorder = false;
    manager.StartRecordingIfNeeded();
    EXPECT_FALSE(manager.isRecording());
    GameDataStore::instance().enableSceneRecorder = true;
    manager.cameras.clear();
    manager.StartRecordingIfNeeded();
    // Just one error for both attempts: being switched off is silent, having no cameras is not.
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}
