#pragma once

#include <deque>

// The mean of the last few numbers.
class AccumulativeNumber {
public:
    explicit AccumulativeNumber(int maxNumberCount = 0) : maxNumberCount_(maxNumberCount) {} // 0: all count

    void Add(double number);
    double Average() const; // 0 without any

private:
    std::deque<double> numbers_;
    int maxNumberCount_;
};
