#pragma once

#include "engine/async/Lifetime.h"

#include <coroutine>

class TaskState;

// What every task's coroutine has in common, whatever its result.
//
// A coroutine is tied to lifetimes: that of the World, that of its object, that of its token. While it
// waits it stands in their lists. When one of them ends, the coroutine is destroyed where it stands,
// which runs the destructors of its variables. If it is running just then, it gets as far as its next
// wait. All waiting happens on the main thread, so none of this needs a lock.
class Coroutine {
public:
    Coroutine(const Coroutine&) = delete;
    Coroutine& operator=(const Coroutine&) = delete;

    // A wait is over when the awaited task has ended and the main thread is reached. Without a task it
    // is just the way back to the main thread.
    bool IsWaitOver(const TaskState* awaited) const;
    void Suspend(std::coroutine_handle<> position, TaskState* awaited);

    void GoToWorker(std::coroutine_handle<> position);
    void Finish(std::coroutine_handle<> position);

    void Continue();
    void Cancel();
    void EndWithLifetime();

protected:
    Coroutine(std::shared_ptr<TaskState> state, CancellationToken object, CancellationToken token);
    ~Coroutine() = default;

    const std::shared_ptr<TaskState> state_;

private:
    struct Tie {
        CancellationToken lifetime;
        WaitingPlace place;
    };

    bool HasEnded() const;
    void WaitOnMainThread();
    void ReturnFromWorker();
    void LeaveLifetimes();
    void Destroy();

    std::coroutine_handle<> position_;
    bool isOnWorker_ = false;
    TaskState* awaited_ = nullptr; // during a wait
    WaitingPlace placeAtAwaited_ {*this};
    Tie ties_[3];
};
