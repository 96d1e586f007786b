/*
 * Compares the two sizeDeltas on each frame and writes only when they lie further apart than the
 * tolerance.
 */
#include "foundation/ui/scaling/SynchronizeWidthHeight.h"

#include "engine/ui/UIRectangle.h"

void SynchronizeWidthHeight::OnFrame() {
    constexpr float tolerance = 1e-5f;
    UIRectangle& rectangle = UIRectangle::On(object());
    if (glm::distance(source->sizeDelta(), rectangle.sizeDelta()) > tolerance)
        rectangle.SetSizeDelta(source->sizeDelta());
}
