/*
 * Picks the template for a note item by its flags first and its hit direction last. The order of
 * the checks decides when several flags are set.
 */
#include "games/rhythm/spawning/NoteTemplateManager.h"

#include "engine/scene/Template.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/Note.h"

#include <stdexcept>

namespace Rhythm {

// Returns a reference to the member itself, which may be an empty template, so callers test it
// before use.
Template<Note>& NoteTemplateManager::GetNoteTemplate(const NoteItem& noteItem) {
    if (noteItem.isForCatchInPlace)
        return noteTemplateForCatchInPlace;
    if (noteItem.isAvoidNote)
        return noteTemplateForAvoid;
    // The crazy flag counts only on hold notes; without isHoldNote the direction decides.
    if (noteItem.isHoldNote)
        return noteItem.isCrazyNote ? noteTemplateForCrazy : noteTemplateForHold;
    switch (noteItem.hitDirection) {
    case NoteHitDirection::Undefined:
        return noteTemplateForSimple;
    case NoteHitDirection::Up:
        return noteTemplateForUp;
    case NoteHitDirection::Down:
        return noteTemplateForDown;
    case NoteHitDirection::Left:
        return noteTemplateForLeft;
    case NoteHitDirection::Right:
        return noteTemplateForRight;
    }
    throw std::runtime_error("unexpected direction value");
}

} // namespace Rhythm
