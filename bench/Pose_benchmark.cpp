// What it costs to find players, beside the run of the neural network, and how well it is done. The players
// are drawn.
#include "engine/camera/Cameras.h"
#include "engine/camera/virtualplayer/Room.h"
#include "engine/camera/virtualplayer/VirtualPlayer.h"
#include "engine/core/World.h"
#include "engine/nn/TensorFlowNetwork.h"
#include "engine/testing/TestCamera.h"
#include "pose/CvDetectionManager.h"
#include "pose/SetupDetector.h"
#include "pose/ball/BallDetectionConfig.h"
#include "pose/ball/BallDetectionEngine.h"
#include "pose/ball/BallDetectionUtils.h"
#include "pose/ball/Dribble.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/detector/TarnPoseDetector.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/motion/CrazyMotionDetector.h"
#include "pose/motion/DirectionalMotionDetector.h"
#include "pose/motion/ExerciseCalculator.h"
#include "pose/networks/FileUtils.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <opencv2/imgproc.hpp>

#include <cstdlib>
#include <new>
#include <thread>

using virtualplayer::VirtualPlayer;

// Counts what this thread allocates.
static thread_local std::int64_t allocationCount = 0;

// Replaces the operator for the whole program. The array form calls this one by default, so its
// allocations are counted too, while direct calls of malloc are not.
void* operator new(std::size_t size) {
    ++allocationCount;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
// Both forms of delete must be replaced along with new, because the memory comes from malloc and
// has to go back through free.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

static const char* const model = "mlModels/mnv1_fuse3_256p_w256xh144.tflite";

// Two players who reach for changing places, one picture after the other.
class Stage {
public:
    // The targets depend on the number alone, so the same numbers give the same movements in every
    // run. Thirty numbers make one second.
    void Step(int number) {
        using virtualplayer::Side;
        const auto reach = [&](int player, Side hand, float x) {
            // The second player is one second ahead, so that the two do not move in step.
            const float time = float(number) / 30 + float(player);
            players[player].Reach(
                hand, {x + 0.08f * std::sin(2.1f * time), 0.4f + 0.15f * std::sin(3 * time)});
        };
        // With a swing of 0.08 to each side, the hands stay within 0.10 to 0.26, 0.34 to 0.50,
        // 0.50 to 0.66 and 0.74 to 0.90, so their targets never cross.
        reach(0, Side::Right, 0.18f);
        reach(0, Side::Left, 0.42f);
        reach(1, Side::Right, 0.58f);
        reach(1, Side::Left, 0.82f);
        for (VirtualPlayer& player : players)
            player.Step(1 / 30.0f);
    }

    // Starts from the empty room each time, so that no figure of the last picture remains. The
    // reference is to a member: the next call overwrites what it shows.
    const Image& Draw() {
        picture_ = room_;
        for (const VirtualPlayer& player : players)
            painter_.Draw(picture_, {}, player.figure());
        return picture_;
    }

    // Public, so that benchmarks can also let a player dribble or squat and compare the figures
    // with what was found.
    std::array<VirtualPlayer, 2> players {
        VirtualPlayer(virtualplayer::looks[0], -0.8f), VirtualPlayer(virtualplayer::looks[3], 0.8f)};

private:
    // Painted once, because the room stays the same and a copy is enough for each picture.
    Image room_ = virtualplayer::PaintRoom({}, {1280, 720});
    Image picture_;
    virtualplayer::FigurePainter painter_;
};

// The matrix borrows the picture's bytes, so the picture must outlive it. It must not be written
// to either, since the const is cast away only to suit the constructor. OpenCV takes the rows
// first, hence y before x.
static cv::Mat FrameOf(const Image& picture) {
    return cv::Mat(
        picture.size().y, picture.size().x, CV_8UC4, const_cast<std::uint8_t*>(picture.bytes().data()));
}

static void PoseNetworkAlone(benchmark::State& state) {
    World world;
    const std::unique_ptr<Network> network = MakeNetwork(FileUtils::LoadFile(model));
    for (auto _ : state)
        network->Run();
}
BENCHMARK(PoseNetworkAlone)->Unit(benchmark::kMicrosecond);

// Is the real network for its first runs. From then on it says at once what it said in those, in turn.
class RecordedNetwork : public Network {
public:
    // For all networks that are made from now on.
    static void Install(std::size_t realRuns) {
        // The requested options are dropped: each network gets one thread. Each also has its own
        // recordings and counts its own runs.
        ReplaceNetworkMaker([realRuns](std::vector<std::uint8_t> bytes, const NetworkOptions&) {
            return std::make_unique<RecordedNetwork>(std::move(bytes), realRuns);
        });
    }

    // There must be at least one real run, since ReadOutput divides by the number of recordings.
    RecordedNetwork(std::vector<std::uint8_t> bytes, std::size_t realRuns)
        : network_(std::move(bytes), {.threads = 1}), recordings_(realRuns) {}

    const std::vector<TensorDescription>& inputs() const override { return network_.inputs(); }
    const std::vector<TensorDescription>& outputs() const override { return network_.outputs(); }
    // Once all recordings exist, the input no longer matters and the copy is spared.
    void SetInput(std::size_t index, std::span<const float> values) override {
        if (runs_ < recordings_.size())
            network_.SetInput(index, values);
    }
    void Run() override {
        // The run is counted only at the end, so that during a recording the counter is the index
        // of its place. With one real run, the first call fills place 0 and later calls only
        // count.
        if (runs_ < recordings_.size()) {
            network_.Run();
            for (std::size_t i = 0; i < outputs().size(); ++i)
                network_.ReadOutput(i, recordings_[runs_].emplace_back(outputs()[i].elementCount()));
        }
        ++runs_;
    }
    void ReadOutput(std::size_t index, std::span<float> values) const override {
        // Needs a Run before it, as the index is that of the last run. With 300 recordings, run 5
        // reads place 4 and run 301 starts again at place 0. Real runs are read from their
        // recording as well.
        const std::vector<float>& recorded = recordings_[(runs_ - 1) % recordings_.size()][index];
        std::copy(recorded.begin(), recorded.end(), values.begin());
    }

private:
    TensorFlowNetwork network_;
    std::vector<std::vector<std::vector<float>>> recordings_; // by run and output
    std::size_t runs_ = 0;
};

// Looks for two players in what this camera shows.
static CvDetectionManager& AddDetection(const std::shared_ptr<TestCamera>& camera) {
    World::Current().services.Get<Cameras>().Replace({camera});
    SceneObject& object = ActiveScene().Add("Detection");
    const Ref<CameraFrameProvider> provider = object.Add<CameraFrameProvider>();
    // The provider and the number of players are set in the callback of Add, together with the
    // creation. The scene owns the manager; callers get only a reference.
    return object.Add<CvDetectionManager>([&](CvDetectionManager& added) {
        added.cameraFrameProvider = provider;
        added.numOfPlayers = 2;
    });
}

// The worker's part: conversion, decoding, measuring.
static void FindTwoPlayers(benchmark::State& state) {
    World world;
    Stage stage;
    const Image& picture = stage.Draw();
    // Must come before the detector is made, as networks that exist already are not replaced.
    RecordedNetwork::Install(1);
    TarnPoseDetector detector({256, 144}, ProcessorType::CPU, "mnv1_fuse3_256p", false);
    cv::Mat frame;
    cv::resize(FrameOf(picture), frame, {256, 144});
    // This first detection uses up the single real run, so the loop measures everything but the
    // network.
    std::size_t players = PoseUtils::PoseDetectionInRoi(frame, detector).poses.size();
    // Read after the first detection, so that what is allocated only once does not count.
    const std::int64_t allocationsBefore = allocationCount;
    for (auto _ : state)
        players = PoseUtils::PoseDetectionInRoi(frame, detector).poses.size();
    state.counters["players"] = double(players);
    // The counter belongs to this thread, so allocations of other threads are not in it.
    state.counters["allocations"] = double(allocationCount - allocationsBefore) / double(state.iterations());
}
BENCHMARK(FindTwoPlayers)->Unit(benchmark::kMicrosecond);

// The main thread's part, from the camera's picture to the event that games hear.
static void FollowTwoPlayers(benchmark::State& state) {
    World world;
    Stage stage;
    const Image& picture = stage.Draw();
    RecordedNetwork::Install(1);
    const auto camera = std::make_shared<TestCamera>();
    const Ref<CvDetectionManager> manager = AddDetection(camera);
    int detections = 0;
    manager->capturePoseDetection.Subscribe(*manager, [&](const PoseDetection& detection) {
        // Only a detection with both players counts. One that misses a player does not end the
        // wait below.
        detections += detection.GetPlayerPose(0) && detection.GetPlayerPose(1);
    });
    // One turn lasts from showing the picture until both players are reported. Steps that find no
    // result yet are timed too; only the sleep between them is taken out.
    const auto follow = [&] {
        camera->Show(picture);
        const int before = detections;
        while (detections == before) {
            world.Step(0);
            state.PauseTiming();
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // the worker's part
            state.ResumeTiming();
        }
    };
    // The first step comes before the picture is shown, so that the new objects have had a step by
    // then.
    world.Step(0);
    camera->Show(picture);
    // Loading and the single real run fall into this wait, before the timing starts.
    while (detections == 0) { // until the network is loaded
        world.Step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    for (auto _ : state)
        follow();
}
BENCHMARK(FollowTwoPlayers)->Unit(benchmark::kMicrosecond);

// How old poses are when games get them, beyond the time of the network, in frames of the display. At worst
// the camera delivers its picture, and the network ends, just after a frame has begun: so they do here.
static void AgeOfPoses(benchmark::State& state) {
    World world(ClockSource::Frames); // its clock counts them
    Stage stage;
    const Image& picture = stage.Draw();
    RecordedNetwork::Install(1);
    const auto camera = std::make_shared<TestCamera>();
    CvDetectionManager& manager = AddDetection(camera);
    std::optional<double> taken;
    // Keeps the time at which the reported picture was taken. The wait below empties it first, so
    // that an older detection cannot end it.
    manager.capturePoseDetection.Subscribe(
        manager, [&](const PoseDetection& detection) { taken = detection.GetPlayerPose(0)->frameTime; });
    const auto follow = [&] {
        camera->Show(picture);
        // The sleep follows the step and gives the worker a whole display frame of real time. Its
        // result is then ready for the next step, and the count of frames does not depend on the
        // worker's speed.
        for (taken.reset(); !taken; std::this_thread::sleep_for(std::chrono::microseconds(16'667)))
            world.Step(1);
    };
    world.Step(0);
    // The detections that follow find the network loaded and replay its one recording.
    follow(); // until the network is loaded
    double sinceTaken = 0, sinceDelivered = 0;
    for (auto _ : state) {
        // Read before the picture is shown. If the detection comes in the second step after that,
        // the clock has moved by two and sinceDelivered grows by 2.
        const double delivered = Now().realSeconds();
        follow();
        sinceTaken += Now().realSeconds() - *taken;
        sinceDelivered += Now().realSeconds() - delivered;
    }
    state.counters["sinceTaken"] = sinceTaken / double(state.iterations());
    state.counters["sinceDelivered"] = sinceDelivered / double(state.iterations());
}
BENCHMARK(AgeOfPoses)->Unit(benchmark::kMillisecond)->Iterations(300);

// Ten seconds at the size that detectors look at: one player dribbles, the other waves and squats, and then
// the room is empty.
static std::vector<Image> DrawExercise() {
    // At 30 pictures a second, 300 make the ten seconds. Only the first 240 get players, so the
    // last 60 show two seconds of empty room.
    std::vector<Image> pictures(300, virtualplayer::PaintRoom({}, {256, 144}));
    virtualplayer::FigurePainter painter;
    Stage stage;
    stage.players[0].Dribble(virtualplayer::Side::Right);
    for (int i = 0; i < 240; ++i) {
        // The whole division changes the value once a second: pictures 0 to 29 give 0, pictures 30
        // to 59 give 1, and then it starts again.
        stage.players[1].Squat(float(i / 30 % 2));
        stage.Step(i);
        for (const VirtualPlayer& player : stage.players)
            painter.Draw(pictures[i], {}, player.figure());
    }
    return pictures;
}

// Called before the world's first step, so that all detectors are there from the first picture on.
// Each is given the same manager, whose object they share.
static void AddAllOtherDetectors(CvDetectionManager& manager) {
    manager.detectBall = manager.detectDribble = manager.detectFitnessMove = true;
    manager.detectLeftHandPose = manager.detectRightHandPose = true;
    manager.fitnessMoveType = FitnessMoveType::Squat;
    manager.fitnessMoveSettings = FitnessMoveSettings::ForPlayers();
    SceneObject& object = manager.object();
    object.Add<SetupDetector>([&](SetupDetector& detector) { detector.cvDetectionManager = manager; });
    object.Add<DirectionalMotionDetector>(
        [&](DirectionalMotionDetector& detector) { detector.cvDetectionManager = manager; });
    object.Add<CrazyMotionDetector>([&](CrazyMotionDetector& detector) {
        detector.cvDetectionManager = manager;
        detector.nodeConfigs = {{.nodeIndex = Pose::kChestNodeIndex, .largeMotionReferenceSizeInInches = 4}};
    });
    object.Add<ExerciseCalculator>([&](ExerciseCalculator& calculator) {
        calculator.cvDetectionManager = manager;
        calculator.autoStart = true;
        calculator.configs = {{.nodeIndex = Pose::kChestNodeIndex}};
    });
}

// An hour's pictures go through all detectors, as fast as they can. Tells how many more bytes all threads
// hold than after the first minute.
static void MemoryInAnHourOfDetection(benchmark::State& state) {
    World world(ClockSource::Frames);
    const std::vector<Image> pictures = DrawExercise();
    // One real run for each picture of the exercise. The replay fits the pictures only while the
    // pose network runs once for each, which is why the loop waits for the poses before it shows
    // the next picture.
    RecordedNetwork::Install(pictures.size());
    const auto camera = std::make_shared<TestCamera>();
    CvDetectionManager& manager = AddDetection(camera);
    AddAllOtherDetectors(manager);
    int poses = 0, dribbles = 0, squats = 0;
    manager.capturePoseDetection.Subscribe(manager, [&](const PoseDetection&) { ++poses; });
    manager.captureDribbleDetection.Subscribe(manager, [&](const Dribble&) { ++dribbles; });
    manager.captureFitnessMoveDetection.Subscribe(manager, [&](const FitnessMoveDetection&) { ++squats; });

    std::vector<double> bytesByMinute;
    // Reserved in advance, so that the list of results does not itself add to the bytes it
    // records.
    bytesByMinute.reserve(state.max_iterations);
    world.Step(0);
    for (auto _ : state) {
        // A minute has 1800 pictures, which is six times the exercise. Every minute thus ends at
        // the same picture, and the bytes are compared at the same point of the movement.
        for (int i = 0; i < 60 * 30; ++i) {
            const int before = poses;
            camera->Show(pictures[i % pictures.size()]);
            // Only this step moves the clock. Those in the wait below pass 0, so detectors see an
            // even 30 pictures a second, however long the worker takes.
            world.Step(1 / 30.0f);
            while (poses == before) {
                std::this_thread::sleep_for(std::chrono::microseconds(100));
                world.Step(0);
            }
        }
        const struct mallinfo2 memory = mallinfo2();
        // The first entry is the base of all counters, so loading and the 300 real runs, which
        // fall into the first minute, do not count as growth.
        bytesByMinute.push_back(double(memory.uordblks + memory.hblkhd));
    }
    // Minute 60 is at index 59. With fewer than 60 iterations, at() would throw.
    for (const int minute : {10, 20, 30, 40, 50, 60})
        state.counters["minute" + std::to_string(minute)] = bytesByMinute.at(minute - 1) - bytesByMinute[0];
    state.counters["poses"] = poses;
    state.counters["dribbles"] = dribbles;
    state.counters["squats"] = squats;
}
// An iteration is a minute of pictures, so these are 108000 pictures in all.
BENCHMARK(MemoryInAnHourOfDetection)->Unit(benchmark::kSecond)->Iterations(60);

// How well the drawn players are found while their arms move, by the network and everything after it.
static void QualityOfTwoMovingPlayers(benchmark::State& state) {
    World world;
    Stage stage;
    TarnPoseDetector detector({256, 144}, ProcessorType::CPU, "mnv1_fuse3_256p", false);
    int poses = 0, complete = 0, wrists = 0, rightWrists = 0;
    for (auto _ : state) {
        const Image& picture = stage.Draw();
        const PoseResult result = PoseUtils::PoseDetectionInRoi(FrameOf(picture), detector);
        for (const VirtualPlayer& player : stage.players) {
            const std::array<glm::vec2, 17> points = player.KeyPoints();
            // Key points are parts of the picture's size, while the detector gives pixels, so they
            // are scaled before the two are compared.
            const auto placeOf = [&](int point) { return points[point] * glm::vec2(picture.size()); };
            const float height = placeOf(15).y - placeOf(0).y; // from the nose to an ankle
            // A pose belongs to the player if its nose is within a fifth of the player's height:
            // 80 pixels for one of 400. If several poses qualify, the last of them is taken.
            const Pose* nearest = nullptr;
            for (const std::shared_ptr<Pose>& pose : result.poses)
                if (glm::distance(pose->Nose().ToVector2(), placeOf(0)) < 0.2f * height)
                    nearest = pose.get();
            // Counted before the search, so a player who was not found lowers the share of
            // complete poses. The share of wrists covers only the players who were found.
            ++poses;
            if (!nearest)
                continue;
            complete += nearest->ValidNodeCount() == Pose::nodeNumber;
            // Pairs the detector's node with the same wrist among the drawn key points, as the two
            // number them differently.
            for (const auto& [node, point] :
                {std::pair(Pose::kLeftWristNodeIndex, 9), std::pair(Pose::kRightWristNodeIndex, 10)}) {
                ++wrists;
                // The allowed distance grows with the player: 5 % of the height, or 20 pixels for
                // one of 400.
                rightWrists +=
                    glm::distance(nearest->nodes[node].ToVector2(), placeOf(point)) < 0.05f * height;
            }
        }
        // Since poses grows by two in each turn, the targets move on every time. They move faster
        // than with consecutive numbers, while the players still step by a thirtieth of a second.
        stage.Step(int(state.iterations()) + poses);
    }
    state.counters["complete"] = double(complete) / poses;
    state.counters["wrists"] = double(rightWrists) / wrists;
}
BENCHMARK(QualityOfTwoMovingPlayers)->Unit(benchmark::kMillisecond)->Iterations(600);

// The main thread's part of following the ball, the neural network included.
static void FollowBall(benchmark::State& state) {
    World world;
    Stage stage;
    stage.players[0].Dribble(virtualplayer::Side::Right);
    cv::Mat frame;
    // Drawn and scaled once before the loop, so neither is part of the measured time.
    cv::resize(FrameOf(stage.Draw()), frame, {256, 144});
    BallDetectionEngine engine(BallDetectionConfig(), false);
    // Moves on by a thirtieth of a second at each call, so the engine sees the pace of a camera,
    // however fast the loop runs.
    double frameTime = 0;
    for (auto _ : state)
        engine.Process(frame, frameTime += 1 / 30.0, nullptr);
    state.counters["balls"] = double(engine.GetBallFlows().size());
}
BENCHMARK(FollowBall)->Unit(benchmark::kMicrosecond);

// How often a drawn ball is found while it is dribbled: near the only player, or in the whole frame.
static void QualityOfDribbledBall(benchmark::State& state) {
    World world;
    // The argument is the number of players: 1 puts the dribbler alone in the middle, 2 puts
    // another player beside him.
    const bool isAlone = state.range(0) == 1;
    const Image room = virtualplayer::PaintRoom({}, {1280, 720});
    virtualplayer::FigurePainter painter;
    TarnPoseDetector poseDetector({256, 144}, ProcessorType::CPU, "mnv1_fuse3_256p", false);
    BallDetector ballDetector(ProcessorType::CPU, "ball_detector", false);
    int frames = 0, found = 0, mistaken = 0;
    for (auto _ : state) {
        for (const virtualplayer::Look& look : virtualplayer::looks) {
            VirtualPlayer player(look, isAlone ? 0 : -0.8f);
            const VirtualPlayer other(virtualplayer::looks[0], 0.8f);
            // Each look adds 75 frames, an odd number, so the hands take turns: the first look
            // starts at frame 0 with the right, the second at 75 with the left. With an even
            // number, all would use the right.
            player.Dribble(frames % 2 == 0 ? virtualplayer::Side::Right : virtualplayer::Side::Left);
            for (int i = 0; i < 75; ++i, ++frames) {
                player.Step(1 / 30.0f);
                Image picture = room;
                painter.Draw(picture, {}, player.figure());
                if (!isAlone)
                    painter.Draw(picture, {}, other.figure());
                cv::Mat frame;
                // Width and height shrink to a fifth. Averaging over the area lets all pixels of
                // the small ball count, where other methods would skip some.
                cv::resize(FrameOf(picture), frame, {256, 144}, 0, 0, cv::INTER_AREA);

                // Stays empty when there are two players or when nobody was found, and the ball is
                // then looked for in the whole frame.
                PlayerPose pose;
                if (const PoseResult result = PoseUtils::PoseDetectionInRoi(frame, poseDetector);
                    isAlone && !result.poses.empty())
                    pose.pose = result.poses[0];
                // The projected centre is a part of the picture's size, so it is scaled to the
                // pixels of the small frame, in which the ball is found.
                const glm::vec2 place = virtualplayer::CameraView().PicturePoint(player.figure().ball->center)
                    * glm::vec2(256, 144);
                for (const ObjectDetection& ball :
                    BallDetectionUtils::DetectBalls(frame, ballDetector, &pose)) {
                    const glm::vec2 center = OpenCVUtils::ToVector2(OpenCVUtils::Center(ball.rect));
                    // The centre may be off by a quarter of the found width: 3 pixels for a ball
                    // of 12.
                    const bool isRight = glm::distance(center, place) < 0.25 * ball.rect.width;
                    // Each detection adds to one of the two counts, and a frame without any adds
                    // to neither. The two shares therefore need not add up to 1.
                    found += isRight;
                    mistaken += !isRight;
                }
            }
        }
    }
    state.counters["found"] = double(found) / frames;
    state.counters["mistaken"] = double(mistaken) / frames;
}
// One iteration already goes through all looks with 75 frames each, so more would only repeat
// them.
BENCHMARK(QualityOfDribbledBall)->Unit(benchmark::kSecond)->Arg(1)->Arg(2)->Iterations(1);
