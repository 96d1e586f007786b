#include "games/rhythm/spawning/CrazyNoteSpawner.h"

#include "engine/scene/SceneObject.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/CrazyNote.h"

namespace Rhythm {

// The template is known to be that of a crazy note: its fade-in was asked for.
void CrazyNoteSpawner::SpawnNote(const NoteItem& noteItem) {
    auto& note =
        dynamic_cast<CrazyNote&>(noteTemplateManager->GetNoteTemplate(noteItem).Instantiate(object()));
    note.noteItem = noteItem;
    note.crazyMotionDetector = crazyMotionDetector;
    note.gameTimeController = gameTimeController;
}

} // namespace Rhythm
