#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"

#include <string>

namespace Rhythm {

// Sits on every item of a carousel, and tells the item's own parts how far it is from the middle.
class GalleryItemView : public Component {
public:
    std::string paginationTitle; // for a pagination that shows titles

    // Set by the carousel
    float index = 0;
    float progress = 1;       // 0 in the middle, 1 at the edge of the visible window
    float progressLinear = 1; // in items, at most 1

    Event<float, float> ProgressChanged; // progress, progressLinear

    void UpdateProgress(float value, float linearValue);
};

} // namespace Rhythm
