// The reaction drill as it is played: with the camera, the network that finds players, targets and a
// recording.
#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/DataFolder.h"
#include "engine/core/TestFolder.h"
#include "engine/core/World.h"
#include "gameframework/ingame/ARGameCore.h"
#include "games/drills/DrillScenes.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/HittableTarget.h"
#include "pose/CvDetectionManager.h"
#include "pose/PoseDetection.h"
#include "pose/TestPoses.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <thread>

using GameState = ARGameCore::GameState;

static Ref<ARGameCore> LoadDrill(World& world) {
    RegisterDrillScenes(world.scenes);
    Forget(world.scenes.Load("ReactionDrillDemo", LoadMode::Single));
    world.Step(0.01f);
    return ActiveScene().FindInChildren<ARGameCore>();
}

static double ThreadMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

// The screen is not drawn, but the film is.
static void FramesOfARound(benchmark::State& state) {
    const TestFolder folder;
    World world;
    SetDataFolder(folder.path());
    world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>()});
    const Ref<ARGameCore> core = LoadDrill(world);
    double longest = 0;
    for (auto _ : state) {
        const double start = ThreadMilliseconds();
        world.Step(1 / 60.0f);
        const double milliseconds = ThreadMilliseconds() - start;
        state.SetIterationTime(milliseconds / 1e3);
        if (core->state.value() == GameState::Playing)
            longest = std::max(longest, milliseconds);
        std::this_thread::sleep_for(std::chrono::duration<double, std::milli>(1000.0 / 60 - milliseconds));
    }
    state.counters["longest_ms"] = longest;
}
BENCHMARK(FramesOfARound)->Iterations(60 * 60)->UseManualTime()->Unit(benchmark::kMillisecond);

// From the pose that puts a hand on a target to the burst.
static void FramesUntilAHitIsSeen(benchmark::State& state) {
    const TestFolder folder;
    World world(ClockSource::Frames);
    SetDataFolder(folder.path());
    world.services.Get<Cameras>().Replace({});
    const Ref<ARGameCore> core = LoadDrill(world);
    core->state.Set(GameState::Playing);
    const auto detect = [&](const std::shared_ptr<Pose>& pose) {
        PoseDetection detection;
        detection.frameSize = {256, 144};
        detection.playerPoseByPlayerIndex = {PlayerPose {.pose = pose}};
        core->detectionManager->capturePoseDetection.Raise(detection);
    };
    const auto newestTarget = [] {
        Ref<HittableTarget> newest;
        for (const Ref<HittableTarget>& target : ActiveScene().FindAllInChildren<HittableTarget>())
            if (target->IsEnabled() && target->state() != HittableTarget::State::Avoid)
                newest = target;
        return newest;
    };
    int most = 0;
    for (auto _ : state) {
        while (!newestTarget() || ActiveScene().FindInChildren<HitBurst>()) {
            detect(StandingPose({128, 36}, 1.5));
            world.Step(1 / 60.0f);
        }
        const glm::vec2 place = newestTarget()->transform().position();
        const std::shared_ptr<Pose> pose = StandingPose({128, 36}, 1.5);
        for (const int node : {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex}) {
            pose->nodes[std::size_t(node)].x = int(128 + place.x * 72);
            pose->nodes[std::size_t(node)].y = int(144 - place.y * 72);
        }
        detect(pose);
        int frames = 0;
        for (; !ActiveScene().FindInChildren<HitBurst>() && frames < 100; ++frames)
            world.Step(1 / 60.0f);
        most = std::max(most, frames);
    }
    state.counters["frames"] = most;
}
BENCHMARK(FramesUntilAHitIsSeen)->Iterations(20);
