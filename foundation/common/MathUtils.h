#pragma once

#include <cmath>

namespace MathUtils {

// Halves go away from zero.
inline int RoundToMultiple(float value, int multiple) {
    return int(std::round(double(value / float(multiple)))) * multiple;
}

} // namespace MathUtils
