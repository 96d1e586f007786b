#pragma once

#include "engine/async/Task.h"

// Notices when the main thread was blocked: one loop stamps the time every 3 s, the other looks every 4 s how
// old the stamp is. Both wait for frames, so a block is reported when it is over, and only if the second
// loop comes first then.
class MainThreadMonitor {
public:
    enum class State { Suspended, Running };
    State state() const { return state_; }

    void Resume();
    void Suspend();

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> StampMainThread(CancellationToken);
    Task<void> CheckStamp(CancellationToken);

    State state_ = State::Suspended;
    double mainTimestamp_ = 0; // of a clock that never jumps
    Lifetime running_;
    Lifetime lifetime_;
};
