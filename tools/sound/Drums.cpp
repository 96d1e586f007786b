#include "Instruments.h"

#include "Synthesis.h"

namespace {

// A skin: a sine whose pitch falls as the blow wears off.
Mono Skin(double frequency, double bend, double bendSeconds, double seconds) {
    Oscillator skin;
    return Generate(seconds * 1.1, [&](double t) {
        return std::min(t / 0.001, 1.0) * Fading(t, seconds)
            * skin.Sine(frequency * (1 + bend * Fading(t, bendSeconds)));
    });
}

// Noise between two frequencies that rises quickly and dies away.
Mono Hiss(double low, double high, double rise, double seconds, Random& random) {
    Filter floor(low, 0.7), ceiling(high, 0.7);
    return Generate(seconds * 1.1, [&](double t) {
        const double swell = t < rise ? t / rise : Fading(t - rise, seconds);
        return 2.5 * swell * ceiling.Low(floor.High(random.Signed()));
    });
}

// A few hands that never meet exactly.
Mono Hands(double centre, double resonance, double tail, Random& random) {
    Filter palm(centre, resonance);
    const double second = 0.009 + 0.003 * random.Unit();
    const double third = 0.020 + 0.004 * random.Unit();
    return Generate(third + tail * 1.1, [&](double t) {
        double level = Fading(t, 0.03) * std::min(t / 0.0008, 1.0);
        if (t >= second)
            level += 0.8 * Fading(t - second, 0.03);
        if (t >= third)
            level += Fading(t - third, tail);
        return 3.5 * level * palm.Band(random.Signed());
    });
}

} // namespace

Mono Kick(const Tone& tone) {
    Mono sound = Skin(54, 2.1, 0.11, 0.4);
    Mix(sound, Knock(1500 + 2500 * tone.strength, 0.018, 0.9, tone.random));
    return sound;
}

Mono Snare(const Tone& tone) {
    Mono sound = Skin(182, 0.35, 0.05, 0.2);
    Mix(sound, Skin(331, 0.2, 0.04, 0.13), 0.4);
    Mix(sound, Hiss(900, 5200 + 2000 * tone.strength, 0.001, 0.26, tone.random), 0.45);
    return sound;
}

Mono Brush(const Tone& tone) {
    Mono sound = Hiss(700, 4800, 0.012, 0.24, tone.random);
    Mix(sound, Skin(190, 0.2, 0.05, 0.14), 0.35);
    return sound;
}

Mono Clap(const Tone& tone) { return Hands(1150, 1.3, 0.2, tone.random); }

Mono Snap(const Tone& tone) {
    Mono sound = Hands(1900, 3.5, 0.12, tone.random);
    Mix(sound, Ring(1240, {{1, 0.25, 0.07}}));
    return sound;
}

Mono Rim(const Tone& tone) {
    Mono sound = Ring(430, {{1, 1.2, 0.09}, {3.9, 0.7 * tone.strength, 0.05}});
    Mix(sound, Knock(3000, 0.012, 1, tone.random));
    return sound;
}

Mono Woodblock(const Tone& tone) {
    Mono sound = Ring(780, {{1, 1.1, 0.12}, {1.53, 0.5, 0.08}, {2.7, 0.2 * tone.strength, 0.04}});
    Mix(sound, Knock(2200, 0.01, 0.5, tone.random));
    return sound;
}

Mono Hat(const Tone& tone) { return Hiss(6000, 10500, 0.0008, 0.055 + 0.04 * tone.strength, tone.random); }

Mono OpenHat(const Tone& tone) { return Hiss(5200, 10000, 0.002, 0.34, tone.random); }

Mono Shaker(const Tone& tone) { return Hiss(4200, 8500, 0.022, 0.075, tone.random); }

Mono Tambourine(const Tone& tone) {
    Mono sound = Ring(4150, {{1, 0.20, 0.16}, {1.31, 0.18, 0.2}, {1.72, 0.14, 0.14}});
    Mix(sound, Hiss(4800, 9500, 0.004, 0.16, tone.random), 0.8);
    return sound;
}

Mono Conga(const Tone& tone) {
    Mono sound = Skin(tone.frequency, 0.16, 0.05, 0.3);
    Mix(sound, Ring(tone.frequency * 2.3, {{1, 0.2 * tone.strength, 0.08}}));
    Mix(sound, Knock(2400, 0.02, 0.45 * tone.strength, tone.random));
    return sound;
}

Mono Tom(const Tone& tone) {
    Mono sound = Skin(tone.frequency, 0.5, 0.12, 0.5);
    Mix(sound, Knock(1500, 0.03, 0.4, tone.random));
    return sound;
}

Mono Crash(const Tone& tone) {
    Mono sound = Hiss(2800, 8500, 0.004, 1.9, tone.random);
    Mix(sound, Hiss(1100, 3000, 0.004, 0.7, tone.random), 0.4);
    return sound;
}

Mono Rise(const Tone& tone) {
    Filter wind(400, 2.2);
    int untilTuned = 0;
    return Generate(tone.seconds + 0.05, [&](double t) {
        const double part = std::min(t / tone.seconds, 1.0);
        if (untilTuned-- == 0) {
            wind.Tune(350 * std::exp2(3.6 * part));
            untilTuned = 15;
        }
        const double end = std::min((tone.seconds + 0.05 - t) / 0.05, 1.0);
        return 2.5 * part * part * end * wind.Band(tone.random.Signed());
    });
}
