#include "engine/video/SoundTimeline.h"

#include <algorithm>
#include <cmath>

std::int64_t SoundTimeline::PositionOf(std::int64_t nanoseconds) const {
    return std::llround(double(nanoseconds) * 1e-9 * rate_);
}

void SoundTimeline::Add(std::span<const float> samples, std::int64_t nanoseconds) {
    const double longestJitter = position_ == 0 ? 0 : 0.08 * rate_; // more is a gap, or comes twice
    const std::int64_t missing = PositionOf(nanoseconds) - position_;
    if (double(std::abs(missing)) > longestJitter) {
        AddSilenceUntil(nanoseconds);
        const auto doubled =
            std::min(std::size_t(std::max<std::int64_t>(-missing, 0)) * channels_, samples.size());
        samples = samples.subspan(doubled);
        lag_ = 0;
    } else {
        static constexpr double averaging = 0.02;
        lag_ += (double(missing) - lag_) * averaging;
    }
    AddStretched(samples);
}

void SoundTimeline::AddSilenceUntil(std::int64_t nanoseconds) {
    const std::int64_t missing = std::max<std::int64_t>(PositionOf(nanoseconds) - position_, 0);
    samples_.resize(samples_.size() + std::size_t(missing) * channels_);
    position_ += missing;
}

// One sample more or less for every two milliseconds of lag, but never more than one in 500.
void SoundTimeline::AddStretched(std::span<const float> samples) {
    const auto count = std::int64_t(samples.size()) / channels_;
    if (count < 2)
        return;
    const std::int64_t most = std::max<std::int64_t>(count / 500, 1);
    const std::int64_t change = std::clamp(std::int64_t(lag_ * 500 / rate_), -most, most);
    lag_ -= double(change);

    const std::int64_t newCount = count + change;
    position_ += newCount;
    if (change == 0) {
        samples_.insert(samples_.end(), samples.begin(), samples.end());
        return;
    }
    const double step = double(count - 1) / double(newCount - 1);
    const std::size_t end = samples_.size();
    samples_.resize(end + std::size_t(newCount * channels_));
    float* output = samples_.data() + end;
    for (std::int64_t i = 0; i < newCount; ++i) {
        const double place = double(i) * step;
        const std::int64_t before = std::min(std::int64_t(place), count - 2);
        const auto share = float(place - double(before));
        for (int channel = 0; channel < channels_; ++channel) {
            const float* sample = &samples[std::size_t(before * channels_ + channel)];
            *output++ = sample[0] + (sample[channels_] - sample[0]) * share;
        }
    }
}
