#pragma once

#include "engine/async/TaskState.h"

#include <type_traits>
#include <utility>

// A Task is work that takes a while, written as a coroutine. It runs at once up to its first wait,
// keeps its outcome, and can be awaited by many, also late. Dropping it does not stop it: a member
// coroutine of a component ends with the component, every coroutine with its CancellationToken, if it
// takes one.

template <class T> class TaskPromise;

// A task whose result does not matter.
class AnyTask {
public:
    TaskStatus status() const { return state_->status; }
    bool IsRunning() const { return status() == TaskStatus::Running; }

protected:
    template <class> friend class TaskPromiseBase;

    explicit AnyTask(std::shared_ptr<TaskState> state) : state_(std::move(state)) {}

    std::shared_ptr<TaskState> state_;
};

template <class T> class [[nodiscard]] Task : public AnyTask {
public:
    using promise_type = TaskPromise<T>;

    explicit Task(std::shared_ptr<TaskResult<T>> result) : AnyTask(std::move(result)) {}

    // For plain code, once the task has ended. Throws what the task threw.
    decltype(auto) result() const {
        state_->ThrowUnlessSucceeded();
        if constexpr (!std::is_void_v<T>)
            return std::as_const(*static_cast<TaskResult<T>&>(*state_).value);
    }
};

// For a task that nobody awaits. If it fails, that is logged.
inline void Forget(const AnyTask&) {}

// `co_await Outcome(task)` waits for the end of a task and tells how it ended, without throwing.
class Outcome {
public:
    explicit Outcome(AnyTask ofTask) : task(std::move(ofTask)) {}

    AnyTask task;
};

// `co_await OnWorker()` continues on a worker thread. The next wait, whatever it is, leads back to the
// main thread; `co_await OnMainThread()` does nothing else.
struct OnWorker {};
struct OnMainThread {};

#include "engine/async/TaskPromise.h"
