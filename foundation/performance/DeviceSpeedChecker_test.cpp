/*
 * Checks how a model is chosen from given frame rates, how runs are timed when some hang, and how
 * the outcome becomes a level for the device; the test of the phone detection is here too. Most
 * cases use made-up numbers or tasks that the test completes by hand. Two run the real detector,
 * so they step the world until their task has ended.
 */
#include "foundation/performance/DeviceSpeedChecker.h"

#include "engine/async/Completion.h"
#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/Utils.h"
#include "foundation/performance/DeviceCompatibilityChecker.h"
#include "foundation/platform/DeviceTypeChecker.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestReports.h"
#include "pose/detector/PoseDetectionConfig.h"

#include <gmock/gmock.h>

using enum ProcessorType;

TEST(DeviceSpeedChecker, ChoosesTheMostExactModelThatIsFastEnough) {
    // Names a result after its processor and rate, so "n40 n40" means that the 40 fps model on
    // NNAPI is both preferred and selected.
    const auto choose = [](std::vector<double> gpu, std::vector<double> accelerator) {
        std::vector<PoseDetectionTestResult> results;
        for (const double fps : gpu)
            results.push_back({"g" + std::to_string(int(fps)), fps, GPU});
        for (const double fps : accelerator)
            results.push_back({"n" + std::to_string(int(fps)), fps, NNAPI});
        const auto [preferred, selected] = DeviceSpeedChecker::Choose(results);
        return preferred.modelName + " " + selected.modelName;
    };
    EXPECT_EQ(choose({60, 50, 35}, {70, 55, 40}), "n40 n40");
    // Both slowest models reach 35, and the tie goes to the GPU.
    EXPECT_EQ(choose({60, 50, 35}, {70, 55, 35}), "g35 g35");
    // The GPU wins with 20 against 4, but its 20 fps model is too slow to use, so the next one up
    // is taken.
    EXPECT_EQ(choose({60, 50, 20}, {4}), "g50 g50");
    // Nothing reaches 30 fps: the preferred name is empty and the fastest is selected.
    EXPECT_EQ(choose({29, 12, 8}, {4}), " g29");

    EXPECT_NEAR(DeviceSpeedChecker::AverageOfStableSamples({20, 21, 40, 41, 41, 60}, 6), 33.67, 0.01);
    // No two neighbours are close, so it is the median of 20, 30 and 90.
    EXPECT_EQ(DeviceSpeedChecker::AverageOfStableSamples({20, 90, 30}, 3), 30);
    EXPECT_EQ(DeviceSpeedChecker::AverageOfStableSamples({20, 90}, 6), 2000);
    EXPECT_EQ(DeviceSpeedChecker::AverageOfStableSamples({}, 6), 2000);
}

// Five rounds, but three runs: the second run takes up rounds two to four, twice running into the
// limit and then ending late. Its 5000 is not among the samples.
TEST(DeviceSpeedChecker, NeverRunsADetectorTwiceAtOnce) {
    TestWorld world;
    std::vector<Completion<double>> runs;
    const Task<std::vector<double>> samples =
        DeviceSpeedChecker::TimeRuns([&] { return runs.emplace_back().task(); }, 5, "GPU] model");
    runs[0].Succeed(20.0);
    world.Step(0);
    ASSERT_EQ(runs.size(), 2u);
    world.Step(2); // too late
    world.Step(2); // the third run cannot begin
    EXPECT_EQ(runs.size(), 2u);
    // Ends the wait of the fourth round, and only then may the fifth start a run.
    runs[1].Succeed(5000.0);
    world.Step(0);
    ASSERT_EQ(runs.size(), 3u);
    runs[2].Succeed(21.0);
    world.Step(0);
    EXPECT_EQ(samples.result(), (std::vector<double> {20, 21}));
}

TEST(DeviceSpeedChecker, RunsTheRealDetector) {
    TestWorld world;
    Utils::build().isEditor = true; // to see what it logs
    const Task<double> milliseconds =
        DeviceSpeedChecker::AverageTimeNeededForPoseDetectionMs("mnv1_a50_fuse5_256p", GPU, 2);
    ASSERT_TRUE(world.StepUntil([&] { return !milliseconds.IsRunning(); }));
    EXPECT_GT(milliseconds.result(), 0);
    EXPECT_THAT(world.TakeLines(), testing::Each(testing::Not(testing::HasSubstr("Fail"))));
}

