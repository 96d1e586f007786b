// What whole recordings come to: lost pictures, sound that runs away, room on the disk.
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/nn/Network.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/testing/TestFolder.h"
#include "engine/testing/TestSounds.h"
#include "engine/video/VideoPicture.h"
#include "engine/video/VideoPlayer.h"
#include "media/recording/RollingMP4Recorder.h"
#include "media/recording/SceneRecorder.h"
#include "pose/networks/FileUtils.h"

#include <benchmark/benchmark.h>

#include <thread>

using Quality = SceneRecorder::Quality;

// In nanoseconds, so 90 * second is a minute and a half.
static constexpr std::int64_t second = 1'000'000'000;

// A world with 200 balls, a camera that also listens, and a recorder that is already running when
// the constructor returns. StopAndOpen ends the recording and hands back a player for the finished
// video. In between, the benchmarks step the world themselves.
struct RecordedScene {
    RecordedScene(ClockSource clock, Quality quality) : world(clock) {
        SetDataFolder(folder.path());
        SceneObject& eye = ActiveScene().Add("Camera");
        eye.transform().SetPosition({0, 1, -10});
        eye.Add<AudioListener>();
        for (int i = 0; i < 200; ++i) {
            SceneObject& object = ActiveScene().Add("Ball");
            object.transform().SetPosition({float(i % 20) * 0.17f - 1.6f, float(i / 20) * 0.2f, 0});
            balls.push_back(object.Add<ShapeRenderer>([](ShapeRenderer& ball) {
                ball.size = {0.15f, 0.15f};
            }));
        }
        // Wait may be used within the constructor because the world, a member, is complete before
        // the body runs.
        recorder = Wait(SceneRecorder::CreateAsync(quality, {eye.Add<Camera>()},
            AspectRatioUtils::AspectRatio::SixteenToNine, SceneRecorder::AudioInputType::CameraAudioListener,
            SceneRecorder::forever, 90 * second));
        recorder->StartRecording();
    }

    // Blocks the caller yet keeps stepping the world, by zero seconds, so that work that goes on
    // in its frames can reach its end. If the task failed, result() throws here.
    template <class T> T Wait(const Task<T>& task) {
        for (; task.IsRunning(); world.Step(0))
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return task.result();
    }

    VideoPlayer& StopAndOpen() {
        VideoPlayer& video = ActiveScene().Add("Video").Add<VideoPlayer>();
        // Opened paused and returned only once prepared, so that the caller can choose a time
        // before anything plays.
        video.Open(Wait(recorder->StopRecordingAsync()), VideoStart::Paused);
        for (; !video.IsPrepared(); world.Step(0))
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return video;
    }

    void Paint(Color color) {
        for (const Ref<ShapeRenderer>& ball : balls)
            ball->look.color = color;
    }

    // Members are destroyed from the last to the first: the recorder and the world go before the
    // folder that holds their files.
    const TestFolder folder;
    World world;
    std::vector<Ref<ShapeRenderer>> balls;
    std::shared_ptr<SceneRecorder> recorder;
};

