/*
 * Records a small test world through SceneRecorder and opens the resulting files to check their
 * size, length, picture and sound. Most steps need the world to be driven: Wait runs it until a
 * task is done, Play lets its time pass. The first test covers just the computation of video
 * sizes.
 */
#include "media/recording/SceneRecorder.h"

#include "engine/audio/AudioSource.h"
#include "engine/device/Permissions.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestSounds.h"
#include "media/testing/TestRecording.h"

#include <gmock/gmock.h>

using AspectRatioUtils::AspectRatio;
using AudioInputType = SceneRecorder::AudioInputType;
using testing::MatchesRegex;

TEST(AspectRatioUtils, FindsSizesForEncoders) {
    TestWorld world;
    EXPECT_EQ(
        AspectRatioUtils::ComputeWidthAndHeight(720, AspectRatio::SixteenToNine, 2), glm::ivec2(1280, 720));
    // 240 * 16 / 9 is 426.67, which becomes the odd width 427 when the last argument is 1.
    EXPECT_EQ(
        AspectRatioUtils::ComputeWidthAndHeight(240, AspectRatio::SixteenToNine, 1), glm::ivec2(427, 240));
    Screen::Current().EnsureOpen();
    const glm::ivec2 screenSize = Screen::Current().size();
    // The first screen is wider than 16:9, so the width stops at 1280 and the height is 1280 *
    // 1080 / 2400 = 576. The second is narrower, so the height stays 720 and the width is 720 * 4
    // / 3 = 960.
    for (const auto& [screen, expected] : {std::pair(glm::ivec2(2400, 1080), glm::ivec2(1280, 576)),
             std::pair(glm::ivec2(1600, 1200), glm::ivec2(960, 720))}) {
        Screen::Current().SetSize(screen);
        EXPECT_EQ(
            AspectRatioUtils::ComputeWidthAndHeight(720, AspectRatio::FitScreenInSixteenToNine, 2), expected);
    }
    // The current screen is shared, so its size is put back.
    Screen::Current().SetSize(screenSize);
}

// With both times at forever, no second video begins and none expires: the file holds the
// recording from its start.
static auto CreateRecorder(Camera& camera, AudioInputType audio = AudioInputType::CameraAudioListener) {
    return SceneRecorder::CreateAsync(SceneRecorder::Quality::p360, {camera}, AspectRatio::SixteenToNine,
        audio, SceneRecorder::forever, SceneRecorder::forever);
}

TEST(SceneRecorder, RecordsWhatIsSeenAndHeard) {
    TestRecording world;
    const auto recorder = world.Wait(CreateRecorder(world.camera));
    recorder->StartRecording();
    world.Play(1);
    PlaySound(ToneClip(440, 1));
    world.Play(1);
    const std::filesystem::path path = world.Wait(recorder->StopRecordingAsync());
    EXPECT_EQ(path.parent_path(), CacheFolder());
    EXPECT_THAT(path.filename(), MatchesRegex("recording_[0-9]{8}_[0-9]{6}_360p.mp4"));

    VideoPlayer& video = world.Open(path);
    EXPECT_EQ(video.size(), glm::ivec2(640, 360));
    EXPECT_NEAR(video.length(), 2, 0.07);
    // Two frames are skipped after each one taken, so 120 frames leave 40, numbered 0 to 39.
    EXPECT_NEAR(video.lastFrame(), 39, 1); // of 120
    const Image picture = video.CopyPicture();
    // Rows 90 and 270 are the middles of the two halves of 360 rows, so a picture that is upside
    // down would fail. The distance leaves room for what compression does to colors.
    for (const auto& [row, color] :
        {std::pair(90, glm::ivec3(255, 0, 0)), std::pair(270, glm::ivec3(0, 0, 255))})
        EXPECT_LT(glm::distance(glm::vec3(picture.Pixel(320, row)), glm::vec3(color)), 30);

    Heard heard;
    // The tone was played after one silent second. Up to 0.9 nothing may be heard, and by 1.1 it
    // must be, which shows that sound and picture stay together.
    video.Play();
    world.Play(0.9f);
    EXPECT_LT(LoudestOf(heard.Take()), 0.01f);
    world.Play(0.2f);
    EXPECT_GT(LoudestOf(heard.Take()), 0.3f);
}

TEST(SceneRecorder, LeavesOlderVideosAlone) {
    TestRecording world;
    const std::filesystem::path older = world.dataFolder.Write("video.mp4", "an older video");
    const auto recorder = world.Wait(CreateRecorder(world.camera));
    recorder->StartRecording();
    world.Play(0.1f);
    // The move refuses a name that is taken, and the older file keeps its content.
    EXPECT_THROW(world.Wait(recorder->StopRecordingAsync(older)), std::filesystem::filesystem_error);
    EXPECT_EQ(world.dataFolder.Read("video.mp4"), "an older video");
    // The first stop has already finished the recorder, so another one fails even with a free
    // name.
    EXPECT_THROW(world.Wait(recorder->StopRecordingAsync()), std::logic_error);
}

TEST(SceneRecorder, HearsTheMicrophoneIfItMay) {
    TestRecording world;
    Permissions& permissions = world.services.Get<Permissions>();
    for (const auto& [answer, sound] : {std::pair(PermissionAnswer::Denied, "no audio"),
             std::pair(PermissionAnswer::Granted, "microphone")}) {
        permissions.answers[Permission::Microphone] = answer;
        const auto recorder = world.Wait(CreateRecorder(world.camera, AudioInputType::Microphone));
        EXPECT_THAT(world.TakeLines(), testing::Contains(testing::HasSubstr(std::string("with ") + sound)));
        // The refusal is logged as one error, yet a silent recorder is still made and gives a
        // video of full length.
        EXPECT_EQ(world.TakeErrors().size(), answer == PermissionAnswer::Denied ? 1u : 0u);
        recorder->StartRecording();
        world.Play(0.5f);
        const std::filesystem::path video = world.dataFolder / (std::string(sound) + ".mp4");
        // The microphone hears in real time, and a busy machine takes longer than the world.
        EXPECT_GT(world.Open(world.Wait(recorder->StopRecordingAsync(video))).length(), 0.43);
    }
}
