#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/ToggleState.h"

namespace Rhythm {

// What all kinds of notes get from their spawner.
class Note : public Component {
public:
    NoteItem noteItem;
    Ref<GameTimeController> gameTimeController;
    Ref<ToggleState> toggleState;
    bool autoMode = false; // it plays itself

    const NoteItem& GetNoteItem() const { return noteItem; }

protected:
    double playTime() const { return gameTimeController->currentPlayTime; }
    bool IsPressed() const { return autoMode || (toggleState && toggleState->IsOn()); }
};

} // namespace Rhythm
