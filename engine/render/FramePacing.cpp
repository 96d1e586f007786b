#include "engine/render/FramePacing.h"

#include <algorithm>
#include <cmath>

int RefreshesPerPicture(float refreshRate, float targetRate) {
    return std::max(int(std::lround(refreshRate / targetRate)), 1);
}

double FramePacer::NextFrame(double now, double secondsPerPicture) {
    // A frame that ends later than it is due was probably held up by the display. Then the next ones come a
    // little faster than pictures are shown, which keeps the display's queue full. As long as nothing holds
    // them up, they slowly go back to the pace of the pictures.
    constexpr double ahead = 0.9, stepAhead = 0.05, stepBack = 0.001;
    pace_ = now >= due_ ? std::max(pace_ - stepAhead, ahead) : std::min(pace_ + stepBack, 1.0);
    const double next = std::max(now, due_);
    due_ = next + pace_ * secondsPerPicture;
    return next;
}
