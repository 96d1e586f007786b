/*
 * Creates an in-place note and ties its events to the effects, the statistics and the key sound.
 * Hits and misses share one handler, as the event itself tells which it was. If no note could be
 * made, nothing is subscribed.
 */
#include "games/rhythm/spawning/TargetSpawner.h"

#include "engine/scene/Ref.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/InPlaceNote.h"
#include "games/rhythm/notes/NoteEvent.h"

namespace Rhythm {

void TargetSpawner::SpawnNote(const NoteItem& noteItem) {
    const Ref<InPlaceNote> note = CreateNote<InPlaceNote>(noteItem);
    if (!note)
        return;
    const auto handleJudgement = [this, note](const NoteEvent& event) {
        effectPlayer->PlayEffect(*note, event);
        Count(event);
    };
    note->Hit.Subscribe(*this, handleJudgement);
    note->Missed.Subscribe(*this, handleJudgement);
    note->SoundDue.Subscribe(
        *this, [this](double secondsLeft) { keySoundController->PlayKeySound(secondsLeft); });
}

} // namespace Rhythm
