#pragma once

#include "engine/async/Waits.h"

#include <cstddef>
#include <vector>

// A task runs as soon as it is made. To wait for two of different types, make both, then await both.

// Awaits one after the other: a failure is seen once those before it have ended. Results keep their order.
Task<void> All(std::vector<Task<void>> tasks);

template <class T> Task<std::vector<T>> All(std::vector<Task<T>> tasks) {
    std::vector<T> results;
    for (Task<T>& task : tasks)
        results.push_back(co_await std::move(task));
    co_return results;
}

// The index of the task that ends first, however it ends. The others go on.
Task<std::size_t> First(std::vector<AnyTask> tasks);

template <class... Tasks> Task<std::size_t> First(AnyTask first, AnyTask second, Tasks... others) {
    return First(std::vector<AnyTask> {std::move(first), std::move(second), std::move(others)...});
}

class TimeLimitExceeded : public std::exception {
public:
    const char* what() const noexcept override { return "The time limit was exceeded"; }
};

// Throws TimeLimitExceeded after that much game time, unless the token ends before. The task itself goes on.
template <class T> Task<T> WithTimeLimit(float seconds, Task<T> task, CancellationToken = {}) {
    const std::size_t first = co_await First(task, Delay(seconds));
    if (first == 1)
        throw TimeLimitExceeded();
    co_return co_await std::move(task);
}
