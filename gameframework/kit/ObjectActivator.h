#pragma once // not used by the application yet

#include "gameframework/ingame/ARGameCore.h"

// Shows or hides objects as the game goes on.
class ObjectActivator : public Component {
public:
    // Set by the scene
    Ref<ARGameCore> gameCore;
    bool targetsStartDisabled = false;
    std::vector<Ref<SceneObject>> targets;
    std::vector<ARGameCore::GameState> enabledStates; // in which they are shown, also if it is in both lists
    std::vector<ARGameCore::GameState> disabledStates;

    void GameStateChanged(ARGameCore::GameState newState);
    void SetTargetsActive(bool value);

protected:
    void OnCreated() override;
};
