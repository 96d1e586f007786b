/*
 * Derives the scale from screen pixels to canvas units, and from it the canvas size.
 */
#include "games/rhythm/ui/ScreenSizeManager.h"

#include "engine/render/Screen.h"

#include <cmath>

namespace Rhythm {

namespace ScreenSizeManager {

float GetScaleFactor() {
    const glm::vec2 ratios = glm::vec2(Screen::Current().size()) / glm::vec2(referenceWidth, referenceHeight);
    // Mixing logarithms weighs enlarging and shrinking alike: ratios 2 and 0.5 give 0.45 - 0.55 =
    // -0.1, a scale of about 0.93.
    return std::exp2(glm::mix(std::log2(ratios.x), std::log2(ratios.y), screenMatchWidthHeightRatio));
}

float GetFixedCanvasWidth() { return float(Screen::Current().size().x) / GetScaleFactor(); }

float GetFixedCanvasHeight() { return float(Screen::Current().size().y) / GetScaleFactor(); }

} // namespace ScreenSizeManager

} // namespace Rhythm
