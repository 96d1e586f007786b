/*
 * Measures what recording costs in processor time, as two pairs of benchmarks. The first pair
 * turns 100 made-up pictures into video, once with bare encoders and once with writers that are
 * all handed the same picture objects, for one and for three outputs. The second pair times the
 * main thread's share of a frame, with the camera drawn into a target and with the camera
 * recorded. All four take the time themselves and pass it to SetIterationTime, so time spent
 * asleep is left out. The first pair counts all threads of the process, the second only the
 * calling one.
 */
#include "bench/ProcessorTime.h"
#include "engine/core/World.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/testing/TestFolder.h"
#include "engine/video/CameraRecorder.h"
#include "engine/video/VideoEncoder.h"
#include "engine/video/VideoPicture.h"
#include "engine/video/VideoWriter.h"

#include <benchmark/benchmark.h>

// Each pair does the same work, first in the plainest way, then with the engine.

static const glm::ivec2 size {1280, 720};
static const VideoFormat format {.size = size, .videoBitRate = 2'211'840, .whenBusy = WhenBusy::Wait};

// A scene whose shapes move, as a game's do.
static std::vector<Image> GamePictures() {
    std::vector<Image> pictures(100, Image(size));
    for (int number = 0; number < 100; ++number)
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x) {
                // Runs from 0 to 10 and shifts with the picture's number, so the background
                // changes between neighbouring pictures too: at x = 1, y = 1 it is 20 % 11 = 9 in
                // picture 0 and 25 % 11 = 3 in picture 1.
                const int noise = (x * 7 + y * 13 + number * 5) % 11;
                // The ball's middle moves 10 pixels to the right per picture, from x = 0 to x =
                // 990.
                const bool isInBall = glm::length(glm::vec2(x - number * 10, y - 300)) < 90;
                // The background stays within a byte: red reaches at most 1279 / 8 + 10 = 169,
                // green 719 / 4 + 10 = 189, blue 130.
                const glm::u8vec4 color = isInBall
                    ? glm::u8vec4(240, 90, 40, 255)
                    : glm::u8vec4(x / 8 + noise, y / 4 + noise, 120 + noise, 255);
                pictures[std::size_t(number)].SetPixel(x, y, color);
            }
    return pictures;
}

// Processor time of the whole process for 100 pictures. To turn them into the encoder's colours is a part of
// the writer's work, to copy them is not.
static void EncodersAlone(benchmark::State& state) {
    const std::vector<Image> images = GamePictures();
    std::vector<std::shared_ptr<const VideoPicture>> pictures;
    for (const Image& image : images) {
        pictures.push_back(std::make_shared<VideoPicture>(image));
        // The result is dropped. The call stands here so that the change of colours happens before
        // the clock starts.
        pictures.back()->planes();
    }
    for (auto _ : state) {
        const double start = ProcessSeconds();
        for (int encoderNumber = 0; encoderNumber < state.range(0); ++encoderNumber) {
            VideoEncoder encoder(format);
            for (std::size_t i = 0; i < pictures.size(); ++i) {
                // The writers' benchmark copies each image once, however many writers there are,
                // so one copy per picture is charged here as well. DoNotOptimize keeps the
                // compiler from dropping the unused copy.
                if (encoderNumber == 0)
                    benchmark::DoNotOptimize(Image(images[i]));
                // Times are in nanoseconds: 50 ms apart makes 20 pictures a second, the last at
                // 4.95 s.
                encoder.Encode(pictures[i], std::int64_t(i) * 50'000'000, [](AVPacket&) {});
            }
            // Stands before the clock is read, so that pictures the encoder has held back are
            // counted too.
            encoder.Finish([](AVPacket&) {});
        }
        state.SetIterationTime(ProcessSeconds() - start);
    }
}
BENCHMARK(EncodersAlone)->Arg(1)->Arg(3)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

static void WritersThatShareTheirPictures(benchmark::State& state) {
    World world(ClockSource::Frames);
    const TestFolder folder;
    const std::vector<Image> images = GamePictures();
    for (auto _ : state) {
        const double start = ProcessSeconds();
        std::vector<std::unique_ptr<VideoWriter>> writers;
        for (int i = 0; i < state.range(0); ++i)
            writers.push_back(std::make_unique<VideoWriter>(folder / (std::to_string(i) + ".mp4"), format));
        for (std::size_t i = 0; i < images.size(); ++i) {
            const auto picture = std::make_shared<VideoPicture>(images[i]);
            for (const auto& writer : writers)
                writer->AddPicture(picture, std::int64_t(i) * 50'000'000);
        }
        // All writers are told to finish before the first is waited for, so that they can do so
        // side by side.
        std::vector<Task<std::filesystem::path>> videos;
        for (const auto& writer : writers)
            videos.push_back(writer->Finish());
        for (const auto& video : videos)
            for (; video.IsRunning(); world.Step(0))
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        state.SetIterationTime(ProcessSeconds() - start);
    }
}
BENCHMARK(WritersThatShareTheirPictures)
    ->Arg(1)
    ->Arg(3)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(5);

// What the main thread does for one frame of a game, twenty of which are recorded in a second. It is its
// processor time that counts: without a graphics card, it would wait for other threads to draw.

static double SecondsOfFrame(World& world, const std::function<void()>& draw) {
    // The wall clock only sets the pace of 20 frames a second. The sleep comes after the processor
    // time is read.
    const auto start = std::chrono::steady_clock::now();
    const double processorStart = ThreadSeconds();
    world.Step(0.05f);
    draw();
    const double seconds = ThreadSeconds() - processorStart;
    std::this_thread::sleep_until(start + std::chrono::milliseconds(50));
    return seconds;
}

static Camera& BuildScene() {
    SceneObject& scene = ActiveScene();
    for (int i = 0; i < 200; ++i) {
        SceneObject& object = scene.Add("Ball");
        // Twenty columns and ten rows: ball 45 is in column 5 and row 2, at x = 5 * 0.17 - 1.6 =
        // -0.75 and y = 0.4.
        object.transform().SetPosition({float(i % 20) * 0.17f - 1.6f, float(i / 20) * 0.2f, 0});
        object.Add<ShapeRenderer>([](ShapeRenderer& ball) { ball.size = {0.15f, 0.15f}; });
    }
    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.transform().SetPosition({0, 1, -10});
    return camera;
}

static void FramesDrawn(benchmark::State& state) {
    World world(ClockSource::Frames);
    Camera& camera = BuildScene();
    RenderTarget target(size);
    for (auto _ : state)
        state.SetIterationTime(SecondsOfFrame(world, [&] { camera.DrawInto(target); }));
}
BENCHMARK(FramesDrawn)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(100);

static void FramesDrawnAndRecorded(benchmark::State& state) {
    World world(ClockSource::Frames);
    Camera& camera = BuildScene();
    const TestFolder folder;
    const auto writer = std::make_shared<VideoWriter>(folder / "video.mp4", format);
    const CameraRecorder recorder(writer, RecordingClock(), {camera});
    for (auto _ : state)
        state.SetIterationTime(SecondsOfFrame(world, [] {}));
}
BENCHMARK(FramesDrawnAndRecorded)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(100);
