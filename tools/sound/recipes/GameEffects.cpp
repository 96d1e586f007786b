#include "Effects.h"

namespace {

// A streak climbs from g4; steps count from 1.
int StreakKey(int step) { return ScaleKey(2 + step); }

void TargetAppears(Sketch& s, int variant) {
    s.Glide(0, 380 + 60 * variant, 640 + 90 * variant, 0.09, 0.4)
        .PlayKey(Kalimba, 0.03, StreakKey(2 + variant), 0.35);
}

void HitLight(Sketch& s, int step) { s.PlayKey(Marimba, 0, StreakKey(step), 0.55).Room(0.06, 0.4); }

void HitFirm(Sketch& s, int step) {
    s.PlayKey(Marimba, 0, StreakKey(step), 0.85).PlayKey(Kalimba, 0.012, StreakKey(step) + 12, 0.4);
    s.Thump(0, 120, 0.14, 0.35).Room(0.08, 0.5);
}

void HitStrong(Sketch& s, int step) {
    s.PlayKey(Marimba, 0, StreakKey(step), 1).PlayKey(Marimba, 0.01, StreakKey(step + 2), 0.6);
    s.PlayKey(Bell, 0.015, StreakKey(step) + 12, 0.55).Play(Snap, 0, "c5", 0.5);
    s.Thump(0, 92, 0.22, 0.7).Room(0.12, 0.6);
}

void HitBonus(Sketch& s) {
    s.Thump(0, 100, 0.2, 0.5).Air(0.02, 900, 3200, 0.45, 0.25, -0.4, 0.4);
    s.Run(Marimba, 0, 0.055, {"c5", "e5", "g5", "a5", "c6"}, 0.6)
        .Run(Bell, 0, 0.055, {"c5", "e5", "g5", "a5", "c6"}, 0.55);
    s.Room(0.2, 0.8);
}

// The one blow that hurts: dull wood, two notes that rub against each other, and a sigh.
void HitAvoid(Sketch& s) {
    s.Thump(0, 78, 0.3, 0.9).Glide(0.01, 290, 120, 0.32, 0.35, 0.8);
    s.Play(Marimba, 0, "d3", 0.9).Play(Marimba, 0.015, "eb3", 0.7).Room(0.08, 0.5);
}

void TargetExpired(Sketch& s) { s.Play(Pizzicato, 0, "d4", 0.4).Play(Pizzicato, 0.07, "a3", 0.35); }

void LevelUp(Sketch& s) {
    s.Air(0, 400, 1800, 0.5, 0.25).Run(Marimba, 0, 0.08, {"g4", "c5", "d5"}, 0.75);
    s.Chord(Brass, 0.25, {"c5", "e5", "g5"}, 0.55, 0.28).Chord(Bell, 0.25, {"c5", "e5", "g5"}, 0.5);
    s.Thump(0.25, 90, 0.25, 0.5).Room(0.2, 0.8);
}

void LevelDown(Sketch& s) {
    s.Run(Marimba, 0, 0.11, {"c5", "a4", "e4", "d4"}, 0.65).Play(Pizzicato, 0.33, "d4", 0.7).Room(0.15);
}

void HeartBeat(Sketch& s, double at, double level) {
    s.Thump(at, 84, 0.22, level).Thump(at + 0.17, 72, 0.26, 0.75 * level);
}

void HeartLost(Sketch& s) {
    HeartBeat(s, 0, 0.8);
    s.Run(Kalimba, 0.02, 0.15, {"g4", "d4"}, 0.7).Glide(0.05, 360, 200, 0.3, 0.15).Room(0.12);
}

void HeartLast(Sketch& s) {
    HeartBeat(s, 0, 0.9);
    HeartBeat(s, 0.62, 0.9);
    s.Run(Bell, 0.02, 0.62, {"a4", "a4"}, 0.6).Room(0.15);
}

void HeartsGone(Sketch& s) {
    s.Run(Kalimba, 0, 0.16, {"e5", "c5", "a4"}, 0.7);
    s.Chord(Marimba, 0.52, {"a3", "d4", "f4"}, 0.65).Chord(Flute, 0.52, {"a3", "d4", "f4"}, 0.3, 0.5);
    s.Thump(0.52, 66, 0.4, 0.8).Room(0.25, 0.9);
}

void HeartWon(Sketch& s) {
    HeartBeat(s, 0, 0.5);
    s.Run(Kalimba, 0.02, 0.15, {"d5", "a5"}, 0.7).Room(0.15);
}

// The count climbs towards GO, which answers with the chord that the ear expects.
void CountdownNote(Sketch& s, double at, const char* note) {
    s.Play(Marimba, at, note, 0.9)
        .Play(Bell, at, note, 0.6)
        .Play(Woodblock, at, "c5", 0.5)
        .Thump(at, 110, 0.16, 0.4);
}

void Countdown(Sketch& s, const char* note) {
    CountdownNote(s, 0, note);
    s.Room(0.12);
}

void CountdownGo(Sketch& s, double at) {
    s.Chord(Brass, at, {"c4", "g4", "c5", "e5"}, 0.6, 0.35).Chord(Marimba, at, {"c4", "g4", "c5", "e5"}, 0.8);
    s.Play(Bell, at, "c6", 0.6)
        .Play(Snap, at, "c5", 0.7)
        .Thump(at, 85, 0.3, 0.8)
        .Air(at + 0.03, 600, 2400, 0.4, 0.35, -0.5, 0.5)
        .Room(0.2, 0.8);
}

// 3, 2, 1, GO!
void WholeCountdown(Sketch& s) {
    CountdownNote(s, 0, "g4");
    CountdownNote(s, 1, "a4");
    CountdownNote(s, 2, "b4");
    CountdownGo(s, 3);
}

void LastSecondsTick(Sketch& s) { s.Play(Woodblock, 0, "c5", 0.8).Play(Marimba, 0, "e5", 0.6); }

void TimeUp(Sketch& s) {
    s.Run(Bell, 0, 0.17, {"g5", "g5", "g5"}, 0.6).Run(Marimba, 0, 0.17, {"g4", "g4", "g4"}, 0.8);
    s.Chord(Bell, 0.56, {"c4", "e4", "c5"}, 0.7).Chord(Marimba, 0.56, {"c4", "e4", "c5"}, 0.8);
    s.Thump(0.56, 70, 0.45, 0.8).Room(0.25, 1);
}

void ScoreCount(Sketch& s, int step) {
    s.PlayKey(Pizzicato, 0, ScaleKey(4 + step), 0.6).PlayKey(Kalimba, 0, ScaleKey(4 + step), 0.25);
}

void ScoreCounted(Sketch& s) {
    s.Chord(Kalimba, 0, {"c5", "e5", "g5"}, 0.7)
        .Play(Bell, 0.01, "c6", 0.5)
        .Thump(0, 100, 0.2, 0.4)
        .Room(0.18);
}

void Star(Sketch& s, int number) {
    const int key = ScaleKey(3 + number * 2);
    s.Air(0, 800, 2600, 0.3, 0.15).Play(Snap, 0.05, "c5", 0.3);
    s.PlayKey(Marimba, 0, key - 12, 0.6)
        .PlayKey(Bell, 0.06, key, 0.7)
        .PlayKey(Kalimba, 0.12, key + 12, 0.4)
        .Room(0.25, 0.9);
}

void Coin(Sketch& s) {
    s.Play(Rim, 0, "c5", 0.3).Run(Bell, 0, 0.05, {"d5", "a5", "g5"}, 0.55).Room(0.1, 0.5);
}

void RewardReveal(Sketch& s) {
    for (int step = 0; step < 11; ++step)
        s.PlayKey(Marimba, 0.065 * step, ScaleKey(step), 0.35 + 0.03 * step, 0.2, -0.5 + 0.1 * step);
    s.Air(0, 300, 2600, 0.85, 0.45, -0.5, 0.5);
    s.Chord(Bell, 0.8, {"c4", "g4", "e5", "c6"}, 0.75).Chord(Brass, 0.8, {"c4", "g4", "d5", "e5"}, 0.4, 0.5);
    s.Thump(0.8, 72, 0.4, 0.8).Play(Tambourine, 0.8, "c5", 0.4).Room(0.3, 1.2);
}

void NewBest(Sketch& s) {
    constexpr double step = 0.12;
    s.Run(Brass, 0, step, {"g4", "g4", "c5", "e5"}, 0.7, 0.1)
        .Run(Marimba, 0, step, {"g4", "g4", "c5", "e5"}, 0.8);
    s.Chord(Brass, 4 * step, {"d4", "g4", "b4", "d5"}, 0.6, 0.2);
    s.Chord(Brass, 6 * step, {"c4", "g4", "c5", "e5", "g5"}, 0.65, 0.7)
        .Chord(Bell, 6 * step, {"c5", "e5", "g5"}, 0.6);
    s.Thump(0, 80, 0.3, 0.6)
        .Thump(4 * step, 90, 0.3, 0.6)
        .Thump(6 * step, 68, 0.45, 0.9)
        .Play(Crash, 6 * step, "c5", 0.35)
        .Room(0.25, 1.1);
}

void Winner(Sketch& s) {
    constexpr double beat = 0.36;
    const auto together = [&](double at, Sketch::Notes notes, double seconds) {
        s.Chord(Brass, at, notes, 0.65, seconds).Chord(Marimba, at, notes, 0.6).Thump(at, 78, 0.35, 0.7);
    };
    s.Run(Brass, 0, beat / 3, {"g4", "g4", "g4"}, 0.6, 0.09).Run(Snare, 0, beat / 3, {"c5", "c5", "c5"}, 0.4);
    together(beat, {"c4", "g4", "c5"}, 0.3);
    together(2 * beat, {"f4", "a4", "d5"}, 0.15);
    together(2.5 * beat, {"g4", "b4", "d5", "f5"}, 0.15);
    together(3 * beat, {"c4", "g4", "c5", "e5"}, 0.95);
    s.Play(Crash, 3 * beat, "c5", 0.4)
        .Run(Bell, 3 * beat, 0.07, {"c5", "e5", "g5", "c6", "e6"}, 0.5)
        .Room(0.28, 1.2);
}

} // namespace

