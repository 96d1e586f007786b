/*
 * Takes over the listeners that the detectors have at the start, and replays a report to them
 * after that detector's delay unless a newer report cancels it.
 */
#include "games/jump/detection/CollisionBasedJumpDetectorDebouncer.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"

#include <fmt/format.h>

namespace BunnyHop {

void CollisionBasedJumpDetectorDebouncer::OnStart() {
    for (std::size_t i = 0; i < detectors.size(); ++i) {
        // The listeners move out with the old event. Whoever subscribes later hears the detector
        // without a delay.
        originalEvents_.push_back(std::exchange(detectors[i]->onJumpDetected, {}));
        detectors[i]->onJumpDetected.Subscribe(*this, [this, i] { Debounce(i); });
    }
}

void CollisionBasedJumpDetectorDebouncer::Debounce(std::size_t index) {
    if (index == 0)
        firstDetectorTime_ = Now().realSeconds();
    else
        Log(LogLevel::Line, fmt::format("Collision gap: {:.2f}", Now().realSeconds() - firstDetectorTime_));

    CancelCalls();
    CallAfter(
        float(debouncingMilliseconds.at(index)) / 1000, [this, index] { originalEvents_[index].Raise(); });
}

} // namespace BunnyHop
