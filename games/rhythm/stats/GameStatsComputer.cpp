/*
 * Turns the judgements of a play into combo, score, counts and grade. An event updates the running
 * fields, from which percentages and grade are worked out on request. The number of notes has to
 * be set before the first event, since a hit adds its share of the maximum at once, and adds 0
 * while that number is 0.
 */
#include "games/rhythm/stats/GameStatsComputer.h"

#include "engine/core/Rounding.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/records/GameStats.h"

#include <array>

namespace Rhythm {

void GameStatsComputer::ResetStats() {
    ResetComboStats();
    ResetScore();
    ResetCounts();
}

void GameStatsComputer::ResetComboStats() {
    maxCombo = 0;
    ResetCurrentCombo();
}

void GameStatsComputer::SetCombo(int combo) {
    currentCombo = combo;
    maxCombo = std::max(maxCombo, combo);
    if (comboText)
        comboText->SetText(ComboText(combo));
}

void GameStatsComputer::ReceiveNoteEvent(const NoteEvent& event) {
    if (!event.hit) {
        ResetCurrentCombo();
        ++totalMiss;
        return;
    }
    SetCombo(currentCombo + 1);
    if (comboTextAnimator && comboTextAnimator->IsEnabled() && comboTextAnimator->object().IsActiveInScene())
        comboTextAnimator->SetTrigger(addComboTrigger);

    score += NoteScore();
    ++totalHit;
    ++(event.IsPerfect() ? totalPerfect : totalGood);
}

// No notes give 0 instead of a division by zero, and hence grade F with the default thresholds.
float GameStatsComputer::GetNotesPercentage(int numOfNotes) const {
    return totalNotes < 1 ? 0 : float(numOfNotes) / float(totalNotes) * 100;
}

GameStatsGrade GameStatsComputer::GetGrade() const {
    const std::array thresholds {
        gradeSThreshold, gradeAThreshold, gradeBThreshold, gradeCThreshold, gradeDThreshold, gradeEThreshold};
    // The index doubles as the enumerator, so the array has to follow GameStatsGrade from S down.
    // With 37 of 40 hit, 92.5 fails 97.5 but meets 92.5: index 1, an A.
    for (std::size_t grade = 0; grade < thresholds.size(); ++grade)
        if (GetNotesPercentage(totalHit) >= thresholds[grade])
            return GameStatsGrade(grade);
    return GameStatsGrade::F;
}

// The score is rounded only here: with 7 notes a hit adds about 14,285.71, and rounding each would
// let the error grow.
GameStats GameStatsComputer::GetGameStats() const {
    return {.maxCombo = maxCombo,
        .score = int(RoundHalfToEven(score)),
        .accuracy = GetNotesPercentage(totalHit),
        .grade = GetGrade(),
        .hit = totalHit,
        .miss = totalMiss,
        .totalNotes = totalNotes,
        .perfect = totalPerfect,
        .good = totalGood,
        .perfectPercent = GetNotesPercentage(totalPerfect),
        .goodPercent = GetNotesPercentage(totalGood)};
}

} // namespace Rhythm
