/*
 * Records two seconds of a showcase scene as a session and follows the video to a backend and
 * back. The bytes are read before the upload takes the file away, and ffprobe checks the streams.
 * The cache is emptied before the video is asked for again, so that the answer has to come from
 * the backend, and it is compared byte for byte.
 */
#include "app/showcase/ShowcaseScenes.h"
#include "backend/OwnBackend.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"
#include "foundation/configuration/GlobalConfig.h"
#include "media/files/UploadManager.h"
#include "media/recording/SceneRecordingManager.h"
#include "media/testing/TestRecording.h"

using Location = SessionFileManager::Location;
using Quality = SceneRecorder::Quality;

// What another program makes of a video.
static void ExpectTwoSecondsOfPicturesAndSound(const std::filesystem::path& video) {
    const TestFolder folder;
    setenv("VIDEO", video.c_str(), true); // a path may have quotes
    setenv("PROBE", (folder / "probe").c_str(), true);
    // The shell expands both variables inside double quotes, so the paths need no escaping. A
    // missing ffprobe gives a non-zero result too and ends the check here.
    ASSERT_EQ(std::system(R"(ffprobe -v error -show_streams -of json "$VIDEO" >"$PROBE")"), 0);
    const Json streams = ParseJson(ReadFile(folder / "probe")).at("streams");
    ASSERT_EQ(streams.size(), 2);
    const Json &pictures = streams[0], &sound = streams[1];
    EXPECT_EQ(pictures.at("codec_name"), "h264");
    EXPECT_EQ(pictures.at("width"), 1280);
    EXPECT_EQ(pictures.at("height"), 720);
    // 2 seconds at 20 pictures a second make 40, and one more or less is allowed for at the ends.
    EXPECT_NEAR(std::stoi(pictures.at("nb_frames").get<std::string>()), 40, 1); // every third frame
    EXPECT_EQ(sound.at("codec_name"), "aac");
    EXPECT_EQ(sound.at("channels"), 2);
    for (const Json& stream : streams)
        EXPECT_NEAR(std::stod(stream.at("duration").get<std::string>()), 2, 0.1);
}

// It is recorded as a session, goes up to the backend, and comes back the same.
TEST(ShowcaseVideo, ComesBackFromTheBackend) {
    TestRecording world;
    OwnBackend backend;
    GlobalConfig::instance().parseGraphQLEndpoint = backend.address() + "/graphql";
    GlobalConfig::instance().parseEndpoint = backend.address() + "/parse";

    RegisterShowcaseScenes(world.scenes);
    Forget(world.scenes.Load("ShowcaseDrawing", LoadMode::Single));
    world.Play(0.1f);
    world.TakeLines();
    Camera::Main()->object().Add<AudioListener>();
    auto& manager = ActiveScene().Add("Recording").Add<SceneRecordingManager>();
    manager.cameras = {Camera::Main()};
    manager.StartRecordingIfNeeded();
    world.StepUntil([&] { return world.TakeLines().size() > 1; });
    world.Play(2);
    world.Wait(manager.StopRecordingIfNeeded("local_A", Location::Upload, true));

    const auto original = SessionFiles::GetLocalSessionVideoPath("local_A", Quality::p720, Location::Upload);
    const std::string video = ReadFile(original);
    ExpectTwoSecondsOfPicturesAndSound(original);
    // Ends when the file is gone or an error was reported, so a failed upload does not keep the
    // test waiting.
    while (std::filesystem::exists(original) && world.TakeErrors().empty())
        world.StepUntil([&] { return !std::filesystem::exists(original); });
    EXPECT_FALSE(UploadManager::instance().ContainsTask(original.filename()));

    SessionFileManager& files = SessionFileManager::instance();
    EXPECT_EQ(SessionFileManager::PurgeFiles(Location::Cache), 1);
    EXPECT_TRUE(world.Wait(
        SessionFileManager::IsRemoteFileExist(files.GetRemoteSessionVideoPath("local_A", Quality::p720))));
    EXPECT_EQ(ReadFile(*world.Wait(files.GetSessionVideo("local_A", Quality::p720))), video);
}
