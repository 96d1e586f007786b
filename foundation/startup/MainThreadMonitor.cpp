#include "foundation/startup/MainThreadMonitor.h"

#include "engine/async/Waits.h"
#include "engine/core/Time.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"

#include <fmt/format.h>

constexpr float mainThreadTimerInterval = 3;
constexpr float monitoringThreadTimerInterval = 4;
constexpr double alterTimeInterval = 5000; // milliseconds

void MainThreadMonitor::Resume() {
    if (state_ == State::Running)
        return;
    state_ = State::Running;
    running_ = Lifetime();
    Forget(StampMainThread(running_));
    Forget(CheckStamp(running_));
}

void MainThreadMonitor::Suspend() {
    if (state_ == State::Suspended)
        return;
    state_ = State::Suspended;
    running_.End();
    Logger::Log("[MainThreadMonitor]: mainThreadHandler finished.");
    Logger::Log("[MainThreadMonitor]: monitoringThreadHandler finished.");
}

Task<void> MainThreadMonitor::StampMainThread(CancellationToken) {
    while (true) {
        mainTimestamp_ = Now().realSeconds();
        co_await Delay(mainThreadTimerInterval);
    }
}

Task<void> MainThreadMonitor::CheckStamp(CancellationToken) {
    Logger::Log("[MainThreadMonitor]: monitoringThreadHandler started.");
    while (true) {
        const double staleTime = (Now().realSeconds() - mainTimestamp_) * 1000;
        if (staleTime > alterTimeInterval) {
            Logger::Log(fmt::format("[MainThreadMonitor]: main thread blocked for {}ms", staleTime));
            Analytics::MainThreadBlocked(staleTime);
        }
        co_await Delay(monitoringThreadTimerInterval);
    }
}
