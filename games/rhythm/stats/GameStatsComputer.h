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

    int totalNotes = 0;

    void ResetStats();
    void ReceiveNoteEvent(const NoteEvent& event);

    GameStatsGrade GetGrade() const;
    GameStats GetGameStats() const;
    float GetNotesPercentage(int numOfNotes) const;
    float NoteScore() const { return totalNotes > 0 ? maxScore / float(totalNotes) : 0; }

protected:
    virtual std::string ComboText(int combo) const = 0;

private:
    struct Counts {
        float score = 0;
        int currentCombo = 0;
        int maxCombo = 0;
        int perfect = 0;
        int good = 0;
        int miss = 0;

        int hit() const { return perfect + good; }
    };

    void SetCombo(int combo);

    Counts counts_;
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
