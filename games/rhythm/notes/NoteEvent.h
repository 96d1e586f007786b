#pragma once

#include "games/rhythm/beatmap/NoteItem.h"

namespace Rhythm {

// How a note was judged.
struct NoteEvent {
    NoteItem item;
    bool hit = false;
    double timestamp = 0; // on the play clock
    bool isAssociatedWithHoldNote = false;

    double HitTimeDelay() const { return hit ? timestamp - item.startTimestamp : 0; }
    bool IsPerfect() const { return hit && HitTimeDelay() < item.delayThresholdForPerfect; }
    bool IsGood() const { return hit && !IsPerfect(); }
};

struct HoldNoteEvent {
    NoteItem item;
    float hitPercent = 0; // the share of its time that it was held, from 0 to 1
};

} // namespace Rhythm
