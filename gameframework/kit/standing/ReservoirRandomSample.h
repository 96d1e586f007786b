/*
 * Keeps a random sample of bounded size from a stream whose length need not be known. Add fills
 * the free places first, and from then on lets new items replace held ones ever more rarely.
 */
#pragma once

#include "engine/core/Log.h"
#include "engine/core/Random.h"

#include <algorithm>
#include <span>
#include <stdexcept>
#include <vector>

namespace Helper {

// Reservoir sampling: of all items that were ever added, it holds a few, and each with the same chance.
template <class T> class ReservoirRandomSample {
public:
    explicit ReservoirRandomSample(std::size_t size) : size_(size) { samples_.reserve(size); }

    std::size_t Count() const { return samples_.size(); }
    static constexpr bool IsReadOnly() { return true; } // single items cannot be taken out

    void Add(const T& item) {
        // Counted before the draw, so that the new item is part of the total: with 4 places, the
        // tenth item gets in if the index drawn from 0 to 9 is below 4.
        ++total_;
        if (samples_.size() < size_)
            samples_.push_back(item);
        else if (const std::size_t index = Rng().Below(total_); index < size_)
            samples_[index] = item;
    }

    void Clear() {
        samples_.clear();
        // Has to go back along with the samples, or later items would be drawn against the old
        // total and get in too rarely.
        total_ = 0;
    }

    bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }

    void CopyTo(std::span<T> array, std::size_t arrayIndex) const {
        // Checked before the copy, so nothing is written when it throws; an exact fit passes.
        if (arrayIndex + Count() > array.size())
            throw std::out_of_range("The samples don't fit into the array");
        std::copy(begin(), end(), array.subspan(arrayIndex).begin());
    }

    bool Remove(const T&) const {
        Log(LogLevel::Error, "ReservoirRandomSample does not support removing specific elements");
        return false;
    }

    auto begin() const { return samples_.begin(); }
    auto end() const { return samples_.end(); }
    const std::vector<T>& GetSamples() const { return samples_; }

private:
    std::size_t size_;
    std::size_t total_ = 0;
    std::vector<T> samples_;
};

} // namespace Helper
