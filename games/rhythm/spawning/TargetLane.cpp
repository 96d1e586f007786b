/*
 * Sends lane notes and hold notes towards this object, and wires their events to effects, key
 * sounds and statistics. The latest hold note is remembered, and lane notes that spawn after it
 * are offered to it for association, so a hold has to precede its lane notes in the list.
 */
#include "games/rhythm/spawning/TargetLane.h"

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/HoldNote.h"
#include "games/rhythm/notes/LaneNote.h"
#include "games/rhythm/notes/NoteEvent.h"

namespace Rhythm {

void TargetLane::SpawnNote(const NoteItem& noteItem) {
    if (noteItem.isHoldNote && !noteItem.isAvoidNote) { // what is avoided cannot be held
        latestHoldNoteForAssociation_ = SpawnHoldNote(noteItem);
        return;
    }
    const Ref<LaneNote> note = SpawnLaneNote(noteItem, gameTimeController->currentPlayTime);
    if (note && latestHoldNoteForAssociation_)
        latestHoldNoteForAssociation_->AssociateLaneNoteIfPossible(*note);
}

Ref<LaneNote> TargetLane::SpawnLaneNote(const NoteItem& noteItem, double currentTime) {
    const Ref<LaneNote> note = CreateNote<LaneNote>(noteItem);
    if (!note)
        return {};
    note->speed = noteMoveSpeed;
    note->direction = noteMoveDirection;
    // Taken from the time really left, not from laneLength, so a late spawn starts nearer: at
    // speed 2 with 2.7 s left, 5.4 units before the bar instead of 5.5.
    note->targetMoveDistance = noteMoveSpeed * float(noteItem.startTimestamp - currentTime);
    note->transform().SetLocalPosition(-noteMoveDirection * note->targetMoveDistance);

    const auto handleJudgement = [this, note](const NoteEvent& event) {
        effectPlayer->PlayEffect(*note, event);
        Count(event);
    };
    note->Hit.Subscribe(*this, handleJudgement);
    note->Missed.Subscribe(*this, handleJudgement);
    if (!noteItem.isAvoidNote)
        note->SoundDue.Subscribe(
            *this, [this](double secondsLeft) { keySoundController->PlayKeySound(secondsLeft); });
    noteSpawned.Raise(noteItem);
    return note;
}

Ref<HoldNote> TargetLane::SpawnHoldNote(const NoteItem& noteItem) {
    const Ref<HoldNote> note = CreateNote<HoldNote>(noteItem);
    if (!note)
        return {};
    note->speed = noteMoveSpeed;
    note->moveDirection = noteMoveDirection;

    note->StartedTouchingBar.Subscribe(
        *this, [this, note] { effectPlayer->PlayHoldNoteStartTouchingBarEffect(*note); });
    note->HoldStarted.Subscribe(*this, [this, note] { effectPlayer->PlayHoldStartEffect(*note); });
    note->HoldStopped.Subscribe(*this, [this] { effectPlayer->StopHoldEffect(); });
    // Finished plays an effect but does not reach Count, so the hold itself adds neither a hit nor
    // a miss; its lane notes do.
    note->Finished.Subscribe(
        *this, [this, note](const HoldNoteEvent& event) { effectPlayer->PlayEffect(*note, event); });
    noteSpawned.Raise(noteItem);
    return note;
}

} // namespace Rhythm
