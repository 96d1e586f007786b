#pragma once

#include <glm/glm.hpp>

// Sizes of pictures in pixels, rounded to a multiple of something, for encoders want even numbers.
namespace AspectRatioUtils {

enum class AspectRatio {
    SixteenToNine,
    FitScreenInSixteenToNine, // the screen's own shape, no larger than the other one
};

// Of a picture with so many rows.
glm::ivec2 ComputeWidthAndHeight(int units, AspectRatio aspectRatio, int multiple);

// The largest size of the same shape that fits.
glm::ivec2 FitInParent(glm::ivec2 size, glm::ivec2 parentSize, int multiple);

} // namespace AspectRatioUtils
