#include "engine/video/VideoWriter.h"

#include "engine/scene/SceneObject.h"
#include "engine/testing/TestFolder.h"
#include "engine/testing/TestVideos.h"
#include "engine/video/SoundTimeline.h"
#include "engine/video/VideoEncoder.h"
#include "engine/video/VideoPlayer.h"

#include <gmock/gmock.h>

#include <csignal>
#include <sys/resource.h>

namespace {

std::vector<std::string> NamesIn(const std::filesystem::path& folder) {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        names.push_back(entry.path().filename());
    return names;
}

std::string ErrorOf(TestWorld& world, const Task<std::filesystem::path>& task) {
    EXPECT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
    try {
        task.result();
    } catch (const std::exception& error) {
        return error.what();
    }
    return {};
}

} // namespace

TEST(VideoWriter, PlayersSeeAndHearWhatWasWritten) {
    TestWorld world;
    const TestFolder folder;
    TestVideo::Write(world, folder / "video.mp4", 2);
    EXPECT_THAT(NamesIn(folder.path()), testing::ElementsAre("video.mp4"));

    VideoPlayer& player = ActiveScene().Add("Video").Add<VideoPlayer>();
    player.Open(folder / "video.mp4", VideoStart::Paused);
    ASSERT_TRUE(world.StepUntil([&] { return player.IsPrepared(); }));
    EXPECT_EQ(player.size(), TestVideo::size);
    EXPECT_NEAR(player.length(), 2, 0.03);
    EXPECT_EQ(player.lastFrame(), 39);

    Heard heard;
    player.Play();
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(TestVideo::NumberOf(player.CopyPicture()), i);
        world.Step(0.05f);
    }
    const glm::ivec4 edge = player.CopyPicture().Pixel(160, 10);
    EXPECT_GT(edge.r, 200);
    EXPECT_LT(edge.g, 50);
    EXPECT_LT(edge.b, 50);
    EXPECT_NEAR(FrequencyOf(heard.samples), 440, 3);
    EXPECT_NEAR(LoudestOf(heard.samples), 0.5, 0.05);
}

TEST(VideoWriter, WritersShareTheirPictures) {
    TestWorld world;
    const TestFolder folder;
    VideoWriter first(folder / "first.mp4", TestVideo::Format());
    VideoWriter second(folder / "second.mp4", TestVideo::Format());
    for (int i = 0; i < 20; ++i) {
        const auto picture = TestVideo::Picture(i);
        first.AddPicture(picture, i * 50'000'000LL);
        if (i >= 10)
            second.AddPicture(picture, (i - 10) * 50'000'000LL);
    }
    for (auto [writer, number] : {std::pair(&first, 0), std::pair(&second, 10)}) {
        const auto done = writer->Finish();
        ASSERT_TRUE(world.StepUntil([&] { return !done.IsRunning(); }));
        VideoPlayer& player = ActiveScene().Add("Video").Add<VideoPlayer>();
        player.Open(done.result(), VideoStart::Paused);
        ASSERT_TRUE(world.StepUntil([&] { return !player.CopyPicture().IsEmpty(); }));
        EXPECT_EQ(TestVideo::NumberOf(player.CopyPicture()), number);
        EXPECT_NEAR(player.length(), number == 0 ? 1 : 0.5, 0.03);
    }
}

TEST(VideoWriter, LeavesNothingUnlessFinished) {
    const TestFolder folder;
    {
        TestWorld world;
        folder.Write("old.mp4", "an older video");
        VideoWriter writer(folder / "old.mp4", TestVideo::Format());
        TestVideo::Fill(writer, 0.5);
    }
    EXPECT_THAT(NamesIn(folder.path()), testing::ElementsAre("old.mp4"));
    EXPECT_EQ(folder.Read("old.mp4"), "an older video");
}

TEST(VideoWriter, SaysWhyAFileCannotBeMade) {
    TestWorld world;
    const TestFolder folder;
    try {
        VideoWriter writer(folder / "no-such-folder/video.mp4", TestVideo::Format());
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("no-such-folder/video.mp4"));
        EXPECT_THAT(error.what(), testing::HasSubstr("No such file or directory"));
    }
}

TEST(VideoWriter, TellsOfAFullDiskAndRemovesTheStump) {
    TestWorld world;
    const TestFolder folder;
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    const rlimit full {20'000, before.rlim_max}; // bytes in a file
    setrlimit(RLIMIT_FSIZE, &full);

    VideoWriter writer(folder / "video.mp4", TestVideo::Format());
    TestVideo::Fill(writer, 3);
    const std::string error = ErrorOf(world, writer.Finish());

    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);
    EXPECT_THAT(error, testing::HasSubstr("video.mp4 was not recorded: Cannot write"));
    EXPECT_THAT(NamesIn(folder.path()), testing::IsEmpty());
}

TEST(VideoEncoder, EncodersAreTriedBeforeTheyAreTrusted) {
    EXPECT_TRUE(VideoEncoder::Works("libx264"));
    EXPECT_FALSE(VideoEncoder::Works("mjpeg")); // encodes, but not as H.264
    EXPECT_FALSE(VideoEncoder::Works("no-such-encoder"));
}

// Ten minutes from a sound card that is 0.03 % slow, with uneven time stamps.
TEST(SoundTimeline, StaysWithThePicturesOfALongVideo) {
    SoundTimeline timeline(48'000, 1);
    const std::vector<float> block(512, 0.5f);
    double worst = 0;
    std::size_t altered = 0;
    for (int i = 0; i < 600 * 48'000 / 512; ++i) {
        const double begin = i * 512 / 48'000.0 * 1.0003;
        const double jitter = (i * 7 % 5 - 2) * 0.002;
        if (i > 0)
            worst = std::max(worst, std::abs(timeline.seconds() - begin));
        timeline.Add(block, std::llround((begin + jitter) * 1e9));
        for (const float sample : std::exchange(timeline.samples(), {}))
            altered += sample != 0.5f;
    }
    EXPECT_LT(worst, 0.01);
    EXPECT_NEAR(timeline.seconds(), 600 * 1.0003, 0.02);
    EXPECT_EQ(altered, 0);
}

TEST(SoundTimeline, FillsGapsAndLeavesOutWhatComesTwice) {
    SoundTimeline timeline(1'000, 1);
    const std::vector<float> second(1'000, 1);
    timeline.Add(second, -500'000'000);  // half of it is before the video
    timeline.Add(second, 1'000'000'000); // half a second is missing
    timeline.Add(second, 1'500'000'000); // half of it was there
    EXPECT_EQ(timeline.samples().size(), 2'500);
    EXPECT_EQ(std::count(timeline.samples().begin(), timeline.samples().end(), 0.0f), 500);
    EXPECT_EQ(timeline.samples()[499], 1);
    EXPECT_EQ(timeline.samples()[500], 0);
    EXPECT_EQ(timeline.samples()[1'000], 1);
}
