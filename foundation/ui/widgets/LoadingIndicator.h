#pragma once

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Elements.h"

struct LoadingIndicatorOptions {
    float size = 160;
    Color color = white;
    float delay = 0.5f; // until it can be seen: short waits need none
    Place place = Center();
};

// A ring that turns, to be switched on and off with its object. Or with the animation that is returned: it
// lets the ring appear, and hides it when it is rewound. It plays by itself unless its template says that it
// shall wait for a command.
TweenAnimation& AddLoadingIndicator(ElementParent parent, const LoadingIndicatorOptions& options = {});