// Steps of ten seconds exceed the limit of two, so the first model on each processor comes out at
// 0.5 fps and the others are skipped.
TEST(DeviceSpeedChecker, TakesTheFastestModelOnADeviceThatIsTooSlow) {
    TestWorld world;
    EXPECT_EQ(DeviceSpeedChecker::GetPoseDetectionSpeedLevel(), DeviceCompatibilityLevel::Unknown);
    const auto config = std::make_shared<PoseDetectionConfig>();
    const Task<void> check = DeviceSpeedChecker(config).RunPoseDetectionConfigAdjustment();
    while (check.IsRunning())
        world.Step(10); // faster than any detector
    EXPECT_EQ(DeviceSpeedChecker::GetPoseDetectionSpeedLevel(), DeviceCompatibilityLevel::Block);
    EXPECT_EQ(config->CurrentPoseModelName(), "mnv1_a50_fuse5_256p");
    EXPECT_EQ(Reported("pose_detection_model_change").at(0)["from"], "mnv1_fuse3_256p");
    const Json results = Reported("pose_detection_test_results").at(0);
    EXPECT_EQ(results["preferred_result.model_name"], "");
    EXPECT_EQ(results["selected_result.average_fps"], 0.5);
    // The loop over the GPU models stopped at the first, so this one was not measured.
    EXPECT_FALSE(results.contains("GPU.mnv1_fuse3_256p.average_fps")); // it would be slower still
}

TEST(DeviceCompatibilityChecker, GoesByTheWorst) {
    using enum DeviceCompatibilityLevel;
    TestWorld world;
    struct Case {
        std::optional<double> fps;
        const char* system;
        DeviceCompatibilityLevel overall;
    };
    // The cases without a speed have to come first, since a stored result stays for those that
    // follow. "System 12" has no API level and so leaves the verdict to the speed.
    const Case cases[] = {{{}, "System 12", Unknown}, {{}, "Android / API-28 (1)", Warn},
        {4.99, "Android / API-29 (1)", Block}, {5.0, "System 12", Warn}, {30.0, "System 12", Pass}};
    for (const auto& [fps, system, overall] : cases) {
        if (fps)
            PlayerPrefsStore::SetPoseDetectionTestResultToSelect(
                PoseDetectionTestResult {"model", *fps, GPU});
        ThisDevice().machine.system = system;
        EXPECT_EQ(DeviceCompatibilityChecker().overallCompatibilityLevel(), overall) << system;
    }
    // The last case is still in force: 30 fps and no API level, hence no android_device_api_level.
    EXPECT_EQ(WriteJson(DeviceCompatibilityChecker().analyticsProperties()),
        R"({"overall_level":"Pass","pose_detection_speed_level":"Pass",)"
        R"("android_api_level_compatibility":"Unknown","android_target_api_level":29})");
}

TEST(DeviceTypeChecker, KnowsAPhoneByItsScreen) {
    struct Case {
        glm::ivec2 size;
        float dpi;
        DeviceType type;
    };
    // The first is 26 inches across but more than twice as long as wide. The next two have the
    // same 2203 pixels across, which is 6.48 inches at 340 dpi and 7.34 at 300. Without a dpi the
    // size counts as infinite.
    const Case cases[] = {{{2400, 1080}, 100, DeviceType::Phone}, {{1920, 1080}, 340, DeviceType::Phone},
        {{1080, 1920}, 300, DeviceType::Tablet}, {{1920, 1080}, 0, DeviceType::Tablet}};
    Screen& screen = Screen::Current();
    screen.EnsureOpen();
    const glm::ivec2 sizeBefore = screen.size();
    for (const auto& [size, dpi, type] : cases) {
        screen.SetSize(size);
        screen.Pretend(dpi, {});
        EXPECT_EQ(DeviceTypeChecker::GetDeviceType(), type) << size.x;
    }
    // The screen is shared, so its size is put back for the tests after this one.
    screen.SetSize(sizeBefore);
    screen.Pretend(0, {});
}
