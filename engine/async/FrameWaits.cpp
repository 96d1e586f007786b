#include "engine/async/FrameWaits.h"

#include "engine/core/Threads.h"

#include <cassert>

Task<void> FrameWaits::Add(std::function<bool()> isOver) {
    assert(IsMainThread());
    auto result = std::make_shared<TaskResult<void>>();
    waits_.push_back({std::move(isOver), result});
    return Task<void>(std::move(result));
}

static bool IsOver(const std::function<bool()>& condition, TaskState& result) {
    try {
        return condition();
    } catch (...) {
        result.KeepError(std::current_exception());
        return true;
    }
}

void FrameWaits::Check() {
    // Conditions and whoever continues may start new waits. Those stand behind the present ones.
    const std::size_t count = waits_.size();
    for (std::size_t i = 0; i < count; ++i) {
        FrameWait wait = std::move(waits_[i]);
        const bool isDropped = wait.result.use_count() == 1;
        if (isDropped)
            continue;
        if (IsOver(wait.isOver, *wait.result))
            TaskState::Finish(std::move(wait.result));
        else
            waits_[i] = std::move(wait);
    }
    std::erase_if(waits_, [](const FrameWait& wait) { return !wait.result; });
}