std::vector<Effect> GameEffects() {
    return Joined({
        InSteps("target-appears", {1, 2}, -26, TargetAppears),
        InSteps("hit-light", {1, 3}, -19, HitLight),
        InSteps("hit-firm", {1, 3, 5}, -17, HitFirm),
        InSteps("hit-strong", {1}, -15, HitStrong),
        InSteps("score-count", {1, 2, 3, 4, 5}, -25, ScoreCount),
        InSteps("star", {1, 2, 3}, -16, Star),
        {
            {"hit-bonus", -14, HitBonus},
            {"hit-avoid", -15, HitAvoid},
            {"target-expired", -25, TargetExpired},
            {"level-up", -14.5, LevelUp},
            {"level-down", -18, LevelDown},
            {"heart-lost", -16, HeartLost},
            {"heart-last", -16, HeartLast},
            {"hearts-gone", -15, HeartsGone},
            {"heart-won", -17, HeartWon},
            {"countdown-3", -16, [](Sketch& s) { Countdown(s, "g4"); }},
            {"countdown-2", -16, [](Sketch& s) { Countdown(s, "a4"); }},
            {"countdown-1", -16, [](Sketch& s) { Countdown(s, "b4"); }},
            {"countdown-go", -14, [](Sketch& s) { CountdownGo(s, 0); }},
            {"countdown", -14, WholeCountdown},
            {"last-seconds-tick", -21, LastSecondsTick},
            {"time-up", -14, TimeUp},
            {"score-counted", -17, ScoreCounted},
            {"coin", -18, Coin},
            {"reward-reveal", -14, RewardReveal},
            {"new-best", -14, NewBest},
            {"winner", -14, Winner},
        },
    });
}
