#pragma once

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Elements.h"

// A white ring that turns. It is not there before it does, which is when its animation is played and half a
// second has passed: short waits need none.
TweenAnimation& AddLoadingIndicator(ElementParent parent);
