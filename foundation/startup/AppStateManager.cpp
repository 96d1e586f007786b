/*
 * Turns focus, pause, quit and device events into timers, usage reports and facts for
 * CrashDetector. OnCreated starts the clocks and subscribes, and OnStart catches up with the
 * present focus. From then on SetActive switches the crash facts and the watchdog together, while
 * a pause also ends a session and a return begins a new one.
 */
#include "foundation/startup/AppStateManager.h"

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/startup/AppState.h"
#include "foundation/startup/CrashDetector.h"

constexpr int appSessionMinDuration = 10; // seconds

void AppStateManager::OnCreated() {
    Singleton::OnCreated();
    // A duplicate must stop before it subscribes, or events would be handled twice.
    if (willKillItself())
        return;
    World& world = World::Current();
    world.scenes.KeepThroughLoads(object());
    mainThreadMonitor_.Resume();
    appSessionStartTimestamp_ = DateTime::UtcNow();
    appSessionTimer_.Start();
    appStartTimer_.Start();

    world.application.focusChanged.Subscribe(*this, [this](bool hasFocus) { SetActive(hasFocus); });
    world.application.pauseChanged.Subscribe(
        *this, [this](bool isPaused) { isPaused ? GoToBackground() : ReturnToForeground(); });
    world.application.quitting.Subscribe(*this, [] {
        Logger::Log("App will terminate.");
        // Without this mark, the next launch would take an end in the active state for a crash.
        CrashDetector::instance().Set(CrashDetector::Key::appWillTerminate, "1");
    });
}

void AppStateManager::OnStart() {
    if (World::Current().application.HasFocus()) // nobody tells of the first focus
        SetActive(true);
    ThisDevice().state.Subscribe(*this, [this](const DeviceState& state) { HandleDeviceState(state); });
}

void AppStateManager::SetActive(bool isActive) {
    CrashDetector::instance().Set(CrashDetector::Key::appState,
        std::string(ToAnalyticsString(isActive ? AppState::Active : AppState::Inactive)));
    if (isActive)
        mainThreadMonitor_.Resume();
    else
        mainThreadMonitor_.Suspend();
}

void AppStateManager::GoToBackground() {
    SetActive(false);
    // The session is reported before its start is cleared, since the duration is counted from that
    // timestamp.
    TrackAppSessionIfNeeded("go_to_background");
    appSessionStartTimestamp_.reset();
    appSessionTimer_.Stop();
    appStartTimer_.Stop();
}

void AppStateManager::ReturnToForeground() {
    SetActive(true);
    appSessionStartTimestamp_ = DateTime::UtcNow();
    // The session timer begins again at zero, while appStartTimer_ goes on from where it stopped.
    appSessionTimer_.Restart();
    appStartTimer_.Start();
}

void AppStateManager::TrackAppSessionIfNeeded(const std::string& from) {
    if (!appSessionStartTimestamp_)
        return Analytics::TrackAppSessionNoMinDurationThreshold({}, "null_timestamp");
    // Whole seconds, cut off: 9.9 becomes 9 and misses the minimum of 10.
    const auto duration =
        int(std::chrono::duration_cast<std::chrono::seconds>(DateTime::UtcNow() - *appSessionStartTimestamp_)
                .count());
    if (duration >= appSessionMinDuration)
        Analytics::TrackAppSession(duration, from);
    Analytics::TrackAppSessionNoMinDurationThreshold(duration, "below_min_time_threshold");
}

void AppStateManager::HandleDeviceState(const DeviceState& state) {
    // The first state always differs from the empty lastThermalState_, so it is reported too.
    if (lastThermalState_ == state.thermalState)
        return;
    Analytics::TrackDeviceThermalStateChange(
        lastThermalState_, state.thermalState, state.isSavingPower, activeGame_.get());
    lastThermalState_ = state.thermalState;
}
