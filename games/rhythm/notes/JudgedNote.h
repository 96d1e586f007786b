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

    Event<NoteEvent> Hit;
    Event<NoteEvent> Missed;

    bool AbleToHit() const { return !isJudged_ && secondsSinceDue_ > 0 && secondsSinceDue_ < hitTimeWindow; }

protected:
    void Judge(bool isHit, bool isOnHold = false) {
        isJudged_ = true;
        (isHit ? Hit : Missed).Raise({noteItem, isHit, playTime(), isOnHold});
    }

    bool isJudged_ = false;
    double secondsSinceDue_ = 0;
};

} // namespace Rhythm
