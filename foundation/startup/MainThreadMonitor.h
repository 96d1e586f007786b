#pragma once

#include "engine/async/Task.h"

// Notices when the main thread was blocked: it stamps the time every 3 s, and first looks how old the last
// stamp is. That takes a frame, so a block is reported when it is over.
class MainThreadMonitor {
public:
    enum class State { Suspended, Running };
    State state() const { return state_; }

    void Resume();
    void Suspend();

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> Watch(CancellationToken);

    State state_ = State::Suspended;
    Lifetime running_;
    Lifetime lifetime_;
};
