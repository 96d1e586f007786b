#pragma once

namespace Rhythm {

enum class NoteHitDirection { Undefined, Up, Down, Left, Right };

// One note of a beatmap. Times are seconds from the start of the music.
struct NoteItem {
    float startTimestamp = 0;
    float endTimestamp = 0; // of a hold
    int targetLane = -1;    // -1: the layout has no lane for it
    NoteHitDirection hitDirection = NoteHitDirection::Undefined;
    bool hasNoteWithSameTiming = false;
    bool isAvoidNote = false;
    bool isForCatchInPlace = false;
    bool isHoldNote = false;
    bool isCrazyNote = false;
    float delayThresholdForPerfect = 0; // a hit that comes later is only Good

    bool operator==(const NoteItem&) const = default;
};

} // namespace Rhythm
