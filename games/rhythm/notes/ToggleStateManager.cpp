/*
 * Finds a note's switch, by lane alone if it has no direction, otherwise by lane and direction.
 */
#include "games/rhythm/notes/ToggleStateManager.h"

#include <stdexcept>

namespace Rhythm {

Ref<ToggleState> ToggleStateManager::GetToggleState(const NoteItem& note) const {
    const auto lane = std::size_t(note.targetLane);
    if (note.hitDirection == NoteHitDirection::Undefined)
        return lane < statesByLaneIndex.size() ? statesByLaneIndex[lane] : Ref<ToggleState>();
    if (note.hitDirection > NoteHitDirection::Right)
        throw std::out_of_range("hitDirection");

    // Undefined has no entry in these lists, so Up, with the value 1, is at index 0. Lanes other
    // than 0 and 1 use the chest's list.
    const std::size_t direction = std::size_t(note.hitDirection) - 1;
    if (lane == 0)
        return leftHandStatesByDirectionIndex.at(direction);
    if (lane == 1)
        return rightHandStatesByDirectionIndex.at(direction);
    return chestStatesByDirectionIndex.at(direction);
}

} // namespace Rhythm
