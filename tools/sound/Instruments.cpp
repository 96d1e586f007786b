#include "Instruments.h"

#include "Synthesis.h"

#include <stdexcept>
#include <string>

namespace {

struct NamedInstrument {
    std::string_view name;
    Instrument instrument;
};

constexpr NamedInstrument instruments[] = {
    {"marimba", Marimba},
    {"kalimba", Kalimba},
    {"bell", Bell},
    {"piano", ElectricPiano},
    {"guitar", Guitar},
    {"pizzicato", Pizzicato},
    {"bass", RoundBass},
    {"drivebass", DriveBass},
    {"pad", Pad},
    {"flute", Flute},
    {"lead", Lead},
    {"brass", Brass},
    {"pulse", Pulse},
    {"kick", Kick},
    {"snare", Snare},
    {"brush", Brush},
    {"clap", Clap},
    {"snap", Snap},
    {"rim", Rim},
    {"woodblock", Woodblock},
    {"hat", Hat},
    {"openhat", OpenHat},
    {"shaker", Shaker},
    {"tambourine", Tambourine},
    {"conga", Conga},
    {"tom", Tom},
    {"crash", Crash},
    {"rise", Rise},
};

// A string by the Karplus-Strong algorithm: a short burst of noise runs round a loop as long as one wave and
// loses its edge on every round.
Mono PluckedString(const Tone& tone, double brightness, double ringSeconds) {
    constexpr double smoothing = 0.5; // the loop's own filter delays by this part of a sample
    const double wave = sampleRate / tone.frequency - smoothing;
    const std::size_t whole = static_cast<std::size_t>(wave - 0.3);
    const double rest = wave - static_cast<double>(whole);
    const double tuning = (1 - rest) / (1 + rest);
    const double keep = std::pow(0.001, 1 / (tone.frequency * ringSeconds));

    Mono loop(whole);
    Filter finger(brightness, 0.6);
    double mean = 0;
    for (float& sample : loop) {
        sample = static_cast<float>(finger.Low(tone.random.Signed()));
        mean += sample / static_cast<double>(whole);
    }
    double energy = 1e-9;
    for (float& sample : loop) {
        sample -= static_cast<float>(mean);
        energy += sample * sample / static_cast<double>(whole);
    }
    const double level = 0.35 / std::sqrt(energy);

    std::size_t position = 0;
    double previous = 0, tunedInput = 0, tuned = 0;
    return Generate(ringSeconds, [&](double) {
        const double current = loop[position];
        const double smooth = smoothing * (current + previous);
        previous = current;
        tuned = tuning * (smooth - tuned) + tunedInput;
        tunedInput = smooth;
        loop[position] = static_cast<float>(keep * tuned);
        position = (position + 1) % whole;
        return level * current;
    });
}

// Ends a ringing sound when the player lets go.
void Damp(Mono& sound, double held, double release) {
    const std::size_t end = std::min(sound.size(), SamplesIn(held + release));
    for (std::size_t i = SamplesIn(held); i < end; ++i) {
        const double left = 1 - (SecondsOf(i) - held) / release;
        sound[i] *= static_cast<float>(left * left);
    }
    sound.resize(end);
}

// The slow wavering of a held note, which sets in after a moment.
double Vibrato(double seconds, double depth, double speed) {
    const double in = std::clamp((seconds - 0.18) / 0.35, 0.0, 1.0);
    return 1 + depth * in * std::sin(turn * speed * seconds);
}

} // namespace

Mono Play(Instrument instrument, const Tone& tone) {
    Mono sound = instrument(tone);
    const float gain = static_cast<float>(std::pow(tone.strength, touch));
    for (float& sample : sound)
        sample *= gain;
    return sound;
}

Instrument InstrumentNamed(std::string_view name) {
    for (const NamedInstrument& entry : instruments)
        if (entry.name == name)
            return entry.instrument;
    throw std::invalid_argument("no such instrument: " + std::string(name));
}

void Mix(Mono& sound, const Mono& other, double level) {
    if (sound.size() < other.size())
        sound.resize(other.size());
    for (std::size_t i = 0; i < other.size(); ++i)
        sound[i] += static_cast<float>(level) * other[i];
}

Mono Ring(double frequency, std::initializer_list<Partial> partials) {
    double longest = 0;
    for (const Partial& partial : partials)
        longest = std::max(longest, partial.seconds);
    Mono sound(SamplesIn(longest * 1.15));
    for (const Partial& partial : partials) {
        const double step = turn * frequency * partial.ratio / sampleRate;
        if (step > 1.8)
            continue; // above 14 kHz nothing is gained
        // A point that turns and shrinks draws a dying wave without a sine per sample.
        const double shrink = Fading(1 / sampleRate, partial.seconds);
        const double turnReal = shrink * std::cos(step), turnImaginary = shrink * std::sin(step);
        double real = partial.level, imaginary = 0;
        for (std::size_t i = 0; i < SamplesIn(partial.seconds * 1.15); ++i) {
            sound[i] += static_cast<float>(imaginary);
            const double next = real * turnReal - imaginary * turnImaginary;
            imaginary = real * turnImaginary + imaginary * turnReal;
            real = next;
        }
    }
    // Even a hard mallet needs a moment to set the bar moving.
    const std::size_t contact = std::min(sound.size(), SamplesIn(0.0015));
    for (std::size_t i = 0; i < contact; ++i)
        sound[i] *= static_cast<float>(i) / static_cast<float>(contact);
    return sound;
}

