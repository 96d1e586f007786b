#pragma once

#include "engine/async/Task.h"

// The other end of a task that is no coroutine: turns a callback into something to await. The first
// outcome counts, later ones are ignored. When every copy is gone without an outcome, the task is
// cancelled, and with it what waits for it. Outcomes are for the main thread.
template <class T> class Completion {
public:
    Task<T> task() const { return Task<T>(open_->result); }

    template <class... Value> void Succeed(Value&&... value) const {
        if (open_->result->status != TaskStatus::Running)
            return;
        if constexpr (!std::is_void_v<T>)
            open_->result->value.emplace(std::forward<Value>(value)...);
        TaskState::Finish(open_->result);
    }

    void Fail(const std::exception_ptr& error) const {
        if (open_->result->status != TaskStatus::Running)
            return;
        open_->result->KeepError(error);
        TaskState::Finish(open_->result);
    }

private:
    struct Open {
        std::shared_ptr<TaskResult<T>> result = std::make_shared<TaskResult<T>>();

        ~Open() {
            if (result->status != TaskStatus::Running)
                return;
            result->outcome = TaskStatus::Cancelled;
            RunOnMainThread([result = result] { TaskState::Finish(result); }); // a callback may die anywhere
        }
    };

    std::shared_ptr<Open> open_ = std::make_shared<Open>();
};
