/*
 * Measures how long a 3 s wait on the main thread really takes, and reports one that took over 5
 * s. Resume starts the Watch loop under a new running_, Suspend ends that lifetime, and state_
 * makes a repeated call of either do nothing.
 */
#include "foundation/startup/MainThreadMonitor.h"

#include "engine/async/Waits.h"
#include "engine/core/Time.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"

#include <fmt/format.h>

constexpr double mainThreadTimerInterval = 3;
constexpr double alterTimeInterval = 5000; // milliseconds

void MainThreadMonitor::Resume() {
    if (state_ == State::Running)
        return;
    state_ = State::Running;
    // Suspend may have ended the former one, so the loop gets a fresh one.
    running_ = Lifetime();
    Forget(Watch(running_));
}

void MainThreadMonitor::Suspend() {
    if (state_ == State::Suspended)
        return;
    state_ = State::Suspended;
    running_.End();
    Logger::Log("[MainThreadMonitor]: mainThreadHandler finished.");
    Logger::Log("[MainThreadMonitor]: monitoringThreadHandler finished.");
}

Task<void> MainThreadMonitor::Watch(CancellationToken) {
    Logger::Log("[MainThreadMonitor]: monitoringThreadHandler started.");
    while (true) {
        const double mainTimestamp = Now().realSeconds(); // a pause stops the game's clock, not the thread
        co_await Until([=] { return Now().realSeconds() >= mainTimestamp + mainThreadTimerInterval; });
        // Includes the 3 s of the wait itself, so a block that makes it last 4 s gives 4000 and
        // passes unreported.
        const double staleTime = (Now().realSeconds() - mainTimestamp) * 1000;
        if (staleTime > alterTimeInterval) {
            Logger::Log(fmt::format("[MainThreadMonitor]: main thread blocked for {}ms", staleTime));
            Analytics::MainThreadBlocked(staleTime);
        }
    }
}
