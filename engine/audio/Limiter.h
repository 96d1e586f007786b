#pragma once

#include <span>

// Keeps the sum of many sounds between -1 and 1 by turning all of it down for a moment, which nobody
// hears, instead of cutting off waves, which everybody does.
class Limiter {
public:
    void Apply(std::span<float> samples); // pairs, left and right

private:
    float level_ = 1;
};
