#pragma once

#include <cmath>

// The nearest whole number; halves go to the even one (banker's rounding): 2.5 gives 2, 3.5 gives 4.
inline int RoundHalfToEven(double value) { return int(std::nearbyint(value)); }
