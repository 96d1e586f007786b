#include "engine/core/Time.h"

#include "engine/core/SteadySeconds.h"

#include <chrono>
#include <ctime>

// Where the wall clock of a test begins: noon (UTC) on a Monday in winter.
static constexpr std::int64_t testStartMilliseconds = 1'704'715'200'000;

Time::Time(ClockSource source) : source_(source), startSeconds_(SteadySeconds()) {}

double Time::realSeconds() const {
    return source_ == ClockSource::Frames ? framesSeconds_ : SteadySeconds() - startSeconds_;
}

std::int64_t Time::unixMilliseconds() const {
    if (source_ == ClockSource::Frames)
        return testStartMilliseconds + std::int64_t(framesSeconds_ * 1000);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

int Time::LocalOffsetMinutes(std::int64_t unixMilliseconds) {
    const std::time_t seconds = unixMilliseconds / 1000;
    std::tm local {};
    localtime_r(&seconds, &local);
    return int(local.tm_gmtoff / 60);
}

void Time::BeginFrame(float seconds) {
    unscaledFrameSeconds_ = seconds;
    frameSeconds_ = seconds * scale_;
    framesSeconds_ += seconds;
    gameSeconds_ += frameSeconds_;
    ++frameNumber_;
}

bool Time::BeginPhysicsStep() {
    const std::uint64_t dueSteps = physicsSteps_ + (isPhysicsHurried_ ? 0 : 1);
    if (double(dueSteps) * physicsStepSeconds > gameSeconds_)
        return false;
    isPhysicsHurried_ = false;
    ++physicsSteps_;
    return true;
}
