#pragma once

#include "engine/async/WaitList.h"

#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

enum class TaskStatus { Running, Succeeded, Failed, Cancelled };

// What a task leaves behind. It outlives the coroutine, so that whoever asks late gets the outcome too.
class TaskState {
public:
    TaskState() = default;
    ~TaskState(); // logs a failure that nobody has seen
    TaskState(const TaskState&) = delete;
    TaskState& operator=(const TaskState&) = delete;

    void KeepError(const std::exception_ptr& error);
    void ThrowUnlessSucceeded();

    // Publishes the outcome and continues whoever waits for it, in the order in which they came.
    static void Finish(std::shared_ptr<TaskState> state);

    TaskStatus status = TaskStatus::Running;
    TaskStatus outcome = TaskStatus::Succeeded; // becomes the status when the coroutine is gone
    Coroutine* coroutine = nullptr;             // as long as it exists
    WaitList waiting;

private:
    std::exception_ptr error_;
    bool errorWasSeen_ = false;
};

template <class T> class TaskResult : public TaskState {
public:
    std::optional<T> value;
};

template <> class TaskResult<void> : public TaskState {};

// Moves the result out if nobody else can ask for it.
template <class T> T TakeResult(const std::shared_ptr<TaskState>& state) {
    state->ThrowUnlessSucceeded();
    if constexpr (!std::is_void_v<T>) {
        std::optional<T>& value = static_cast<TaskResult<T>&>(*state).value;
        if constexpr (std::is_copy_constructible_v<T>)
            if (state.use_count() > 1)
                return *value;
        return std::move(*value);
    }
}
