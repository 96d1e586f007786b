/*
 * Keeps a running sum, so that a new sample needs no walk through the others.
 */
#include "gameframework/kit/MovingAverage.h"

void MovingAverage::Add(double newSample) {
    samples_.push_back(newSample);
    sum_ += newSample;
    if (samples_.size() > windowSize_) {
        sum_ -= samples_.front();
        samples_.pop_front();
    }
    value = sum_ / double(samples_.size());
}
