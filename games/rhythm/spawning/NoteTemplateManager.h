#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/Note.h"

namespace Rhythm {

// Knows what each note looks like.
class NoteTemplateManager : public Component {
public:
    // Set by the scene, as far as its beatmaps need them
    Template<Note> noteTemplateForSimple;
    Template<Note> noteTemplateForCatchInPlace;
    Template<Note> noteTemplateForHold;
    Template<Note> noteTemplateForAvoid;
    Template<Note> noteTemplateForUp;
    Template<Note> noteTemplateForDown;
    Template<Note> noteTemplateForLeft;
    Template<Note> noteTemplateForRight;
    Template<Note> noteTemplateForCrazy;

    Template<Note>& GetNoteTemplate(const NoteItem& noteItem);
};

} // namespace Rhythm
