#include "engine/render/FramePacing.h"

#include <algorithm>
#include <cmath>

int RefreshesPerPicture(float refreshRate, float targetRate) {
    return std::max(int(std::lround(refreshRate / targetRate)), 1);
}

double FramePacer::NextFrame(double now, double secondsPerPicture) {
    // A little ahead, it fills the display's queue, until that makes the program wait. Whatever takes so long
    // counts as that at first; the queue needs some frames.
    constexpr double ahead = 0.9, stepAhead = 0.05, stepBack = 0.001;
    pace_ = now >= due_ ? std::max(pace_ - stepAhead, ahead) : std::min(pace_ + stepBack, 1.0);
    const double next = std::max(now, due_);
    due_ = next + pace_ * secondsPerPicture;
    return next;
}
