#include "Effects.h"

#include "Synthesis.h"

#include <array>

namespace {

// Start, middle and end of something that changes during a call.
using Path = std::array<double, 3>;

double Along(const Path& path, double part) {
    const std::size_t half = part < 0.5 ? 0 : 1;
    const double within = 2 * part - static_cast<double>(half);
    return std::lerp(path[half], path[half + 1], within * within * (3 - 2 * within));
}

struct Call {
    double seconds;
    Path pitch;        // Hz
    Path throat;       // the lower of the two tones that make a vowel, Hz
    Path mouth;        // the higher one
    double breath = 0; // 0 to 1: how much of the voice is air
    double bleat = 0;  // 0 to 1: how far the voice trembles
};

// A toy animal: a buzzing string in a small mouth that opens and closes.
Mono Voice(const Call& call, Random& random) {
    Oscillator cords;
    Filter throat(500, 5), mouth(1500, 6), warmth(3800, 0.6);
    int untilTuned = 0;
    return Generate(call.seconds, [&](double t) {
        const double part = t / call.seconds;
        if (untilTuned-- == 0) {
            throat.Tune(Along(call.throat, part));
            mouth.Tune(Along(call.mouth, part));
            untilTuned = 15;
        }
        const double tremble = std::sin(turn * 8.5 * t);
        const double buzz = cords.Saw(Along(call.pitch, part) * (1 + 0.04 * call.bleat * tremble));
        const double source = std::lerp(buzz, random.Signed(), call.breath);
        const double swell = std::min({t / 0.03, 1.0, (call.seconds - t) / (0.35 * call.seconds)});
        return swell * (1 - 0.45 * call.bleat * (1 + tremble) / 2)
            * warmth.Low(throat.Band(source) + 0.6 * mouth.Band(source) + 0.08 * source);
    });
}

void Cat(Sketch& s) {
    s.Add(Voice({0.62, {470, 690, 430}, {350, 900, 450}, {1900, 1500, 850}}, s.Rng())).Room(0.08, 0.4);
}

void Alpaca(Sketch& s) {
    s.Add(Voice({0.7, {300, 390, 310}, {330, 420, 330}, {900, 1100, 900}, 0.05, 0.3}, s.Rng()))
        .Room(0.08, 0.4);
}

void Bull(Sketch& s) {
    s.Add(Voice({1.15, {104, 142, 96}, {260, 480, 280}, {640, 900, 620}, 0.04}, s.Rng())).Room(0.1, 0.5);
}

void Sheep(Sketch& s) {
    s.Add(Voice({0.75, {300, 325, 280}, {600, 750, 650}, {1500, 1750, 1600}, 0.05, 1}, s.Rng()))
        .Room(0.08, 0.4);
}

void Pig(Sketch& s) {
    for (const double at : {0.0, 0.24})
        s.Add(Voice({0.2, {150, 235, 170}, {420, 850, 500}, {1100, 1600, 1200}, 0.35}, s.Rng()), at);
    s.Room(0.06, 0.3);
}

void Duck(Sketch& s) {
    for (const double at : {0.0, 0.19})
        s.Add(Voice({0.15, {250, 270, 215}, {850, 1150, 900}, {1700, 2000, 1600}, 0.1}, s.Rng()), at);
    s.Room(0.06, 0.3);
}

void Hen(Sketch& s) {
    for (const double at : {0.0, 0.16, 0.30})
        s.Add(Voice({0.085, {380, 520, 360}, {700, 950, 650}, {1500, 1800, 1400}, 0.08}, s.Rng()), at, 0.7);
    s.Add(Voice({0.3, {420, 760, 520}, {800, 1200, 800}, {1600, 2100, 1600}, 0.08}, s.Rng()), 0.44)
        .Room(0.06, 0.3);
}

} // namespace

std::vector<Effect> AnimalEffects() {
    return {
        {"cat", -19, Cat},
        {"alpaca", -20, Alpaca},
        {"bull", -18, Bull},
        {"sheep", -19, Sheep},
        {"pig", -19, Pig},
        {"duck", -19, Duck},
        {"hen", -19, Hen},
    };
}
