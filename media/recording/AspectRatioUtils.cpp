/*
 * Computes picture sizes, either 16:9 for a given height or the screen's shape scaled into that
 * frame.
 */
#include "media/recording/AspectRatioUtils.h"

#include "engine/render/Screen.h"
#include "foundation/common/MathUtils.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace AspectRatioUtils {

glm::ivec2 ComputeWidthAndHeight(int units, AspectRatio aspectRatio, int multiple) {
    switch (aspectRatio) {
    case AspectRatio::SixteenToNine:
        // 720 units give 1280 x 720; just the width is rounded, the height is taken as it is.
        return {MathUtils::RoundToMultiple(float(units) * 16 / 9, multiple), units};
    case AspectRatio::FitScreenInSixteenToNine:
        return FitInParent(Screen::Current().size(), {units * 16 / 9, units}, multiple);
    }
    throw std::invalid_argument(fmt::format("There is no aspect ratio {}", int(aspectRatio)));
}

glm::ivec2 FitInParent(glm::ivec2 size, glm::ivec2 parentSize, int multiple) {
    // The smaller scale decides: 2400 x 1080 into 1280 x 720 gives 0.533 and 0.667, so the result
    // is 1280 x 576 for a multiple of 2.
    const glm::vec2 scales = glm::vec2(parentSize) / glm::vec2(size);
    const glm::vec2 fitting = glm::vec2(size) * std::min(scales.x, scales.y);
    return {MathUtils::RoundToMultiple(fitting.x, multiple), MathUtils::RoundToMultiple(fitting.y, multiple)};
}

} // namespace AspectRatioUtils
