/*
 * Sends one recording all the way round: it is filmed from a test scene, stopped for upload, taken
 * by the upload queue to a backend run by the test, and fetched again. The order of steps matters,
 * since the local file vanishes once it is uploaded and so has to be read before that.
 */
#include "backend/OwnBackend.h"
#include "engine/storage/Files.h"
#include "foundation/configuration/GlobalConfig.h"
#include "media/files/UploadManager.h"
#include "media/recording/SceneRecordingManager.h"
#include "media/recording/TestRecording.h"

using Location = SessionFileManager::Location;
using Quality = SceneRecorder::Quality;

// A session is recorded, goes up to the backend, and comes back the same.
TEST(SessionUpload, BringsAFilmToTheBackend) {
    TestRecording world;
    OwnBackend backend;
    GlobalConfig::instance().parseGraphQLEndpoint = backend.address() + "/graphql";
    GlobalConfig::instance().parseEndpoint = backend.address() + "/parse";

    auto& manager = ActiveScene().Add("Recording").Add<SceneRecordingManager>();
    manager.cameras = {world.camera};
    manager.StartRecordingIfNeeded();
    world.StepUntil([&] { return world.TakeLines().size() > 1; });
    world.Play(2);
    world.Wait(manager.StopRecordingIfNeeded("local_A", Location::Upload, true));

    const auto original = SessionFiles::GetLocalSessionVideoPath("local_A", Quality::p720, Location::Upload);
    const std::string film = ReadFile(original);
    EXPECT_NEAR(world.Open(original).length(), 2, 0.1);
    // The file's disappearance marks the end of the upload; a reported error ends the loop as
    // well.
    while (std::filesystem::exists(original) && world.TakeErrors().empty())
        world.StepUntil([&] { return !std::filesystem::exists(original); });
    EXPECT_FALSE(UploadManager::instance().ContainsTask(original.filename()));

    SessionFileManager& files = SessionFileManager::instance();
    // With the cached copy gone, the video fetched below has to come from the backend.
    EXPECT_EQ(SessionFileManager::PurgeFiles(Location::Cache), 1);
    EXPECT_TRUE(world.Wait(
        SessionFileManager::IsRemoteFileExist(files.GetRemoteSessionVideoPath("local_A", Quality::p720))));
    EXPECT_EQ(ReadFile(*world.Wait(files.GetSessionVideo("local_A", Quality::p720))), film);
}
