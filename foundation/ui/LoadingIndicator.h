#pragma once

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Elements.h"

struct LoadingIndicatorOptions {
    float size = 160;
    Color color = white;
    float delay = 0.5f; // until it can be seen: short waits need none
    Place place = Center();
};

// A ring that turns, for as long as its object is active. The animation that is returned lets it appear: it
// plays by itself, can be restarted for another wait, and hides the ring when it is rewound.
TweenAnimation& AddLoadingIndicator(ElementParent parent, const LoadingIndicatorOptions& options = {});