Mono Knock(double cutoff, double seconds, double level, Random& random) {
    Filter felt(cutoff, 0.8);
    return Generate(seconds, [&](double t) {
        return level * felt.Low(random.Signed()) * std::min(t / 0.0006, 1.0) * Fading(t, seconds);
    });
}

Mono Marimba(const Tone& tone) {
    const double ring = std::clamp(std::sqrt(330 / tone.frequency), 0.35, 1.6);
    Mono sound = Ring(tone.frequency,
        {{1, 0.8, 1.25 * ring}, {3.95, 0.42 * tone.strength, 0.26 * ring},
            {9.6, 0.14 * tone.strength * tone.strength, 0.08 * ring}});
    Mix(sound, Knock(900 + 2600 * tone.strength, 0.03, 0.9, tone.random));
    return sound;
}

Mono Kalimba(const Tone& tone) {
    const double ring = std::clamp(std::sqrt(440 / tone.frequency), 0.4, 1.5);
    Mono sound = Ring(tone.frequency,
        {{1, 0.75, 1.9 * ring}, {2.003, 0.12, 0.9 * ring}, {5.8, 0.2 * tone.strength, 0.16 * ring},
            {11.2, 0.04 * tone.strength, 0.05 * ring}});
    Mix(sound, Knock(2200, 0.025, 0.6 * tone.strength, tone.random));
    return sound;
}

Mono Bell(const Tone& tone) {
    const double ring = std::clamp(std::sqrt(600 / tone.frequency), 0.5, 1.5);
    return Ring(tone.frequency,
        {{1, 0.55, 2.2 * ring}, {1.004, 0.22, 2.0 * ring}, {2.0, 0.16, 1.3 * ring},
            {3.01, 0.13 * tone.strength, 0.7 * ring}, {5.43, 0.07 * tone.strength, 0.3 * ring}});
}

Mono ElectricPiano(const Tone& tone) {
    const double ring = std::clamp(3.2 * std::sqrt(260 / tone.frequency), 1.0, 4.5);
    const double bark = 0.4 + 1.1 * tone.strength;
    Oscillator body, bodyBend, tineBend, tine;
    Mono sound = Generate(std::min(ring, tone.seconds + 0.3), [&](double t) {
        const double bend = bark * Fading(t, 0.9 * ring) * bodyBend.Sine(tone.frequency);
        const double string = std::sin(turn * tone.frequency * t + bend) * Fading(t, ring);
        const double glint = 0.10 * tone.strength * tine.Sine(tone.frequency * 7.01) * Fading(t, 0.22);
        return 0.6 * std::min(t / 0.002, 1.0) * (string + glint);
    });
    Damp(sound, tone.seconds, 0.25);
    return sound;
}

Mono Guitar(const Tone& tone) {
    Mono sound = PluckedString(tone, 1400 + 4200 * tone.strength, std::clamp(700 / tone.frequency, 0.9, 3.5));
    Filter belly(190, 1.6), wood(410, 1.4), warmth(6000, 0.6);
    for (float& sample : sound)
        sample =
            static_cast<float>(warmth.Low(0.8 * sample + 0.5 * belly.Band(sample) + 0.3 * wood.Band(sample)));
    Damp(sound, tone.seconds, 0.18);
    return sound;
}

Mono Pizzicato(const Tone& tone) {
    Mono sound =
        PluckedString(tone, 1000 + 2400 * tone.strength, std::clamp(170 / tone.frequency, 0.28, 0.7));
    Filter warmth(3800, 0.7);
    for (float& sample : sound)
        sample = static_cast<float>(1.3 * warmth.Low(sample));
    Mix(sound, Knock(500, 0.02, 0.25, tone.random));
    return sound;
}

Mono RoundBass(const Tone& tone) {
    const Envelope envelope {0.006, 1.1, 0.35, 0.09, tone.seconds};
    Oscillator low, string;
    Filter warmth(400, 0.8);
    int untilTuned = 0;
    return Generate(envelope.Length(), [&](double t) {
        if (untilTuned-- == 0) {
            warmth.Tune(tone.frequency * (3 + 9 * tone.strength * Fading(t, 0.4)));
            untilTuned = 15;
        }
        return envelope.At(t)
            * (0.62 * low.Sine(tone.frequency) + 0.4 * warmth.Low(string.Saw(tone.frequency)));
    });
}

