#include "engine/audio/Spectrum.h"

#include <opencv2/core.hpp>

#include <algorithm>
#include <cmath>
#include <numbers>

std::vector<float> SpectrumOf(std::span<const float> samples) {
    const std::size_t count = samples.size();
    std::vector<float> windowed(count);
    float windowSum = 0;
    for (std::size_t i = 0; i < count; ++i) { // the window of Hamming
        const double angle = 2 * std::numbers::pi * double(i) / double(count - 1);
        const auto weight = float(0.54 - 0.46 * std::cos(angle));
        windowed[i] = samples[i] * weight;
        windowSum += weight;
    }
    std::vector<std::complex<float>> parts;
    cv::dft(windowed, parts, cv::DFT_COMPLEX_OUTPUT);
    std::vector<float> strengths(count / 2);
    for (std::size_t i = 0; i < strengths.size(); ++i)
        strengths[i] = std::abs(parts[i]) * 2 / windowSum;
    return strengths;
}

void RecentSound::Add(std::span<const float> samples) {
    for (std::size_t i = 0; i < samples.size(); i += 2) {
        samples_[next_] = samples[i];
        next_ = (next_ + 1) % samples_.size();
    }
}

std::vector<float> RecentSound::Last(std::size_t count) const {
    count = std::min(count, samples_.size());
    std::vector<float> last(count);
    for (std::size_t i = 0; i < count; ++i)
        last[i] = samples_[(next_ + samples_.size() - count + i) % samples_.size()];
    return last;
}
