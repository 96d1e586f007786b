/*
 * Works out how much of a graphic is filled and which fading tint it has.
 */
#include "engine/ui/Graphic.h"

#include "engine/core/World.h"
#include "engine/ui/UIRectangle.h"

#include <algorithm>

UIRectangle& Graphic::rectangle() const { return UIRectangle::On(object()); }

Rect Graphic::FilledPart(Rect area) const {
    const int axis = fillFrom == FillFrom::Left ? 0 : 1;
    area.max[axis] = area.min[axis] + area.size()[axis] * fillAmount;
    return area;
}

Color Graphic::currentTint() const {
    // Also keeps the division below from a zero duration.
    if (fadeSeconds_ <= 0)
        return fadeTo_;
    const double way = (Now().realSeconds() - fadeStart_) / fadeSeconds_;
    return Mix(fadeFrom_, fadeTo_, float(std::clamp(way, 0.0, 1.0)));
}

void Graphic::CrossFadeColor(const Color& tint, float seconds) {
    // Must come first: a fade broken off halfway goes on from the tint it has reached.
    fadeFrom_ = currentTint();
    fadeTo_ = tint;
    fadeStart_ = Now().realSeconds();
    fadeSeconds_ = seconds;
}
