#include "engine/async/Waits.h"

#include "engine/core/World.h"

// A whole number of frames counts in full, though the sum of their seconds may be a hair short of it.
Task<void> Delay(float seconds, Clock clock) {
    constexpr double rounding = 1e-5;
    const double due = Now().seconds(clock) + seconds - rounding;
    const auto isOver = [startFrame = Now().frameNumber(), due, clock] {
        return Now().frameNumber() > startFrame && Now().seconds(clock) >= due;
    };
    return World::Current().frameWaits.Add(isOver);
}

Task<void> NextFrame() { return Delay(0); }

Task<void> Frames(int count) {
    return Until([last = Now().frameNumber() + std::uint64_t(count)] { return Now().frameNumber() >= last; });
}

Task<void> NextPhysicsStep() {
    return World::Current().physicsStepWaits.Add([] { return true; });
}

Task<void> EndOfFrame() {
    return World::Current().endOfFrameWaits.Add([] { return true; });
}

Task<void> Until(std::function<bool()> condition) {
    return World::Current().frameWaits.Add(std::move(condition));
}
