/*
 * Releases a lane's notes in the order of time as the play clock reaches them. While playing, a
 * frame resumes at the stored index and hands the notes that have fallen due to the derived
 * class's SpawnNote, which builds them through CreateNote and reports judgements through Count.
 * Play and ResetState both rewind the index but leave the list loaded, so it can be played again.
 */
#include "games/rhythm/spawning/TargetGenerationCore.h"

#include "engine/core/Log.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/notes/ToggleState.h"

#include <fmt/format.h>

namespace Rhythm {

static constexpr double startOfSong = 1; // seconds in which notes are not late, but have had no time to come

void TargetGenerationCore::Play() {
    isPlaying_ = true;
    nextNoteIndex_ = 0;
}

void TargetGenerationCore::ResetState() {
    isPlaying_ = false;
    nextNoteIndex_ = 0;
}

void TargetGenerationCore::SpawnNoteIfNeeded() {
    if (!isPlaying_)
        return;
    const double now = gameTimeController->currentPlayTime;
    // Computed before the loop, so it holds for the whole walk: at time 0, notes for 1 and 2 with
    // an offset of 2.75 are 1.75 and 0.75 late, and both still spawn.
    const bool isFirstCall = now < startOfSong && nextNoteIndex_ == 0;
    try {
        for (; nextNoteIndex_ < notes_.size(); ++nextNoteIndex_) {
            const NoteItem& note = notes_[nextNoteIndex_];
            const double lateness = now - (note.startTimestamp - GetNoteSpawnTimeOffset(note));
            // The index stays on this note for the next frame. Those behind it are not looked at,
            // hence the need for sorted notes.
            if (lateness <= 0)
                return;
            if (isFirstCall || lateness < MinNoteTimeOffsetThreshold)
                SpawnNote(note);
        }
    } catch (...) {
        isPlaying_ = false; // or the same note would fail again in every frame
        throw;
    }
}

Ref<Note> TargetGenerationCore::CreateAnyNote(const NoteItem& noteItem) {
    const Template<Note>& noteTemplate = noteTemplateManager->GetNoteTemplate(noteItem);
    const Ref<ToggleState> toggleState = toggleStateManager->GetToggleState(noteItem);
    if (!noteTemplate || !toggleState) {
        Log(LogLevel::Error,
            fmt::format("unexpected template({}) or toggleState({})", noteTemplate ? "set" : "",
                toggleState ? "set" : ""));
        return {};
    }
    Note& note = noteTemplate.Instantiate(object());
    note.noteItem = noteItem;
    note.toggleState = toggleState;
    note.autoMode = autoMode;
    note.gameTimeController = gameTimeController;
    return note;
}

void TargetGenerationCore::Count(const NoteEvent& event) const {
    if (gameStatsController)
        gameStatsController->ReceiveNoteEvent(event);
}

} // namespace Rhythm
