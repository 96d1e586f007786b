// The reaction drill as it is played: with the camera, the network that finds players, targets and a
// recording.
#include "bench/ProcessorTime.h"
#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestFolder.h"
#include "engine/ui/widgets/Button.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "games/drills/reaction/Reaction.h"
#include "games/drills/reaction/ReactionDrillRule.h"
#include "games/drills/targets/DemoPlayer.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/HittableTarget.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <benchmark/benchmark.h>

#include <thread>

using namespace Reaction;

using GameState = ARGameCore::GameState;
using SteadyClock = std::chrono::steady_clock;

constexpr std::chrono::microseconds frameTime(16'667);

// Past the landing view. The set-up comes next.
static Ref<ARGameCore> LoadDrill(World& world) {
    // Asks for the scene and then steps the world, since the load needs frames to go on; the
    // manager is looked up only after two of them. Closing the views without animation spares the
    // wait for a fade. The last step gives the activated game object a frame before its core is
    // searched for and returned.
    GameCatalogue games;
    AddReaction(games);
    games.RegisterScenes(world.scenes);
    Forget(world.scenes.Load("ReactionDrill", LoadMode::Single));
    world.Step(0.01f);
    world.Step(0.01f);
    const auto manager = ActiveScene().FindInChildren<SingleClassicARGameManager>();
    Forget(manager->CloseAllViews(Animated::No));
    manager->mainGameObject->SetActive(true);
    world.Step(0.01f);
    return ActiveScene().FindInChildren<ARGameCore>();
}

// With a score, a clock and targets of its own.
static void AddSecondRule() {
    // Found before the second rule exists, so the search cannot return the new one. The new rule
    // shares the first one's config, core and templates, and gets them in the function given to
    // Add.
    const Ref<ReactionDrillRule> first = ActiveScene().FindInChildren<ReactionDrillRule>();
    ActiveScene().Add("SecondRule").Add<ReactionDrillRule>([&](ReactionDrillRule& rule) {
        rule.config = first->config;
        rule.gameCore = first->gameCore;
        rule.targetTemplate = first->targetTemplate;
        rule.popScoreTemplate = first->popScoreTemplate;
        rule.scoreControllerTemplate = first->scoreControllerTemplate;
        rule.timeControllerTemplate = first->timeControllerTemplate;
        rule.levelControllerTemplate = first->levelControllerTemplate;
    });
}

// The main thread's time in a round, without the drawing of screen and video.
static void FramesOfARound(benchmark::State& state) {
    const TestFolder folder;
    World world;
    SetDataFolder(folder.path());
    world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>()});
    double milliseconds = 0;
    // Subscribed before the screen is shown, so as to run ahead of the screen's own drawing.
    // Together with the subscription in the loop it cuts drawing out of the sum: with thread times
    // of 100 at the start, 104 before drawing, 109 after it and 110 at the end, -100 + 104 - 109 +
    // 110 leaves 5 ms.
    world.drawing.Subscribe(world.lifetime(), [&] { milliseconds += ThreadMilliseconds(); });
    Screen::Current().Show(world);
    const Ref<ARGameCore> core = LoadDrill(world);
    AddSecondRule();
    ActiveScene().Add<DemoPlayer>();
    double longest = 0;
    for (auto _ : state) {
        const auto next = SteadyClock::now() + frameTime;
        // Ends with the loop's body and takes both subscriptions with it, so the next frame can
        // put its own at the end again.
        const Lifetime frame;
        world.layingOut.Subscribe(frame, [&] { // so as to come after all who draw
            world.drawing.Subscribe(frame, [&] { milliseconds -= ThreadMilliseconds(); });
        });
        milliseconds = -ThreadMilliseconds();
        world.Step(1 / 60.0f);
        milliseconds += ThreadMilliseconds();
        state.SetIterationTime(milliseconds / 1e3);
        if (core->state.value() == GameState::Playing || core->state.value() == GameState::Ending)
            longest = std::max(longest, milliseconds);
        // Spaces the frames as in play. The sleep costs the thread no processor time and comes
        // after the sum is closed.
        std::this_thread::sleep_until(next);
    }
    // 4500 frames of 1/60 s make 75 s. A round that needs longer would leave the numbers covering
    // only a part of it.
    if (core->state.value() != GameState::Ended)
        state.SkipWithError("The round was not played to its end");
    state.counters["longest_ms"] = longest;
}
BENCHMARK(FramesOfARound)->Iterations(75 * 60)->UseManualTime()->Unit(benchmark::kMillisecond);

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
        // A burst left from the last hit would end the count at once, so it has to be gone before
        // the next pose.
        while (!newestTarget() || ActiveScene().FindInChildren<HitBurst>()) {
            detect(StandingPose({128, 36}, 1.5));
            world.Step(1 / 60.0f);
            world.Step(1 / 60.0f); // a camera takes 30 pictures a second
        }
        const glm::vec2 place = newestTarget()->transform().position();
        const std::shared_ptr<Pose> pose = StandingPose({128, 36}, 1.5);
        for (const int node : {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex}) {
            // Turns a place in the world into a pixel, at 72 pixels per unit, with x from the
            // middle and y up from the lower edge: (0.5, 1) becomes (164, 72).
            pose->nodes[std::size_t(node)].x = int(128 + place.x * 72);
            pose->nodes[std::size_t(node)].y = int(144 - place.y * 72);
        }
        detect(pose);
        int frames = 0;
        // A hit that does not show ends the count at 100 frames, and so stands out in the counter
        // instead of hanging the run.
        for (; !ActiveScene().FindInChildren<HitBurst>() && frames < 100; ++frames)
            world.Step(1 / 60.0f);
        most = std::max(most, frames);
    }
    state.counters["frames"] = most;
}
BENCHMARK(FramesUntilAHitIsSeen)->Iterations(20);

// From a tap on "Play again" to the set-up with the camera's picture. Small pictures, as for the home screen.
static void FromTheSummaryToTheNextRound(benchmark::State& state) {
    const glm::ivec2 screenSize = Screen::Current().size();
    Screen::Current().SetSize({480, 270});
    const TestFolder folder;
    World world;
    SetDataFolder(folder.path());
    world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>()});
    Screen::Current().Show(world);
    // Searched anew at each call, because the core may be another one in the next round; isInSetup
    // allows for there being none.
    const auto core = [] { return ActiveScene().FindInChildren<ARGameCore>(); };
    const auto runUntil = [&](const auto& condition) {
        // The condition is tested before the first step. The wake-up time grows by a fixed amount,
        // so a slow frame is made up for by shorter sleeps.
        for (auto next = SteadyClock::now(); !condition(); std::this_thread::sleep_until(next += frameTime))
            world.Step(1 / 60.0f);
    };
    const auto isInSetup = [&] { return core() && core()->state.value() == GameState::Setup; };
    LoadDrill(world);
    runUntil(isInSetup);
    for (auto _ : state) {
        state.PauseTiming();
        // The way to the summary is not timed: the round runs until it is being played, is
        // stopped, and the world runs on until the button is there.
        runUntil([&] { return core()->state.value() == GameState::Playing; });
        core()->StopGame(true);
        runUntil([] { return bool(ActiveScene().FindNamed("Replay")); });
        state.ResumeTiming();

        ActiveScene().FindNamed("Replay")->Find<Button>()->Click();
        runUntil(isInSetup);
    }
    Screen::Current().SetSize(screenSize);
}
BENCHMARK(FromTheSummaryToTheNextRound)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3);
