/*
 * Checks AppStateManager together with the crash detector and the main thread monitor that it
 * drives, by stepping a TestWorld through time and reading the reports that come out. The crash
 * tests go through several worlds on one data folder, since a crash shows only in the next run.
 */
#include "foundation/startup/AppStateManager.h"

#include "engine/device/Device.h"
#include "engine/testing/TestWorld.h"
#include "foundation/startup/CrashDetector.h"
#include "foundation/testing/TestReports.h"

using Names = std::vector<std::string>;
using Key = CrashDetector::Key;

static AppStateManager& Start(TestWorld& world) {
    AppStateManager& manager = ActiveScene().Add("App").Add<AppStateManager>();
    world.Step(0);
    return manager;
}

TEST(AppStateManager, IsTheOnlyOneAndStays) {
    TestWorld world;
    AppStateManager& first = Start(world);
    world.scenes.Register("Next", [](SceneObject& scene) { scene.Add("App").Add<AppStateManager>(); });
    Forget(world.scenes.Load("Next", LoadMode::Single));
    world.Step(0);
    world.Step(0);
    EXPECT_EQ(AppStateManager::Instance(), Ref(first));
    // The new scene's manager is gone with its object, while the first lives on outside the scene.
    EXPECT_TRUE(ActiveScene().children().empty());
    EXPECT_EQ(world.TakeLines(), Names {"Set AppStateManager singleton"});
}

TEST(AppStateManager, MeasuresHowLongTheApplicationIsUsed) {
    TestWorld world;
    const AppStateManager& manager = Start(world);
    world.Step(9.9f);
    world.application.SetPaused(true);
    // 9.9 seconds are cut to 9, below the minimum of 10, so only the report without a threshold is
    // checked for a duration.
    EXPECT_TRUE(Reported("app_session").empty());
    EXPECT_EQ(Reported("app_session_no_duration_threshold")[0]["duration"], 9);

    // The 100 seconds in the background do not count: 9.9 + 12 gives the 21.9 below.
    world.Step(100);
    world.application.SetPaused(false);
    world.Step(12);
    world.application.SetPaused(true);
    EXPECT_EQ(Reported("app_session")[0]["duration"], 12);
    EXPECT_EQ(Reported("app_session")[0]["from"], "go_to_background");
    EXPECT_EQ(Reported("app_session")[0]["app_session_duration"], 12000);
    EXPECT_NEAR(manager.appStartTimer().seconds(), 21.9, 0.01);
}

TEST(AppStateManager, ReportsWhenTheDeviceGetsHot) {
    TestWorld world;
    Start(world);
    EXPECT_FALSE(Reported("thermal_state_change")[0].contains("from"));
    // A change of battery alone brings no report, so the second one belongs to the thermal state.
    ThisDevice().state.Set({.battery = BatteryStatus::Full});
    ThisDevice().state.Set({.thermalState = ThermalState::Severe});
    ASSERT_EQ(Reported("thermal_state_change").size(), 2u);
    EXPECT_EQ(Reported("thermal_state_change")[1]["delta"], "3");
}

// ---- Crashes -----------------------------------------------------------------------------------------

// One run of the application after the other, with the same data.
class CrashDetectorTest : public testing::Test {
protected:
    enum class End { Quit, InBackground, Crash };

    // Runs the application once and returns what it reported at launch, which describes the run
    // before. crashes_ likewise tells whether the previous run crashed.
    Json Run(End end) {
        TestWorld world;
        // The folder must be set before Start, because CrashDetector reads the last run's facts as
        // soon as it is created.
        SetDataFolder(data_.path());
        ThisDevice().machine.system = "System 12";
        std::filesystem::remove_all(data_ / "services");
        Start(world);
        CrashDetector::instance().SetLaunchParameters();
        world.scenes.Register("Game", [](SceneObject&) {});
        Forget(world.scenes.Load("Game", LoadMode::Single));
        world.Step(0);
        // Crash needs no step of its own: the world just goes away without a quit or a pause.
        if (end == End::Quit)
            world.application.Quit();
        if (end == End::InBackground)
            world.application.SetPaused(true);
        crashes_ = int(Reported("app_was_crashed").size());
        return Reported("crash_detection").at(0);
    }

    TestFolder data_;
    int crashes_ = 0;
};

TEST_F(CrashDetectorTest, TellsACrashFromEveryOtherEnd) {
    // Nothing is stored before the first run, and a missing state is no crash.
    const Json first = Run(End::Crash);
    EXPECT_EQ(first["appState"], nullptr);
    EXPECT_EQ(first["crash_same_os_version"], false);
    EXPECT_EQ(crashes_, 0);

    const Json afterCrash = Run(End::Quit);
    EXPECT_EQ(afterCrash["appState"], "active");
    EXPECT_EQ(afterCrash["activeScene"], "Game");
    EXPECT_EQ(afterCrash["crash_same_os_version"], true);
    EXPECT_EQ(crashes_, 1);

    // Each run checks the end of the one before it: first the quit, then the background.
    EXPECT_EQ(Run(End::InBackground)["appWillTerminate"], "1");
    EXPECT_EQ(crashes_, 0);
    EXPECT_EQ(Run(End::Quit)["appState"], "inactive");
    EXPECT_EQ(crashes_, 0);
}

// ---- The watchdog ------------------------------------------------------------------------------------

TEST(MainThreadMonitor, ReportsABlockOnceItIsOver) {
    TestWorld world;
    Start(world);
    for (int second = 0; second < 15; ++second) {
        // Time stands still from second 3 to 9, but the steps go on, so the watchdog must stay
        // quiet.
        world.time.SetScale(second >= 3 && second < 10 ? 0 : 1); // a pause blocks nothing
        world.Step(1);
    }
    EXPECT_TRUE(Reported("main_thread_blocked").empty());

    // One step of 11 seconds counts as a block, reported in milliseconds.
    world.Step(11);
    ASSERT_EQ(Reported("main_thread_blocked").size(), 1u);
    EXPECT_NEAR(Reported("main_thread_blocked")[0]["stale_time"].get<double>(), 11'000, 1);
    world.Step(1);

    // Without focus the watchdog is suspended, so even 100 seconds add no report.
    world.application.SetFocus(false);
    world.Step(100);
    EXPECT_EQ(Reported("main_thread_blocked").size(), 1u);
}
