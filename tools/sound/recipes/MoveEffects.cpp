#include "Effects.h"

#include "Synthesis.h"

namespace {

// What is heard again and again comes in three pitches: a little lower, as written, a little higher.
double PitchOf(int variant) { return std::exp2((variant - 2) / 8.0); }

void Jump(Sketch& s, int variant) {
    const double pitch = PitchOf(variant);
    s.Glide(0, 210 * pitch, 520 * pitch, 0.22, 0.5, 0.8).Air(0, 400 * pitch, 1300 * pitch, 0.25, 0.3);
}

void Land(Sketch& s, int variant) {
    s.Thump(0, 84 * PitchOf(variant), 0.2, 0.9).Play(Brush, 0.005, "c5", 0.35);
}

void Swing(Sketch& s, int variant) {
    s.Air(0, 450 * PitchOf(variant), 1500 * PitchOf(variant), 0.24, 0.8, -0.5, 0.5);
}

void WhooshShort(Sketch& s) { s.Air(0, 600, 1900, 0.32, 0.8, -0.3, 0.3); }

void WhooshLong(Sketch& s) {
    s.Air(0, 260, 1500, 0.85, 0.8, -0.7, 0.7).Air(0.1, 180, 700, 0.8, 0.5, 0.4, -0.4).Room(0.15, 0.8);
}

void Pop(Sketch& s, int variant) {
    s.Glide(0, 320 * PitchOf(variant), 1050 * PitchOf(variant), 0.075, 0.8, 1.6)
        .Add(Knock(1800, 0.015, 0.5, s.Rng()));
}

void Splash(Sketch& s) {
    s.Thump(0, 95, 0.18, 0.5).Air(0, 2400, 700, 0.45, 0.8, -0.2, 0.2).Air(0.02, 900, 400, 0.35, 0.5);
    for (int drop = 0; drop < 9; ++drop) {
        const double low = 420 + 700 * s.Rng().Unit();
        s.Glide(0.09 + 0.055 * drop + 0.03 * s.Rng().Unit(), low, 1.7 * low, 0.06, 0.30 - 0.025 * drop, 1.4);
    }
    s.Room(0.12, 0.5);
}

// A spring: the tone shakes fast and wide, then slower and closer.
void Boing(Sketch& s) {
    constexpr double seconds = 0.85;
    double phase = 0;
    s.Add(Generate(seconds, [&](double t) {
        const double shake = 0.36 * Fading(t, 1.6) * std::sin(turn * (13 * t - 3 * t * t));
        phase += turn * (200 + 130 * t) * (1 + shake) / sampleRate;
        const double metal =
            std::sin(phase) + 0.5 * std::sin(2 * phase) + 0.35 * Fading(t, 0.5) * std::sin(3 * phase);
        return 0.5 * std::min(t / 0.003, 1.0) * Fading(t, 1.8) * (1 - t / seconds) * metal;
    }));
    s.Play(Woodblock, 0, "c5", 0.5);
}

void MoleUp(Sketch& s, int variant) {
    const double pitch = PitchOf(variant);
    s.Play(Brush, 0, "c5", 0.4)
        .Glide(0.015, 260 * pitch, 560 * pitch, 0.11, 0.5, 0.8)
        .PlayKey(Pizzicato, 0.06, ScaleKey(1 + variant), 0.6);
}

void MoleHit(Sketch& s, int variant) {
    const double pitch = PitchOf(variant);
    s.Play(Woodblock, 0, "c5", 0.9)
        .Thump(0, 105 * pitch, 0.18, 0.8)
        .Glide(0.04, 760 * pitch, 330 * pitch, 0.2, 0.3, 0.6);
    s.PlayKey(Marimba, 0, ScaleKey(variant - 1), 0.8).Room(0.08, 0.4);
}

void RopeTurn(Sketch& s) { s.Air(0, 350, 1100, 0.26, 0.6, 0.5, -0.5).Play(Rim, 0.2, "c5", 0.25); }

void LaserPass(Sketch& s) {
    s.Air(0, 300, 1200, 0.5, 0.45, -0.8, 0.8)
        .Glide(0, 330, 175, 0.45, 0.35, 1.2)
        .Glide(0, 333, 177, 0.45, 0.3, 1.2);
}

void BallPaddle(Sketch& s, int step) {
    s.PlayKey(Marimba, 0, ScaleKey(1 + step), 0.9).Play(Woodblock, 0, "c5", 0.5).Thump(0, 130, 0.1, 0.3);
}

void BallWall(Sketch& s) { s.Play(Marimba, 0, "c4", 0.7).Play(Rim, 0, "c5", 0.25); }

// A crowd of people who each clap at their own pace, with their own hands, from their own seat.
void Applaud(Sketch& s, int people, double seconds) {
    Random& chance = s.Rng();
    for (int person = 0; person < people; ++person) {
        const double pace = 0.19 + 0.09 * chance.Unit();
        const double palm = 650 + 1000 * chance.Unit();
        const double seat = 1.6 * chance.Unit() - 0.8;
        const double distance = 0.25 + 0.75 * chance.Unit();
        const double stops = seconds * (0.6 + 0.4 * chance.Unit());
        for (double at = 0.35 * chance.Unit() * chance.Unit(); at < stops;
             at += pace * (1 + 0.12 * chance.Signed())) {
            const double level = distance * (1 - 0.6 * at / seconds) * (0.8 + 0.4 * chance.Unit());
            Filter hands(palm * (1 + 0.08 * chance.Signed()), 1.6);
            s.Add(Generate(0.06,
                      [&](double t) {
                          return level * std::min(t / 0.0008, 1.0) * Fading(t, 0.05)
                              * hands.Band(chance.Signed());
                      }),
                at, 1, seat);
        }
    }
    s.Room(0.35, 0.9);
}

} // namespace

std::vector<Effect> MoveEffects() {
    return Joined({
        InSteps("jump", {1, 3}, -21, Jump),
        InSteps("land", {1}, -20, Land),
        InSteps("swing", {1, 2}, -22, Swing),
        InSteps("pop", {1, 2}, -21, Pop),
        InSteps("mole-up", {1, 2, 3}, -22, MoleUp),
        InSteps("mole-hit", {1, 2, 3}, -15, MoleHit),
        InSteps("ball-paddle", {1, 8}, -17, BallPaddle),
        {
            {"whoosh-short", -21, WhooshShort},
            {"whoosh-long", -20, WhooshLong},
            {"splash", -18, Splash},
            {"boing", -18, Boing},
            {"rope-turn", -24, RopeTurn},
            {"laser-pass", -19, LaserPass},
            {"ball-wall", -21, BallWall},
            {"applause-short", -17, [](Sketch& s) { Applaud(s, 14, 1.6); }},
        },
    });
}
