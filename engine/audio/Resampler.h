#pragma once

#include "engine/audio/SampleReader.h"

#include <array>
#include <vector>

// Plays samples faster or slower, and so higher or lower.
class Resampler {
public:
    // Fewer than asked for if the source has no more for now. At a speed of 1 they pass unchanged.
    std::size_t Read(float* samples, std::size_t count, double speed, const FetchSamples& fetch);

    // Fetched, but not yet played.
    double heldSamples() const { return double(filled_ - 1 + buffered_ - bufferPosition_) - fraction_; }

private:
    using Sample = std::array<float, 2>;

    bool Advance(const FetchSamples& fetch);
    Sample Interpolate() const;

    std::array<Sample, 4> window_ {}; // the curve runs from the second to the third
    std::size_t filled_ = 1;          // silence comes before the first one
    double fraction_ = 0;

    std::array<Sample, 64> buffer_;
    std::size_t buffered_ = 0;
    std::size_t bufferPosition_ = 0;
};
