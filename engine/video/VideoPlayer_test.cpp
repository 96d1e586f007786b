#include "engine/video/VideoPlayer.h"

#include "engine/device/Standby.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestFolder.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestVideos.h"
#include "engine/video/VideoCache.h"
#include "engine/video/VideoStill.h"

#include <gmock/gmock.h>

namespace {

struct VideoPlayerTest : testing::Test {
    TestWorld world;
    TestFolder folder;
    VideoPlayer& player = ActiveScene().Add("Video").Add<VideoPlayer>();
    int starts = 0;
    int ends = 0;

    VideoPlayerTest() {
        player.started.Subscribe(player, [this] { ++starts; });
        player.finished.Subscribe(player, [this] { ++ends; });
    }

    void Open(double seconds, VideoStart start) {
        TestVideo::Write(world, folder / "video.mp4", seconds);
        player.Open(folder / "video.mp4", start);
        ASSERT_TRUE(world.StepUntil([&] { return player.IsPrepared(); }));
    }

    // The number of the picture that is shown, once it is this one.
    bool Shows(int number) {
        return world.StepUntil([&] { return TestVideo::NumberOf(player.CopyPicture()) == number; });
    }
};

} // namespace

TEST_F(VideoPlayerTest, GoesToAnyTime) {
    Open(2, VideoStart::Paused);
    EXPECT_EQ(starts, 0);
    EXPECT_TRUE(Shows(0));
    player.SetTime(1.26);
    EXPECT_NEAR(player.time(), 1.26, 1e-3);
    EXPECT_TRUE(Shows(25));
    player.SetFrame(7);
    EXPECT_EQ(player.frame(), 7);
    EXPECT_TRUE(Shows(7));
    for (int number = 39; number >= 0; number -= 3) // as a slider does while it is dragged
        player.SetFrame(number);
    EXPECT_TRUE(Shows(0));
    player.SetFrame(player.lastFrame());
    EXPECT_TRUE(Shows(39));

    player.texture()->Upload(Image(TestVideo::size)); // lost in a standby
    Standby::Current().ended.Raise();
    EXPECT_EQ(TestVideo::NumberOf(player.texture()->Read()), 39);

    player.Play();
    EXPECT_EQ(starts, 1);
    player.SetTime(0.5);
    world.Step(0.52f);
    EXPECT_NEAR(player.time(), 1.02, 1e-3);
    EXPECT_TRUE(Shows(20));
    player.Stop();
    EXPECT_TRUE(Shows(0));
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(VideoPlayerTest, NeedsNoCacheFolder) {
    SetDataFolder("/proc/nowhere");
    Open(0.5, VideoStart::Playing);
    EXPECT_TRUE(Shows(0));
}

TEST_F(VideoPlayerTest, EndsOnceAndPlaysAgain) {
    Open(0.5, VideoStart::Playing);
    EXPECT_EQ(starts, 1);
    world.Step(0.4f);
    EXPECT_EQ(ends, 0);
    for (int i = 0; i < 5; ++i)
        world.Step(0.1f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(player.time(), player.length());
    EXPECT_TRUE(Shows(9));
    player.Play();
    world.Step(0.2f);
    EXPECT_NEAR(player.time(), 0.2, 1e-3);
    world.Step(0.4f);
    EXPECT_EQ(ends, 2);
}

TEST_F(VideoPlayerTest, LoopsWithoutAGap) {
    player.SetLooping(true);
    Open(0.5, VideoStart::Playing);
    Heard heard;
    const double length = player.length();
    for (int i = 1; i <= 40; ++i) {
        world.Step(0.05f);
        EXPECT_NEAR(player.time(), std::fmod(i * 0.05 + 1e-6, length), 0.001);
    }
    EXPECT_EQ(ends, int(2 / length));

    int silent = 0; // samples in a row
    int longestSilence = 0;
    for (std::size_t i = 0; i < heard.samples.size(); i += 2) {
        silent = std::abs(heard.samples[i]) < 0.001f ? silent + 1 : 0;
        longestSilence = std::max(longestSilence, silent);
    }
    EXPECT_LT(longestSilence, 1'100); // the encoder's last frame may not be full
}

TEST_F(VideoPlayerTest, PlaysFasterAtTheSameHeight) {
    Open(2, VideoStart::Paused);
    player.SetSpeed(1.5f);
    player.Play();
    Heard heard;
    world.Step(1);
    EXPECT_NEAR(player.time(), 1.5, 0.03);
    EXPECT_NEAR(FrequencyOf(heard.samples), 440, 8);
    player.SetMuted(true);
    world.Step(0.1f);
    heard.Take();
    world.Step(0.1f);
    EXPECT_EQ(LoudestOf(heard.samples), 0);
    EXPECT_GT(player.time(), 1.7);
}

TEST_F(VideoPlayerTest, StandsStillWhileItIsHidden) {
    Open(2, VideoStart::Playing);
    world.Step(0.5f);
    player.object().SetActive(false);
    world.Step(1);
    player.object().SetActive(true);
    EXPECT_NEAR(player.time(), 0.5, 0.01);
    world.Step(0.5f);
    EXPECT_NEAR(player.time(), 1, 0.01);
}

TEST_F(VideoPlayerTest, PlaysFromAServerAndLetsGoOfASilentOne) {
    TestVideo::Write(world, folder / "video.mp4", 1);
    TestServer server([&](const TestServer::Request& request) {
        if (request.path == "/video.mp4")
            return TestServer::Answer(200, folder.Read("video.mp4"));
        return TestServer::Reply {.staysOpen = true};
    });
    player.Open(server.address() + "/silent.mp4");
    world.Step(0.1f);
    EXPECT_FALSE(player.IsPrepared());
    player.Open(server.address() + "/video.mp4");
    ASSERT_TRUE(world.StepUntil([&] { return player.IsPrepared(); }));
    world.Step(0.51f);
    EXPECT_EQ(TestVideo::NumberOf(player.CopyPicture()), 10);
    player.SetTime(0.26); // although this server cannot send a part
    EXPECT_TRUE(Shows(5));
    player.SetLooping(true);
    for (int i = 0; i < 9; ++i)
        world.Step(0.25f);
    EXPECT_EQ(ends, 2);
    EXPECT_TRUE(Shows(10));
}

TEST_F(VideoPlayerTest, PlaysWhatTheCacheHasFetched) {
    TestVideo::Write(world, folder / "video.mp4", 1);
    TestServer server([&](const TestServer::Request& request) {
        return request.path == "/video.mp4" ? TestServer::Answer(200, folder.Read("video.mp4"))
                                            : TestServer::Answer(404, "Nothing here");
    });
    VideoCache& cache = VideoCache::Current();
    const std::string address = server.address() + "/video.mp4";
    const std::string missing = server.address() + "/missing.mp4";
    cache.Add(address);
    cache.Add(missing);
    EXPECT_EQ(cache.StateOf(address), CacheState::Caching);
    ASSERT_TRUE(world.StepUntil([&] {
        return cache.StateOf(address) == CacheState::Cached && cache.StateOf(missing) == CacheState::Failed;
    }));
    server.TakeRequests();
    player.Open(address);
    ASSERT_TRUE(world.StepUntil([&] { return player.IsPrepared(); }));
    EXPECT_TRUE(server.TakeRequests().empty());
    cache.Remove(address);
    EXPECT_EQ(cache.StateOf(address), CacheState::NotCached);
}

TEST_F(VideoPlayerTest, SaysWhyNothingIsPlayed) {
    std::string reason;
    player.failed.Subscribe(player, [&](const std::string& why) { reason = why; });
    folder.Write("text.mp4", "This is no video.");
    WriteWaveFile(folder / "sound.wav", Tone(440, 0.1));
    for (const std::string name : {"missing.mp4", "text.mp4", "sound.wav"}) {
        reason.clear();
        player.Open(folder / name);
        ASSERT_TRUE(world.StepUntil([&] { return !reason.empty(); })) << name;
        EXPECT_FALSE(player.IsOpen());
        const std::vector<std::string> errors = world.TakeErrors();
        ASSERT_EQ(errors.size(), 1);
        EXPECT_THAT(errors[0], testing::HasSubstr(name));
    }
}

// The silence until then would fill the memory.
TEST_F(VideoPlayerTest, DoesNotFillAGapOfAnHour) {
    constexpr std::int64_t hour = 3'600'000'000'000;
    VideoFormat format = TestVideo::Format();
    format.sampleRate = 0;
    VideoWriter writer(folder / "video.mp4", format);
    writer.AddPicture(TestVideo::Picture(0), 0);
    writer.AddPicture(TestVideo::Picture(1), hour);
    const auto done = writer.Finish();
    ASSERT_TRUE(world.StepUntil([&] { return !done.IsRunning(); }));

    bool hasFailed = false;
    player.failed.Subscribe(player, [&](const std::string&) { hasFailed = true; });
    player.Open(folder / "video.mp4");
    EXPECT_TRUE(world.StepUntil([&] { return hasFailed; }));
    EXPECT_EQ(world.TakeErrors().size(), 1);
}

TEST_F(VideoPlayerTest, StillsAreTakenFromAnyTime) {
    TestVideo::Write(world, folder / "video.mp4", 2);
    for (const auto& [seconds, number] : {std::pair(0.0, 0), std::pair(1.26, 25), std::pair(10.0, 39)}) {
        const Task<Image> still = VideoStill(folder / "video.mp4", seconds);
        ASSERT_TRUE(world.StepUntil([&] { return !still.IsRunning(); }));
        EXPECT_EQ(TestVideo::NumberOf(still.result()), number);
    }
    const Task<Image> missing = VideoStill("missing.mp4");
    ASSERT_TRUE(world.StepUntil([&] { return !missing.IsRunning(); }));
    EXPECT_THROW(missing.result(), std::exception);
}
