#pragma once

#include "engine/async/Task.h"

#include <functional>
#include <vector>

// Waits that are looked at once in every round (a frame, a physics step), in the order in which they
// were started. A wait whose task nobody holds any more is dropped, and its condition with it.
class FrameWaits {
public:
    Task<void> Add(std::function<bool()> isOver);
    void Check();

private:
    struct FrameWait {
        std::function<bool()> isOver;
        std::shared_ptr<TaskResult<void>> result; // none when the wait is over
    };

    std::vector<FrameWait> waits_;
};
