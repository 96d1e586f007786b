#include "engine/async/TaskQueue.h"

#include "engine/core/Log.h"

#include <deque>

struct TaskQueue::State {
    std::deque<Job> jobs;
    bool isRunning = false;
};

TaskQueue::TaskQueue(CancellationToken owner, WhileBusy whileBusy)
    : owner_(std::move(owner)), whileBusy_(whileBusy), state_(std::make_shared<State>()) {}

void TaskQueue::Add(Job job) const {
    if (state_->isRunning && whileBusy_ == WhileBusy::Drop)
        return;
    state_->jobs.push_back(std::move(job));
    if (!state_->isRunning)
        Forget(Run(state_, owner_));
}

Task<void> TaskQueue::Run(std::shared_ptr<State> state, CancellationToken) {
    state->isRunning = true;
    while (!state->jobs.empty()) {
        const Job job = std::move(state->jobs.front());
        state->jobs.pop_front();
        try {
            co_await Outcome(job());
        } catch (...) {
            LogError(std::current_exception()); // there was no task yet
        }
    }
    state->isRunning = false;
}
