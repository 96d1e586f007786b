#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/ToggleState.h"

#include <vector>

namespace Rhythm {

// Knows which switch each note waits for.
class ToggleStateManager : public Component {
public:
    // Set by the scene
    std::vector<Ref<ToggleState>> statesByLaneIndex; // for notes without a direction
    // Up, down, left, right
    std::vector<Ref<ToggleState>> leftHandStatesByDirectionIndex;
    std::vector<Ref<ToggleState>> rightHandStatesByDirectionIndex;
    std::vector<Ref<ToggleState>> chestStatesByDirectionIndex;

    // None for a lane that has none; std::out_of_range for a direction that has none.
    Ref<ToggleState> GetToggleState(const NoteItem& note) const;
};

} // namespace Rhythm
