#pragma once

#include "engine/async/Task.h"
#include "engine/core/Log.h"

// For those who can do without: the task's result, or an empty one if it fails, which is logged.
template <class T> Task<T> ResultOrEmpty(Task<T> task) {
    co_await Outcome(task);
    T result {};
    RunGuarded([&] { result = task.result(); });
    co_return result;
}
