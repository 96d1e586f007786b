#include "engine/camera/virtualplayer/Jumps.h"

#include <algorithm>
#include <cmath>

namespace virtualplayer {

static constexpr float gravity = 9.81f;
static constexpr float dipPerFlight = 0.53f;    // of their times
static constexpr float landingSoftness = 0.55f; // the knees are deepest after this share of a dip's time
static constexpr float longestHopFlight = 0.36f;
static constexpr float flightPerHop = 0.7f;

void Jumps::Jump(float height) {
    if (isJumping())
        return;
    flightSeconds_ = std::sqrt(8 * std::max(height, 0.01f) / gravity);
    dipSeconds_ = dipPerFlight * flightSeconds_;
    time_ = 0;
}

void Jumps::KeepHopping(float perMinute) { hopSeconds_ = perMinute > 0 ? 60 / perMinute : 0; }

float Jumps::TakeOffSpeed() const { return gravity * flightSeconds_ / 2; }

void Jumps::Step(float seconds) {
    const bool wasJumping = isJumping();
    time_ += seconds;
    const float stiffness = 1 / (landingSoftness * dipSeconds_);
    if (wasJumping && !isJumping()) {
        landing_.speed -= TakeOffSpeed();
        landing_.Step(0, time_ - dipSeconds_ - flightSeconds_, stiffness);
    } else {
        landing_.Step(0, seconds, stiffness);
    }
    HopIfDue(seconds);
}

void Jumps::HopIfDue(float seconds) {
    if (hopSeconds_ == 0 || time_ < hopSeconds_ || isJumping())
        return;
    const float late = time_ - hopSeconds_;
    time_ = late <= seconds ? late : 0; // keeps the beat whatever the frame rate
    flightSeconds_ = std::min(flightPerHop * hopSeconds_, longestHopFlight);
    dipSeconds_ = std::min(0.95f * (hopSeconds_ - flightSeconds_), dipPerFlight * flightSeconds_);
}

float Jumps::Height() const {
    const float dip = time_ / dipSeconds_, flight = time_ - dipSeconds_;
    if (flight < 0) // a cubic that begins at rest and ends with the speed of the take-off
        return landing_.value - TakeOffSpeed() * dipSeconds_ * dip * dip * (1 - dip);
    if (flight < flightSeconds_)
        return landing_.value + TakeOffSpeed() * flight - 0.5f * gravity * flight * flight;
    return landing_.value;
}

} // namespace virtualplayer