// In real time, while the network that finds players runs 30 times a second.
static void PicturesLostInFiveMinutes(benchmark::State& state) {
    for (auto _ : state) {
        RecordedScene scene(ClockSource::System, Quality::p720);
        // Runs on a thread of its own until the end of the iteration, and so also while the
        // recording is being finished. The destructor of the jthread asks it to stop and joins it,
        // before the scene is destroyed.
        const std::jthread detection([](std::stop_token stop) {
            const auto network =
                MakeNetwork(FileUtils::LoadFile("mlModels/mnv1_fuse3_256p_w256xh144.tflite"));
            // The next start is reckoned from the planned one, not from the end of the run: after
            // a run of 20 ms the thread sleeps for 13 ms.
            for (auto next = std::chrono::steady_clock::now(); !stop.stop_requested();
                 std::this_thread::sleep_until(next += std::chrono::milliseconds(33)))
                network->Run();
        });
        int frames = 0;
        const auto start = std::chrono::steady_clock::now();
        for (auto now = start; now < start + std::chrono::minutes(5);
             now = std::chrono::steady_clock::now()) {
            // One ball a frame gets a new angle. The ball is picked before the increment: the
            // first frame sets ball 0 to 1, and frame 200 comes back to it with 201.
            scene.balls[std::size_t(frames) % 200]->transform().SetLocalAngle(float(++frames));
            scene.world.Step(1 / 60.0f);
            std::this_thread::sleep_until(now + std::chrono::microseconds(16'667));
        }
        int lost = 0;
        // The number of lost pictures is read from the log while the recording is stopped. The
        // last ": " is looked for, since a path may contain one too; stoi then reads the 3 and
        // stops at the space. The former sink has to be put back afterwards, because this one
        // refers to a local variable.
        const LogSink sink = ReplaceLogSink([&](LogLevel, std::string_view text) {
            if (text.find("pictures are missing") != text.npos) // "FILE: 3 pictures are missing, as..."
                lost += std::stoi(std::string(text.substr(text.rfind(": ") + 2)));
        });
        scene.StopAndOpen();
        ReplaceLogSink(sink);
        state.counters["frames"] = frames;
        state.counters["lost"] = lost;
    }
}
BENCHMARK(PicturesLostInFiveMinutes)->Unit(benchmark::kSecond)->Iterations(1);

// Ten minutes after the start, the scene turns red and a tone begins.
static void SoundAgainstPictureAfterTenMinutes(benchmark::State& state) {
    static constexpr float step = 1 / 60.0f;
    for (auto _ : state) {
        RecordedScene scene(ClockSource::Frames, Quality::p360);
        // 601 seconds at 60 frames each, stepped without any sleep in this loop. The change comes
        // at frame 36,000, which leaves one second of red and tone in the video.
        for (int frame = 0; frame < 601 * 60; ++frame) {
            if (frame == 600 * 60) {
                scene.Paint({1, 0, 0, 1});
                PlaySound(ToneClip(440, 1));
            }
            scene.world.Step(step);
        }
        VideoPlayer& video = scene.StopAndOpen();
        // One second before the change, so that both signs are still to come when playing starts.
        video.SetTime(599);
        video.Play();
        Heard heard;
        double red = 0, loud = 0;
        // Zero stands for not found yet. The loop ends when both times are known or the video is
        // over, and its small steps of 2 ms keep those times fine.
        for (; video.IsPlaying() && (red == 0 || loud == 0); scene.world.Step(0.002f)) {
            const Image picture = video.CopyPicture();
            if (picture.IsEmpty())
                continue;
            // Row 180 is half way down a picture of 360 rows. The camera's height is 1, and so is
            // that of balls 100 to 119: 100 / 20 * 0.2 = 1.
            const glm::u8vec4 pixel = picture.Pixel(307, 180);
            // Limits instead of the exact colour, as the encoding changes colours a little.
            if (red == 0 && pixel.r > 150 && pixel.g < 80)
                red = video.time();
            if (loud == 0 && LoudestOf(heard.Take()) > 0.1f)
                loud = video.time();
        }
        // Above zero if the sound comes after the picture: red at 600.00 and loud at 600.04 give
        // 40.
        state.counters["ms"] = (loud - red) * 1000;
    }
}
BENCHMARK(SoundAgainstPictureAfterTenMinutes)->Unit(benchmark::kSecond)->Iterations(1);

// Of ten minutes, the last two or three are kept.
static void DiskUsedByARollingRecording(benchmark::State& state) {
    static constexpr glm::ivec2 size {320, 180};
    for (auto _ : state) {
        const TestFolder folder;
        World world(ClockSource::Frames);
        SetDataFolder(folder.path());
        RollingMP4Recorder recorder(
            {.size = size, .videoBitRate = 500'000, .sampleRate = 0, .whenBusy = WhenBusy::Wait},
            180 * second, 90 * second);
        double most = 0;
        std::size_t mostVideos = 0;
        for (int i = 0; i < 600 * 20; ++i) {
            Image image(size);
            // The sum wraps around at 256, so each byte differs by 3 from the same byte of the
            // picture before: byte 100 is 198 in picture 0 and 198 + 60 - 256 = 2 in picture 20.
            for (std::size_t byte = 0; byte < image.bytes().size(); ++byte)
                image.bytes()[byte] = std::uint8_t(byte * 7 % 251 + std::size_t(i) * 3);
            // Multiplied first, in 64 bits, so nothing is rounded away: picture 1 is at 50,000,000
            // ns, which makes 20 pictures a second.
            recorder.AddPicture(std::make_shared<VideoPicture>(std::move(image)), i * second / 20);
            // Looks at the folder once in five seconds of recorded time and keeps the highest
            // count and the highest size, which need not come from the same look.
            if (i % 100 == 0) {
                std::size_t videos = 0;
                double bytes = 0;
                for (const auto& video : std::filesystem::directory_iterator(CacheFolder() / "Recordings")) {
                    ++videos;
                    bytes += double(video.file_size());
                }
                mostVideos = std::max(mostVideos, videos);
                most = std::max(most, bytes);
            }
        }
        const auto video = recorder.FinishWriting();
        for (; video.IsRunning(); world.Step(0))
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        state.counters["videos"] = double(mostVideos);
        // 2 would mean that the folder once held twice the size of the finished video.
        state.counters["timesTheResult"] = most / double(std::filesystem::file_size(video.result()));
    }
}
BENCHMARK(DiskUsedByARollingRecording)->Unit(benchmark::kSecond)->Iterations(1);
