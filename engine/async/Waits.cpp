#include "engine/async/Waits.h"

#include "engine/core/World.h"

Task<void> Delay(float seconds, Clock clock) {
    const auto isOver = [startFrame = Now().frameNumber(), due = Now().seconds(clock) + seconds, clock] {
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
