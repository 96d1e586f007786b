/*
 * Creates crazy notes from the template that fits the note item and gives each one its item,
 * motion detector and game clock.
 */
#include "games/rhythm/spawning/CrazyNoteSpawner.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/CrazyNote.h"

namespace Rhythm {

double CrazyNoteSpawner::GetNoteSpawnTimeOffset(const NoteItem& noteItem) {
    const bool hasTemplate = bool(noteTemplateManager->GetNoteTemplate(noteItem));
    // The offset is the fade-in time of the note, or 0 when there is no template and so nothing to
    // fade in.
    return hasTemplate ? FadeInDurationOf<CrazyNote>(noteItem) : 0;
}

void CrazyNoteSpawner::SpawnNote(const NoteItem& noteItem) {
    const Template<Note>& noteTemplate = noteTemplateManager->GetNoteTemplate(noteItem);
    if (!noteTemplate) {
        Log(LogLevel::Error, "unexpected template()");
        return;
    }
    // Throws std::bad_cast if the template holds another kind of note.
    auto& note = dynamic_cast<CrazyNote&>(noteTemplate.Instantiate(object()));
    note.noteItem = noteItem;
    note.crazyMotionDetector = crazyMotionDetector;
    note.gameTimeController = gameTimeController;
}

} // namespace Rhythm
