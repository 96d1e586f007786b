#include "Space.h"

#include "Synthesis.h"

#include <array>

namespace {

class DelayLine {
public:
    explicit DelayLine(std::size_t samples) : memory_(samples) {}

    double Oldest() const { return memory_[position_]; }
    void Push(double value) {
        memory_[position_] = static_cast<float>(value);
        position_ = (position_ + 1) % memory_.size();
    }

private:
    Mono memory_;
    std::size_t position_ = 0;
};

// Smears a click into a short cloud without colouring it.
class Diffuser {
public:
    explicit Diffuser(std::size_t samples) : line_(samples) {}

    double Run(double input) {
        constexpr double amount = 0.6;
        const double delayed = line_.Oldest();
        const double fed = input + amount * delayed;
        line_.Push(fed);
        return delayed - amount * fed;
    }

private:
    DelayLine line_;
};

} // namespace

Stereo Reverberation(const Stereo& dry, double seconds) {
    constexpr std::size_t lineCount = 8;
    // Primes, so that no two walls answer together.
    constexpr std::array<std::size_t, lineCount> lengths = {887, 1063, 1259, 1433, 1613, 1811, 2027, 2239};
    std::vector<DelayLine> lines;
    std::array<double, lineCount> keep {}, softened {};
    for (std::size_t i = 0; i < lineCount; ++i) {
        lines.emplace_back(lengths[i]);
        keep[i] = Fading(SecondsOf(lengths[i]), seconds);
    }
    Diffuser leftSmear[] = {Diffuser(113), Diffuser(241), Diffuser(557)};
    Diffuser rightSmear[] = {Diffuser(127), Diffuser(263), Diffuser(523)};
    DelayLine leftWay(577), rightWay(613); // the way to the first wall
    Filter leftFloor(180, 0.7), rightFloor(180, 0.7);

    Stereo wet;
    wet.Resize(dry.Size() + SamplesIn(seconds * 1.1));
    for (std::size_t i = 0; i < wet.Size(); ++i) {
        double in[] = {leftWay.Oldest(), rightWay.Oldest()};
        leftWay.Push(i < dry.Size() ? dry.left[i] : 0);
        rightWay.Push(i < dry.Size() ? dry.right[i] : 0);
        for (Diffuser& diffuser : leftSmear)
            in[0] = diffuser.Run(in[0]);
        for (Diffuser& diffuser : rightSmear)
            in[1] = diffuser.Run(in[1]);

        double sum = 0;
        for (std::size_t line = 0; line < lineCount; ++line) {
            softened[line] += 0.42 * (keep[line] * lines[line].Oldest() - softened[line]);
            sum += softened[line];
        }
        double out[] = {0, 0};
        for (std::size_t line = 0; line < lineCount; ++line) {
            lines[line].Push(in[line % 2] + softened[line] - sum * 2 / lineCount);
            out[line % 2] += line % 4 < 2 ? softened[line] : -softened[line];
        }
        wet.left[i] = static_cast<float>(0.5 * leftFloor.High(out[0]));
        wet.right[i] = static_cast<float>(0.5 * rightFloor.High(out[1]));
    }
    return wet;
}

Stereo Echo(const Stereo& dry, double delaySeconds, double feedback) {
    DelayLine left(SamplesIn(delaySeconds)), right(SamplesIn(delaySeconds));
    Filter leftDark(2400, 0.6), rightDark(2400, 0.6), leftFloor(250, 0.7), rightFloor(250, 0.7);
    const double repeats = std::log(0.001) / std::log(feedback);
    Stereo wet;
    wet.Resize(dry.Size() + SamplesIn(delaySeconds * (repeats + 1)));
    for (std::size_t i = 0; i < wet.Size(); ++i) {
        const double fromLeft = leftFloor.High(leftDark.Low(left.Oldest()));
        const double fromRight = rightFloor.High(rightDark.Low(right.Oldest()));
        const double in = i < dry.Size() ? 0.5 * (dry.left[i] + dry.right[i]) : 0;
        left.Push(in + feedback * fromRight);
        right.Push(feedback * fromLeft);
        wet.left[i] = static_cast<float>(fromLeft);
        wet.right[i] = static_cast<float>(fromRight);
    }
    return wet;
}

Stereo Widen(const Mono& voice, double amount) {
    Stereo wide;
    wide.Resize(voice.size());
    const auto voiceAt = [&](double sample) {
        if (sample < 0)
            return 0.0;
        const auto whole = static_cast<std::size_t>(sample);
        const double part = sample - static_cast<double>(whole);
        return (1 - part) * voice[whole] + part * voice[std::min(whole + 1, voice.size() - 1)];
    };
    const double dry = 1 - 0.4 * amount;
    for (std::size_t i = 0; i < voice.size(); ++i) {
        const double sway = std::sin(turn * 0.53 * SecondsOf(i));
        const double now = static_cast<double>(i);
        wide.left[i] = static_cast<float>(
            dry * voice[i] + 0.7 * amount * voiceAt(now - sampleRate * (0.011 + 0.002 * sway)));
        wide.right[i] = static_cast<float>(
            dry * voice[i] + 0.7 * amount * voiceAt(now - sampleRate * (0.017 - 0.002 * sway)));
    }
    return wide;
}
