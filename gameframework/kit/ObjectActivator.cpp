/*
 * Subscribes to the game's state when created, and shows or hides all targets as it changes. A
 * state that is in neither list leaves them as they are.
 */
#include "gameframework/kit/ObjectActivator.h"

#include <algorithm>

void ObjectActivator::OnCreated() {
    if (targetsStartDisabled)
        SetTargetsActive(false);
    gameCore->state.Subscribe(*this, [this](ARGameCore::GameState newState) { GameStateChanged(newState); });
}

void ObjectActivator::GameStateChanged(ARGameCore::GameState newState) {
    const auto contains = [&](const auto& states) {
        return std::find(states.begin(), states.end(), newState) != states.end();
    };
    // Hiding comes first, so that showing wins for a state in both lists.
    if (contains(disabledStates))
        SetTargetsActive(false);
    if (contains(enabledStates))
        SetTargetsActive(true);
}

void ObjectActivator::SetTargetsActive(bool value) {
    for (const Ref<SceneObject>& target : targets)
        target->SetActive(value);
}
