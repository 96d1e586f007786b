#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/records/GameStats.h"

#include <string>

namespace Rhythm {

// Keeps score, combo and counts of a play. Both game modes count alike, and show their combo differently.
class GameStatsComputer : public Component {
public:
    static constexpr float maxScore = 100'000;
    static constexpr const char* addComboTrigger = "AddCombo";

    // Set by the scene
    Ref<Label> comboText;
    Ref<Animator> comboTextAnimator;
    double gradeSThreshold = 97.5; // percent of the notes
    double gradeAThreshold = 92.5;
    double gradeBThreshold = 85;
    double gradeCThreshold = 80;
    double gradeDThreshold = 70;
    double gradeEThreshold = 60;

    // Of the present play
    float score = 0;
    int currentCombo = 0;
    int maxCombo = 0;
    int totalNotes = 0;
    int totalHit = 0;
    int totalMiss = 0;
    int totalPerfect = 0;
    int totalGood = 0;

    void ResetStats(); // all but the number of notes
    void ResetComboStats();
    void ResetCurrentCombo() { SetCombo(0); }
    void ResetScore() { score = 0; }
    void ResetCounts() { totalHit = totalMiss = totalPerfect = totalGood = 0; }
    void ReceiveNoteEvent(const NoteEvent& event);

    GameStatsGrade GetGrade() const;
    GameStats GetGameStats() const;
    float GetNotesPercentage(int numOfNotes) const;
    float NoteScore() const { return totalNotes > 0 ? maxScore / float(totalNotes) : 0; }

protected:
    virtual std::string ComboText(int combo) const = 0;

private:
    void SetCombo(int combo);
};

class SlashStatsComputer : public GameStatsComputer {
protected:
    std::string ComboText(int combo) const override { return "x" + std::to_string(combo); }
};

class CatchStatsComputer : public GameStatsComputer {
protected:
    std::string ComboText(int combo) const override { return std::to_string(combo); }
};

} // namespace Rhythm
