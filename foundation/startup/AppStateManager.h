#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Stopwatch.h"
#include "engine/device/DeviceState.h"
#include "foundation/common/Singleton.h"
#include "foundation/startup/MainThreadMonitor.h"

#include <memory>
#include <optional>

class ActivityBase;

// Follows the application to the background and back, from its start to its end. It measures how long people
// use it, keeps the watchdog awake, and tells the crash detector and the reports.
class AppStateManager : public Singleton<AppStateManager> {
public:
    // The game that is reported when the device gets hot.
    void SetActiveGame(const std::shared_ptr<const ActivityBase>& game) { activeGame_ = game; }
    void UnsetActiveGame(const std::shared_ptr<const ActivityBase>& /*any*/ = {}) { activeGame_ = nullptr; }

    const Stopwatch& appSessionTimer() const { return appSessionTimer_; } // since the last return
    const Stopwatch& appStartTimer() const { return appStartTimer_; }     // all time in the foreground

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    void GoToBackground();
    void ReturnToForeground();
    void SetActive(bool isActive);
    void TrackAppSessionIfNeeded(const std::string& from);
    void HandleDeviceState(const DeviceState& state);

    MainThreadMonitor mainThreadMonitor_;
    std::optional<DateTime> appSessionStartTimestamp_; // none in the background
    Stopwatch appSessionTimer_;
    Stopwatch appStartTimer_;
    std::shared_ptr<const ActivityBase> activeGame_;
    std::optional<ThermalState> lastThermalState_;
};
