/*
 * Averages the newest samples, at most windowSize_ of them; value is 0 until the first Add.
 */
#pragma once

#include <cstddef>
#include <deque>

// The mean of the last samples.
class MovingAverage {
public:
    explicit MovingAverage(int windowSize) : windowSize_(std::size_t(windowSize)) {}

    double value = 0;

    void Add(double newSample);

private:
    std::size_t windowSize_;
    std::deque<double> samples_;
    double sum_ = 0;
};
