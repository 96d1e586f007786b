#pragma once

#include "engine/async/Task.h"

#include <functional>

// What becomes of a job that arrives while an earlier one is still running.
enum class WhileBusy { Wait, Drop };

// Runs one task after the other, as long as its owner lives. A failure is logged, and the next follows.
class TaskQueue {
public:
    using Job = std::function<AnyTask()>;

    TaskQueue(CancellationToken owner, WhileBusy whileBusy);

    void Add(Job job) const;

private:
    struct State;

    static Task<void> Run(std::shared_ptr<State> state, CancellationToken owner);

    CancellationToken owner_;
    WhileBusy whileBusy_;
    std::shared_ptr<State> state_;
};

// Makes a plain handler of one that returns a task: each value is handled to the end before the next.
template <class Handler> auto OneAtATime(CancellationToken owner, WhileBusy whileBusy, Handler handler) {
    return [queue = TaskQueue(std::move(owner), whileBusy), handler = std::move(handler)](
               const auto&... values) { queue.Add([handler, values...] { return handler(values...); }); };
}
