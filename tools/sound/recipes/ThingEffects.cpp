#include "Effects.h"

#include "Synthesis.h"

namespace {

// The bare tone for hits that are played at other speeds to make a scale.
void HitTone(Sketch& s) { s.Play(Marimba, 0, "c5", 0.85).Play(Bell, 0, "c5", 0.4); }

// As short as a sound can be, so that its place in time is beyond doubt.
void Click(Sketch& s) { s.Play(Woodblock, 0, "c5", 0.9).Play(Rim, 0, "c5", 0.5); }

// Wooden pegs run past a tongue, ever slower, until one holds.
void WheelSpin(Sketch& s) {
    constexpr double seconds = 4;
    constexpr int pegs = 44;
    for (int peg = 0; peg <= pegs; ++peg) {
        const double left = 1 - peg / static_cast<double>(pegs);
        const double at = seconds * (1 - std::pow(left, 0.6));
        s.Play(Woodblock, at, "c5", 0.45 + 0.2 * s.Rng().Unit())
            .PlayKey(Pizzicato, at, ScaleKey(3 + peg % 5), 0.3);
    }
    s.Air(0, 900, 350, 2.2, 0.25).Room(0.08, 0.4);
}

void NailHit(Sketch& s, int depth) {
    s.Add(Ring(520 + 130 * depth, {{1, 0.5, 0.12}, {2.76, 0.3, 0.1}, {5.4, 0.12, 0.05}}))
        .Add(Knock(2400, 0.03, 1, s.Rng()));
    s.Thump(0, 120, 0.14, 0.8).Room(0.06, 0.3);
}

void NailHome(Sketch& s) {
    NailHit(s, 4);
    s.Thump(0, 80, 0.3, 0.9).Run(Marimba, 0.08, 0.07, {"c5", "g5"}, 0.7).Room(0.1);
}

void HammersJoin(Sketch& s) {
    s.Glide(0, 240, 480, 0.2, 0.5)
        .Chord(Marimba, 0.14, {"c4", "g4", "c5"}, 0.8)
        .Thump(0.14, 90, 0.2, 0.6)
        .Room(0.12);
}

void HammersPart(Sketch& s) {
    s.Play(Woodblock, 0, "c5", 0.7).Run(Marimba, 0, 0.08, {"c5", "g4", "c4"}, 0.6).Room(0.1);
}

void NestHit(Sketch& s) {
    s.Play(Brush, 0, "c5", 0.8).Play(Shaker, 0.03, "c5", 0.6).Thump(0, 140, 0.12, 0.5);
}

// Twigs that fall one after another.
void NestGone(Sketch& s) {
    NestHit(s);
    for (int twig = 0; twig < 12; ++twig) {
        const double at = 0.05 + 0.045 * twig + 0.03 * s.Rng().Unit();
        const double frequency = 500 + 900 * s.Rng().Unit();
        s.Add(
            Ring(frequency, {{1, 0.5, 0.07}, {2.7, 0.2, 0.04}}), at, 1 - twig / 14.0, 0.6 * s.Rng().Signed());
    }
    s.Glide(0.1, 420, 170, 0.45, 0.35).Room(0.12, 0.5);
}

// Ice and glass: many small bars, too many to be a chord.
void Shards(Sketch& s, int count, double spread, double level) {
    for (int shard = 0; shard < count; ++shard) {
        const double at = spread * s.Rng().Unit() * s.Rng().Unit();
        const double frequency = 900 + 2100 * s.Rng().Unit();
        const double size = 0.4 + 0.6 * s.Rng().Unit();
        s.Add(Ring(frequency, {{1, 0.3, 0.25}, {1.47, 0.15, 0.15}, {2.2, 0.08, 0.08}}), at, level * size,
            0.7 * s.Rng().Signed());
    }
}

void IceCrack(Sketch& s) {
    s.Add(Knock(3500, 0.04, 1.2, s.Rng()));
    Shards(s, 5, 0.07, 0.6);
    s.Thump(0, 130, 0.15, 0.6).Room(0.1);
}

void IceBreak(Sketch& s) {
    s.Add(Knock(3000, 0.09, 1.6, s.Rng())).Thump(0, 76, 0.35, 0.9);
    Shards(s, 30, 0.6, 0.6);
    s.Room(0.18, 0.7);
}

void EggLaid(Sketch& s) {
    s.Glide(0, 520, 260, 0.09, 0.7, 0.7).Glide(0.07, 330, 700, 0.07, 0.6, 1.3).Play(Kalimba, 0.1, "g4", 0.4);
}

void EggBroken(Sketch& s) {
    s.Add(Knock(2600, 0.025, 1, s.Rng()))
        .Add(Knock(1700, 0.03, 0.8, s.Rng()), 0.035)
        .Glide(0.05, 300, 140, 0.16, 0.6, 0.7)
        .Air(0.04, 700, 300, 0.2, 0.4);
}

void FishSlap(Sketch& s) {
    s.Play(Clap, 0, "c5", 0.9).Thump(0, 125, 0.14, 0.8);
    for (const double at : {0.05, 0.09, 0.14})
        s.Glide(at, 500 + 1500 * at, 900 + 2000 * at, 0.045, 0.35, 1.4);
}

void Dig(Sketch& s) {
    s.Air(0, 500, 1300, 0.13, 0.9)
        .Thump(0.02, 95, 0.15, 0.6)
        .Play(Shaker, 0.13, "c5", 0.7)
        .Play(Shaker, 0.19, "c5", 0.4);
}

void Rocket(Sketch& s) {
    s.Thump(0, 70, 0.4, 0.8)
        .Air(0, 160, 1900, 1.3, 0.9, -0.2, 0.2)
        .Air(0, 90, 420, 1.2, 0.9)
        .Glide(0.05, 150, 620, 1.1, 0.3, 1.3)
        .Room(0.12, 0.8);
}

void Stick(Sketch& s) { s.Glide(0, 700, 260, 0.07, 0.7, 0.6).Play(Marimba, 0.03, "c4", 0.6); }

void LetGo(Sketch& s) { s.Glide(0, 260, 900, 0.08, 0.7, 1.5).Play(Pizzicato, 0.05, "g4", 0.6); }

void Drip(Sketch& s, int variant) {
    s.Glide(0, 420 + 90 * variant, 880 + 190 * variant, 0.055, 0.7, 1.6).Room(0.2, 0.6);
}

void HolePatched(Sketch& s) {
    s.Play(Clap, 0, "c5", 0.4)
        .Thump(0, 115, 0.16, 0.9)
        .Run(Marimba, 0.07, 0.07, {"e4", "a4"}, 0.7)
        .Room(0.08);
}

void WallAppears(Sketch& s) {
    s.Air(0, 250, 800, 0.35, 0.5, -0.6, 0.6)
        .Run(Marimba, 0, 0.06, {"c4", "d4", "g4", "a4", "c5"}, 0.55)
        .Room(0.15);
}

void BallAppears(Sketch& s) { s.Glide(0, 260, 620, 0.1, 0.7, 1.4).Play(Kalimba, 0.08, "d5", 0.6).Room(0.12); }

// A quiet machine whose beats fill the loop exactly.
void Turn(Sketch& s, double seconds, int beats, double low, double high, double hum) {
    constexpr double overlap = 0.1;
    Filter air(high, 0.9), floor(low, 0.7);
    s.Add(Generate(seconds + overlap, [&](double t) {
        const double blade = 0.5 + 0.5 * std::cos(turn * beats * t / seconds);
        const double join =
            std::sin(std::min({t / overlap, 1.0, (seconds + overlap - t) / overlap}) * std::numbers::pi / 2);
        const double motor = 0.25 * std::sin(turn * std::round(hum * seconds) / seconds * t);
        // Noise adds up by its power, the motor's even wave by its height.
        return join * blade * blade * air.Low(floor.High(s.Rng().Signed())) + join * join * motor;
    }));
}

void Rotor(Sketch& s) { Turn(s, 2, 26, 120, 900, 104); }

void Belt(Sketch& s) { Turn(s, 2, 12, 200, 650, 82); }

} // namespace

std::vector<Effect> ThingEffects() {
    return Joined({
        InSteps("nail-hit", {1, 2, 3}, -17, NailHit),
        InSteps("drip", {1}, -24, Drip),
        {
            {"hit-tone", -17, HitTone},
            {"click", -19, Click},
            {"wheel-spin", -20, WheelSpin},
            {"nail-home", -16, NailHome},
            {"hammers-join", -18, HammersJoin},
            {"hammers-part", -19, HammersPart},
            {"nest-hit", -19, NestHit},
            {"nest-gone", -17, NestGone},
            {"ice-crack", -19, IceCrack},
            {"ice-break", -16, IceBreak},
            {"egg-laid", -20, EggLaid},
            {"egg-broken", -20, EggBroken},
            {"fish-slap", -17, FishSlap},
            {"dig", -20, Dig},
            {"rocket", -18, Rocket},
            {"stick", -21, Stick},
            {"let-go", -21, LetGo},
            {"hole-patched", -18, HolePatched},
            {"wall-appears", -21, WallAppears},
            {"ball-appears", -21, BallAppears},
            {"rotor", -28, Rotor, 2},
            {"belt", -32, Belt, 2},
        },
    });
}
