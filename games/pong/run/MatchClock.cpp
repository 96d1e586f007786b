#include "games/pong/run/MatchClock.h"

#include <cmath>

namespace VidirIror {

static constexpr double slowestAnswer = 1; // seconds; a line that is clogged would drive the clock far ahead
static constexpr double latestTick = 1e9;
static constexpr std::size_t samplesKept = 8;
static constexpr double largestDrift = 0.05;
static constexpr double farOffTicks = 15;

void MatchClock::Add(const ClockSample& sample) {
    const double duration = sample.answeredSeconds - sample.askedSeconds;
    const bool isPlausible = sample.matchTicks >= 0 && sample.matchTicks < latestTick && duration >= 0;
    if (!isPlausible || duration >= slowestAnswer)
        return;
    // What left at askedSeconds was there at matchTicks, however the way there and back differ.
    offsets_.push_back(sample.matchTicks - sample.askedSeconds * ticksPerSecond);
    if (offsets_.size() > samplesKept)
        offsets_.pop_front();
}

double MatchClock::TimeAt(double seconds) {
    if (offsets_.empty())
        return 0;
    const double wanted = std::ranges::min(offsets_); // the others were held up on their way
    if (!lastSeconds_ || std::abs(wanted - offset_) > farOffTicks) {
        offset_ = wanted;
    } else {
        const double step = (seconds - *lastSeconds_) * ticksPerSecond * largestDrift;
        offset_ = std::clamp(wanted, offset_ - step, offset_ + step);
    }
    lastSeconds_ = seconds;
    return std::max(0.0, seconds * ticksPerSecond + offset_);
}

} // namespace VidirIror
