/*
 * Stores an item's progress and raises ProgressChanged just when one of the two values differs
 * from before.
 */
#include "games/rhythm/carousel/GalleryItemView.h"

namespace Rhythm {

void GalleryItemView::UpdateProgress(float value, float linearValue) {
    if (value == progress && linearValue == progressLinear)
        return;
    progress = value;
    progressLinear = linearValue;
    ProgressChanged.Raise(value, linearValue);
}

} // namespace Rhythm
