/*
 * Feeds the recorder numbered pictures at 20 per second and checks which one the finished video
 * begins with, how long it is and how many files lie in the folder. The tests pass in the times
 * themselves, so an hour's standstill costs no waiting. Intervals are a few seconds here, so
 * videos come and go within some dozen pictures.
 */
#include "media/recording/RollingMP4Recorder.h"

#include "engine/testing/TestVideos.h"
#include "media/testing/TestRecording.h"

static constexpr std::int64_t second = 1'000'000'000;

static std::vector<std::filesystem::path> FilesOf(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        files.push_back(file);
    return files;
}

// A new video every second, which expires after two.
TEST(RollingMP4Recorder, KeepsTheEndOfALongRecording) {
    struct Case {
        double seconds;
        int firstPicture;
        double length;
    };
    // After 3.5 s videos have begun at 0, 1, 2 and 3 s. The last picture comes at 3.45 s, so those
    // begun before 1.45 s are gone, and the one from 2 s remains with picture 40 and 1.5 s of
    // length.
    for (const Case& expected : {Case {1.5, 0, 1.5}, Case {3.5, 40, 1.5}}) {
        TestRecording world;
        RollingMP4Recorder recorder(TestVideo::Format(), 2 * second, second);
        std::size_t mostFiles = 0;
        for (int i = 0; i < int(expected.seconds * TestVideo::picturesPerSecond); ++i) {
            recorder.AddSamples(Tone(440, 0.05), i * second / 20 - 5'000'000); // begins a little earlier
            recorder.AddPicture(TestVideo::Picture(i), i * second / 20);
            mostFiles = std::max(mostFiles, FilesOf(CacheFolder() / "Recordings").size());
        }
        VideoPlayer& video = world.Open(world.Wait(recorder.FinishWriting()));
        EXPECT_EQ(TestVideo::NumberOf(video.CopyPicture()), expected.firstPicture);
        EXPECT_NEAR(video.length(), expected.length, 0.06);
        EXPECT_LE(mostFiles, 4u); // the oldest may still be on its way out

        world.StepUntil([] { return FilesOf(CacheFolder() / "Recordings").size() == 1; });
        EXPECT_EQ(FilesOf(CacheFolder() / "Recordings").size(), 1u);
    }
}

TEST(RollingMP4Recorder, BeginsOneVideoAfterAStandstill) {
    TestRecording world;
    RollingMP4Recorder recorder(TestVideo::Format(), 2 * second, second);
    // From picture 10 on, times are an hour later. That picture, at 3600.5 s, begins one video for
    // all the missed times and drops the first; the next is due at 3601 s, after the last picture
    // at 3600.95 s.
    for (int i = 0; i < 20; ++i)
        recorder.AddPicture(TestVideo::Picture(i), i * second / 20 + (i >= 10 ? 3600 * second : 0));
    EXPECT_LE(FilesOf(CacheFolder() / "Recordings").size(), 2u);
    EXPECT_NEAR(world.Open(world.Wait(recorder.FinishWriting())).length(), 0.5, 0.06);
}

TEST(RollingMP4Recorder, BeginsVideosAtFixedTimesWhateverCameLate) {
    TestRecording world;
    RollingMP4Recorder recorder(TestVideo::Format(), second, second);
    // Picture 30 begins the late video at 1.5 s, yet the next one is due at 2 s, not 2.5 s. At the
    // end the late one has expired, and the result begins with picture 40.
    for (int i = 0; i < 60; ++i)
        if (i < 20 || i >= 30) // no picture from 1 s to 1.5 s
            recorder.AddPicture(TestVideo::Picture(i), i * second / 20);
    VideoPlayer& video = world.Open(world.Wait(recorder.FinishWriting()));
    EXPECT_EQ(TestVideo::NumberOf(video.CopyPicture()), 40);
}

TEST(RollingMP4Recorder, BeginsVideosWithTheSoundUnlessThatHasNoTime) {
    for (const bool soundChangesVideos : {true, false}) {
        const TestRecording world;
        RollingMP4Recorder recorder(TestVideo::Format(), 2 * second, second);
        recorder.soundChangesVideos = soundChangesVideos;
        // Sound at 1 s is just when the second video is due.
        recorder.AddSamples(Tone(440, 0.05), second);
        EXPECT_EQ(FilesOf(CacheFolder() / "Recordings").size(), soundChangesVideos ? 2u : 1u);
    }
}

TEST(RollingMP4Recorder, GoesOnIfNoFurtherFileCanBeMade) {
    TestRecording world;
    RollingMP4Recorder recorder(TestVideo::Format(), 4 * second, 2 * second);
    const std::filesystem::path folder = CacheFolder() / "Recordings",
                                elsewhere = CacheFolder() / "elsewhere";
    for (int i = 0; i < 50; ++i) {
        if (i == 40) { // the next video begins; the first one has its file open for long
            std::filesystem::rename(folder, elsewhere);
            std::ofstream(folder) << "in the way";
        }
        // At 2 s the folder's name belongs to a plain file, so the second video fails with one
        // error; the first gets all 50 pictures, hence 2.5 s.
        recorder.AddPicture(TestVideo::Picture(i), i * second / 20);
        if (i == 40) {
            std::filesystem::remove(folder);
            std::filesystem::rename(elsewhere, folder);
        }
    }
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    EXPECT_NEAR(world.Open(world.Wait(recorder.FinishWriting())).length(), 2.5, 0.06);
}

TEST(RollingMP4Recorder, RemovesWhatAKilledProgramLeft) {
    TestRecording world;
    const std::filesystem::path old = world.dataFolder.Write("cache/Recordings/old.mp4.unfinished", "x");
    const std::filesystem::path fresh = world.dataFolder.Write("cache/Recordings/fresh.mp4.unfinished", "x");
    std::filesystem::last_write_time(old, std::filesystem::last_write_time(fresh) - std::chrono::hours(2));
    // The limit is an hour without a write: the old file is two hours behind, the fresh one was
    // just written.
    RollingMP4Recorder::RemoveAbandonedVideos();
    EXPECT_EQ(FilesOf(CacheFolder() / "Recordings"), std::vector {fresh});
}
