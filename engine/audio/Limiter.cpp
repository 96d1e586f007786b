#include "engine/audio/Limiter.h"

#include <algorithm>
#include <cmath>

void Limiter::Apply(std::span<float> samples) {
    static constexpr std::size_t quickly = 64;
    static constexpr float recoveryPerSample = 1.0f / 12'000;

    float peak = 1;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    const std::size_t count = samples.size() / 2;
    const float goal = std::min(1 / peak, level_ + recoveryPerSample * float(count));
    if (goal == 1 && level_ == 1)
        return;

    const std::size_t rampLength = goal < level_ ? std::min(quickly, count) : count;
    const float step = (goal - level_) / float(rampLength);
    for (std::size_t i = 0; i < count; ++i) {
        level_ = i < rampLength ? level_ + step : goal;
        for (float& sample : samples.subspan(i * 2, 2))
            sample = std::clamp(sample * level_, -1.0f, 1.0f);
    }
}
