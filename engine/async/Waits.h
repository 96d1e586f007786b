#pragma once

#include "engine/async/Task.h"
#include "engine/core/Time.h"

#include <functional>

// Waits of the running World. They go on while an object is inactive, and stand still without frames.

Task<void> Delay(float seconds, Clock clock = Clock::Game); // at least until the next frame
Task<void> NextFrame();
Task<void> Frames(int count);
Task<void> NextPhysicsStep();
Task<void> EndOfFrame(); // when the frame is drawn

// The condition is tested once in every frame, as long as somebody holds the task.
Task<void> Until(std::function<bool()> condition);
