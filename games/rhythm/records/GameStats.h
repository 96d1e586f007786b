#pragma once

namespace Rhythm {

enum class GameStatsGrade { S, A, B, C, D, E, F };

// The result of one play. Records store it by the names of its fields.
struct GameStats {
    int maxCombo = 0;
    int score = 0;
    float accuracy = 0; // percent
    GameStatsGrade grade = GameStatsGrade::S;
    int hit = 0;
    int miss = 0;
    int totalNotes = 0;
    int perfect = 0;
    int good = 0;
    float perfectPercent = 0;
    float goodPercent = 0;

    bool operator==(const GameStats&) const = default;
};

} // namespace Rhythm
