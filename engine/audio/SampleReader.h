#pragma once

#include <cstddef>
#include <functional>

// Samples always are pairs here, left and right, and counts are counts of pairs.

// Sound is made in real time, where late samples are a gap, or for frames that wait for them.
enum class Blocking { No, Yes };

// Gives a voice its samples, from beginning to end, and then again.
class SampleReader {
public:
    struct Part {
        std::size_t count = 0; // fewer than asked for if the others aren't there yet
        bool endsLoop = false; // the next sample is the first one again
    };

    virtual ~SampleReader() = default;
    virtual Part Read(float* samples, std::size_t count, Blocking blocking) = 0;
};

// Fetches the next samples of something; fewer if there are no more for now.
using FetchSamples = std::function<std::size_t(float* samples, std::size_t count)>;
