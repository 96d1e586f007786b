#include "Mastering.h"

#include "Synthesis.h"

#include <deque>

namespace {

// The weighting curve of ITU-R BS.1770 at 48 kHz: a shelf for the head and a high-pass.
class Weighting {
public:
    double Run(double input) {
        const double head = Step(shelf_, input, 1.53512485958697, -2.69169619940638, 1.19839281085285,
            -1.69065929318241, 0.73248077421585);
        return Step(floor_, head, 1, -2, 1, -1.99004745483398, 0.99007225036621);
    }

private:
    struct State {
        double first = 0, second = 0;
    };

    static double Step(State& state, double in, double b0, double b1, double b2, double a1, double a2) {
        const double out = b0 * in + state.first;
        state.first = b1 * in - a1 * out + state.second;
        state.second = b2 * in - a2 * out;
        return out;
    }

    State shelf_, floor_;
};

double ToLoudness(double power) { return -0.691 + 10 * std::log10(std::max(power, 1e-12)); }

double MeanAbove(const std::vector<double>& powers, double gate) {
    double sum = 0;
    int count = 0;
    for (const double power : powers)
        if (ToLoudness(power) > gate)
            sum += power, ++count;
    return count > 0 ? sum / count : 0;
}

} // namespace

void RemoveRumble(Stereo& sound) {
    for (Mono* side : {&sound.left, &sound.right}) {
        Filter floor(28, 0.7);
        for (float& sample : *side)
            sample = static_cast<float>(floor.High(sample));
    }
}

void TrimEnd(Stereo& sound) {
    const float silence = static_cast<float>(FromDecibels(-62));
    std::size_t end = sound.Size();
    while (end > 0 && std::abs(sound.left[end - 1]) < silence && std::abs(sound.right[end - 1]) < silence)
        --end;
    sound.Resize(end);
    const std::size_t fade = std::min(end / 4, SamplesIn(0.03));
    for (std::size_t i = 0; i < fade; ++i) {
        const float gain = static_cast<float>(i) / static_cast<float>(fade);
        sound.left[end - 1 - i] *= gain;
        sound.right[end - 1 - i] *= gain;
    }
}

void WrapTail(Stereo& sound, std::size_t loopSamples) {
    for (std::size_t i = loopSamples; i < sound.Size(); ++i) {
        sound.left[i % loopSamples] += sound.left[i];
        sound.right[i % loopSamples] += sound.right[i];
    }
    sound.Resize(loopSamples);
}

void Limit(Stereo& sound, double ceilingDecibels, Ending ending) {
    const double ceiling = FromDecibels(ceilingDecibels);
    const long size = static_cast<long>(sound.Size());
    const long reach = static_cast<long>(SamplesIn(0.005));
    const auto allowedAt = [&](long i) {
        if (ending == Ending::Loops)
            i = (i % size + size) % size;
        if (i < 0 || i >= size)
            return 1.0;
        const double peak = std::max(std::abs(sound.left[i]), std::abs(sound.right[i]));
        return peak > ceiling ? ceiling / peak : 1.0;
    };
    // The lowest gain allowed within reach, then its mean over the same stretch: smooth, and never too high
    // at the peak itself.
    std::deque<std::pair<long, double>> lowest;
    std::vector<double> held(static_cast<std::size_t>(size + 2 * reach));
    for (long i = -2 * reach; i < size + 2 * reach; ++i) {
        const double allowed = allowedAt(i);
        while (!lowest.empty() && lowest.back().second >= allowed)
            lowest.pop_back();
        lowest.emplace_back(i, allowed);
        if (lowest.front().first < i - 2 * reach)
            lowest.pop_front();
        if (i >= 0)
            held[static_cast<std::size_t>(i)] = lowest.front().second;
    }
    double sum = 0;
    for (long i = 0; i < 2 * reach; ++i)
        sum += held[static_cast<std::size_t>(i)];
    for (long i = 0; i < size; ++i) {
        const float gain = static_cast<float>(std::min(sum / static_cast<double>(2 * reach), 1.0));
        sum += held[static_cast<std::size_t>(i + 2 * reach)] - held[static_cast<std::size_t>(i)];
        sound.left[static_cast<std::size_t>(i)] *= gain;
        sound.right[static_cast<std::size_t>(i)] *= gain;
    }
}

Loudness MeasureLoudness(const Stereo& sound) {
    constexpr std::size_t stepsPerBlock = 4;
    const std::size_t step = SamplesIn(0.1);
    Weighting left, right;
    std::vector<double> steps(
        stepsPerBlock - 1); // silence before, so that short sounds fill a block as they do in the ear
    for (std::size_t start = 0; start < sound.Size() + (stepsPerBlock - 1) * step; start += step) {
        double sum = 0;
        for (std::size_t i = start; i < start + step; ++i) {
            const double l = left.Run(i < sound.Size() ? sound.left[i] : 0);
            const double r = right.Run(i < sound.Size() ? sound.right[i] : 0);
            sum += l * l + r * r;
        }
        steps.push_back(sum / static_cast<double>(step));
    }
    std::vector<double> blocks;
    for (std::size_t i = 0; i + stepsPerBlock <= steps.size(); ++i) {
        double sum = 0;
        for (std::size_t part = 0; part < stepsPerBlock; ++part)
            sum += steps[i + part];
        blocks.push_back(sum / stepsPerBlock);
    }
    const double gate = ToLoudness(MeanAbove(blocks, -70)) - 10;
    return {ToLoudness(MeanAbove(blocks, std::max(gate, -70.0))),
        ToLoudness(*std::max_element(blocks.begin(), blocks.end()))};
}

double TruePeak(const Stereo& sound) {
    constexpr int reach = 8, between = 4;
    double curve[between][2 * reach];
    for (int part = 0; part < between; ++part)
        for (int tap = 0; tap < 2 * reach; ++tap) {
            const double x = tap - reach + 1 - part / static_cast<double>(between);
            const double window = 0.5 + 0.5 * std::cos(std::numbers::pi * x / reach);
            curve[part][tap] = x == 0 ? 1 : window * std::sin(std::numbers::pi * x) / (std::numbers::pi * x);
        }
    double peak = 0;
    for (const Mono* side : {&sound.left, &sound.right}) {
        const long size = static_cast<long>(side->size());
        for (long i = 0; i < size; ++i) {
            // Between two small samples the wave cannot pass a peak already found.
            if (std::abs((*side)[i]) < 0.5 * peak)
                continue;
            for (const auto& weights : curve) {
                double sum = 0;
                for (int tap = 0; tap < 2 * reach; ++tap) {
                    const long at = i + tap - reach + 1;
                    if (at >= 0 && at < size)
                        sum += weights[tap] * (*side)[at];
                }
                peak = std::max(peak, std::abs(sum));
            }
        }
    }
    return ToDecibels(peak);
}
