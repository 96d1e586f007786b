#pragma once

#include <array>
#include <cstddef>
#include <span>
#include <vector>

// How strong each part of a sound is, from the lowest to the highest: half as many as samples, whose
// number is a power of two. A full tone has the strength 1.
std::vector<float> SpectrumOf(std::span<const float> samples);

// Remembers the last samples on the left.
class RecentSound {
public:
    void Add(std::span<const float> samples); // pairs, left and right
    void Clear() { samples_ = {}; }
    std::vector<float> Last(std::size_t count) const;

private:
    std::array<float, 8192> samples_ {};
    std::size_t next_ = 0;
};
