#pragma once

#include "engine/async/Event.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/NoteEvent.h"

namespace Rhythm {

// The base of the notes that are hit or missed. Each can be hit in the moments after its time, and only then:
// a camera is always late.
class JudgedNote : public Note {
public:
    float hitTimeWindow = 0.4f; // set by the template

    // Comes shortly before the note's time, with the seconds that are left, for no sound is heard at once.
    Event<double> SoundDue;
    Event<NoteEvent> Hit;
    Event<NoteEvent> Missed;

    bool AbleToHit() const { return !isJudged_ && secondsSinceDue_ > 0 && secondsSinceDue_ < hitTimeWindow; }

protected:
    void AnnounceSound() {
        static constexpr double longestSoundDelay = 0.12;
        const double secondsLeft = noteItem.startTimestamp - playTime();
        if (isSoundAnnounced_ || secondsLeft > longestSoundDelay)
            return;
        isSoundAnnounced_ = true;
        SoundDue.Raise(secondsLeft);
    }

    void Judge(bool isHit, bool isOnHold = false) {
        isJudged_ = true;
        (isHit ? Hit : Missed).Raise({noteItem, isHit, playTime(), isOnHold});
    }

    bool isJudged_ = false;
    double secondsSinceDue_ = 0;

private:
    bool isSoundAnnounced_ = false;
};

} // namespace Rhythm