Mono DriveBass(const Tone& tone) {
    const Envelope envelope {0.004, 0.35, 0.55, 0.06, tone.seconds};
    Oscillator low, first, second;
    Filter mouth(400, 1.3);
    int untilTuned = 0;
    return Generate(envelope.Length(), [&](double t) {
        if (untilTuned-- == 0) {
            mouth.Tune(150 + tone.frequency * (2 + 9 * tone.strength * Fading(t, 0.35)));
            untilTuned = 15;
        }
        const double reeds = first.Saw(tone.frequency * 1.002) + 0.8 * second.Square(tone.frequency * 0.998);
        return envelope.At(t) * (0.5 * low.Sine(tone.frequency) + 0.32 * mouth.Low(reeds));
    });
}

Mono Pad(const Tone& tone) {
    const Envelope envelope {std::min(0.35, 0.4 * tone.seconds + 0.05), 2.0, 0.85, 0.9, tone.seconds};
    Oscillator strings[] = {
        Oscillator(tone.random.Unit()), Oscillator(tone.random.Unit()), Oscillator(tone.random.Unit())};
    constexpr double detuning[] = {0.9965, 1.0, 1.0037};
    const double drift = tone.random.Unit();
    Filter warmth(800, 0.6);
    int untilTuned = 0;
    return Generate(envelope.Length(), [&](double t) {
        if (untilTuned-- == 0) {
            warmth.Tune(
                600 + 1700 * tone.strength + tone.frequency + 220 * std::sin(turn * (0.21 * t + drift)));
            untilTuned = 31;
        }
        double sum = 0;
        for (int i = 0; i < 3; ++i)
            sum += strings[i].Saw(tone.frequency * detuning[i]);
        return 0.22 * envelope.At(t) * warmth.Low(sum);
    });
}

Mono Flute(const Tone& tone) {
    const Envelope envelope {0.045, 0.5, 0.8, 0.12, tone.seconds};
    Oscillator pipe;
    Filter air(tone.frequency * 2, 2.5);
    double phase = 0;
    return Generate(envelope.Length(), [&](double t) {
        const double scoop = 1 - 0.012 * Fading(t, 0.12);
        phase += turn * tone.frequency * scoop * Vibrato(t, 0.0045, 5.1) / sampleRate;
        const double blown = envelope.At(t);
        const double body = std::sin(phase) + 0.30 * blown * std::sin(2 * phase)
            + 0.13 * blown * std::sin(3 * phase) + 0.04 * tone.strength * std::sin(4 * phase);
        const double breath = air.Band(tone.random.Signed()) * (0.05 + 0.22 * Fading(t, 0.09));
        return 0.5 * blown * (body + breath);
    });
}

Mono Lead(const Tone& tone) {
    const Envelope envelope {0.008, 0.5, 0.72, 0.10, tone.seconds};
    Oscillator reed, partner;
    Filter mouth(2000, 0.9);
    int untilTuned = 0;
    return Generate(envelope.Length(), [&](double t) {
        if (untilTuned-- == 0) {
            mouth.Tune(tone.frequency * 2 + 600 + 1700 * tone.strength * Fading(t, 0.8));
            untilTuned = 15;
        }
        const double pitch = tone.frequency * Vibrato(t, 0.005, 5.6) * (1 - 0.02 * Fading(t, 0.05));
        return 0.36 * envelope.At(t) * mouth.Low(0.7 * reed.Square(pitch) + 0.6 * partner.Saw(pitch * 1.004));
    });
}

Mono Brass(const Tone& tone) {
    const Envelope envelope {0.03, 0.4, 0.75, 0.12, tone.seconds};
    Oscillator players[] = {Oscillator(tone.random.Unit()), Oscillator(tone.random.Unit())};
    Filter bore(600, 0.8);
    int untilTuned = 0;
    return Generate(envelope.Length(), [&](double t) {
        if (untilTuned-- == 0) {
            bore.Tune(
                300 + tone.frequency + 2400 * tone.strength * envelope.At(t) * (0.6 + 0.4 * Fading(t, 0.4)));
            untilTuned = 15;
        }
        const double pitch = tone.frequency * Vibrato(t, 0.004, 5.3) * (1 - 0.015 * Fading(t, 0.08));
        return 0.42 * envelope.At(t)
            * bore.Low(players[0].Saw(pitch * 1.0015) + players[1].Saw(pitch * 0.9985));
    });
}

Mono Pulse(const Tone& tone) {
    const Envelope envelope {0.003, 0.16, 0.12, 0.08, tone.seconds};
    Oscillator reeds[] = {Oscillator(tone.random.Unit()), Oscillator(tone.random.Unit())};
    Filter mouth(1500, 1.4);
    int untilTuned = 0;
    return Generate(envelope.Length(), [&](double t) {
        if (untilTuned-- == 0) {
            mouth.Tune(350 + tone.frequency + 2600 * tone.strength * Fading(t, 0.3));
            untilTuned = 15;
        }
        return 0.5 * envelope.At(t)
            * mouth.Low(reeds[0].Saw(tone.frequency * 1.003) + reeds[1].Saw(tone.frequency * 0.997));
    });
}
