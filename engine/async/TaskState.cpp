#include "engine/async/TaskState.h"

#include "engine/async/Coroutine.h"
#include "engine/core/Log.h"
#include "engine/core/Threads.h"

#include <cassert>
#include <stdexcept>

TaskState::~TaskState() {
    if (status == TaskStatus::Failed && !errorWasSeen_)
        LogError(error_);
}

void TaskState::KeepError(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
        outcome = TaskStatus::Cancelled;
    } catch (...) {
        outcome = TaskStatus::Failed;
        error_ = error;
    }
}

void TaskState::ThrowUnlessSucceeded() {
    if (status == TaskStatus::Running)
        throw std::logic_error("The task is still running");
    if (status == TaskStatus::Cancelled)
        throw Cancelled();
    if (status == TaskStatus::Failed) {
        errorWasSeen_ = true;
        std::rethrow_exception(error_);
    }
}

void TaskState::Finish(std::shared_ptr<TaskState> state) {
    assert(IsMainThread());
    state->status = state->outcome;
    WaitList waiting;
    waiting.TakeAll(state->waiting);
    state.reset(); // a waiter that holds the task alone may take its result away
    while (WaitingPlace* first = waiting.First()) {
        first->Leave();
        first->coroutine().Continue();
    }
}
