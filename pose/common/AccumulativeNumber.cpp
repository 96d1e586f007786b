/*
 * Keeps a window of numbers: Add drops the oldest ones beyond the limit, and Average sums afresh
 * what is left.
 */
#include "pose/common/AccumulativeNumber.h"

#include <numeric>

void AccumulativeNumber::Add(double number) {
    numbers_.push_back(number);
    while (maxNumberCount_ > 0 && int(numbers_.size()) > maxNumberCount_)
        numbers_.pop_front();
}

double AccumulativeNumber::Average() const {
    if (numbers_.empty())
        return 0;
    return std::accumulate(numbers_.begin(), numbers_.end(), 0.0) / double(numbers_.size());
}
