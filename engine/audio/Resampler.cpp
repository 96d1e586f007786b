#include "engine/audio/Resampler.h"

#include <algorithm>

std::size_t Resampler::Read(float* samples, std::size_t count, double speed, const FetchSamples& fetch) {
    for (std::size_t i = 0; i < count; ++i) {
        while (filled_ < window_.size() || fraction_ >= 1)
            if (!Advance(fetch))
                return i;
        const Sample sample = fraction_ == 0 ? window_[1] : Interpolate();
        samples[i * 2] = sample[0];
        samples[i * 2 + 1] = sample[1];
        fraction_ += speed;
    }
    return count;
}

bool Resampler::Advance(const FetchSamples& fetch) {
    if (bufferPosition_ == buffered_) {
        buffered_ = fetch(buffer_.front().data(), buffer_.size());
        bufferPosition_ = 0;
        if (buffered_ == 0)
            return false;
    }
    const Sample next = buffer_[bufferPosition_++];
    if (filled_ < window_.size()) {
        window_[filled_++] = next;
        return true;
    }
    std::copy(window_.begin() + 1, window_.end(), window_.begin());
    window_.back() = next;
    fraction_ -= 1;
    return true;
}

// A smooth curve through the samples (Catmull-Rom).
Resampler::Sample Resampler::Interpolate() const {
    const auto t = float(fraction_);
    Sample result;
    for (int channel = 0; channel < 2; ++channel) {
        const float before = window_[0][channel];
        const float from = window_[1][channel];
        const float to = window_[2][channel];
        const float after = window_[3][channel];
        const float slope = (to - before) / 2;
        const float bend = before - 2.5f * from + 2 * to - after / 2;
        const float twist = (after - before) / 2 + 1.5f * (from - to);
        result[channel] = ((twist * t + bend) * t + slope) * t + from;
    }
    return result;
}
