/*
 * Measures the real time between calls of Track in milliseconds and writes the average of the
 * latest ones to the label on the same object.
 */
#include "games/jump/bunnyhop/summary/MovingAverageTimeDisplayer.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

#include <cmath>
#include <numeric>

namespace BunnyHop {

// Without this the first sample would not be measured from the start.
void MovingAverageTimeDisplayer::OnStart() { lastTime_ = Now().realSeconds(); }

void MovingAverageTimeDisplayer::Track() {
    if (std::ssize(samples_) > sampleSize)
        samples_.pop_front();
    const double now = Now().realSeconds();
    samples_.push_back(float((now - lastTime_) * 1000));
    lastTime_ = now;
    // Rounded and padded to four digits: 16.7 becomes #0017.
    object().Find<Label>()->SetText(fmt::format("#{:04}", std::lround(averageValue())));
}

float MovingAverageTimeDisplayer::averageValue() const {
    // No samples give 0 instead of a division by zero.
    return samples_.empty()
        ? 0
        : std::accumulate(samples_.begin(), samples_.end(), 0.0f) / float(samples_.size());
}

} // namespace BunnyHop
