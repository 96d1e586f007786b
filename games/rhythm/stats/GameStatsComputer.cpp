#include "games/rhythm/stats/GameStatsComputer.h"

#include "engine/core/Rounding.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/records/GameStats.h"

#include <array>

namespace Rhythm {

void GameStatsComputer::ResetStats() {
    counts_ = {};
    SetCombo(0);
}

void GameStatsComputer::SetCombo(int combo) {
    counts_.currentCombo = combo;
    counts_.maxCombo = std::max(counts_.maxCombo, combo);
    if (comboText)
        comboText->SetText(ComboText(combo));
}

void GameStatsComputer::ReceiveNoteEvent(const NoteEvent& event) {
    if (!event.hit) {
        SetCombo(0);
        ++counts_.miss;
        return;
    }
    SetCombo(counts_.currentCombo + 1);
    if (comboTextAnimator && comboTextAnimator->IsEnabled() && comboTextAnimator->object().IsActiveInScene())
        comboTextAnimator->SetTrigger(addComboTrigger);
    counts_.score += NoteScore();
    if (event.IsPerfect())
        ++counts_.perfect;
    else
        ++counts_.good;
}

float GameStatsComputer::GetNotesPercentage(int numOfNotes) const {
    return totalNotes < 1 ? 0 : float(numOfNotes) / float(totalNotes) * 100;
}

GameStatsGrade GameStatsComputer::GetGrade() const {
    const std::array thresholds {
        gradeSThreshold, gradeAThreshold, gradeBThreshold, gradeCThreshold, gradeDThreshold, gradeEThreshold};
    for (std::size_t grade = 0; grade < thresholds.size(); ++grade)
        if (GetNotesPercentage(counts_.hit()) >= thresholds[grade])
            return GameStatsGrade(grade);
    return GameStatsGrade::F;
}

GameStats GameStatsComputer::GetGameStats() const {
    return {.maxCombo = counts_.maxCombo,
        .score = int(RoundHalfToEven(counts_.score)),
        .accuracy = GetNotesPercentage(counts_.hit()),
        .grade = GetGrade(),
        .hit = counts_.hit(),
        .miss = counts_.miss,
        .totalNotes = totalNotes,
        .perfect = counts_.perfect,
        .good = counts_.good,
        .perfectPercent = GetNotesPercentage(counts_.perfect),
        .goodPercent = GetNotesPercentage(counts_.good)};
}

} // namespace Rhythm
