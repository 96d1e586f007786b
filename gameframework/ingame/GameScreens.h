#pragma once

#include "foundation/catalogue/SetupInstructionType.h"
#include "gameframework/ingame/GameUIManager.h"

// Fills the manager's object with the usual screens.
void AddScreensTo(GameUIManager& manager, ARGameCore& core, SetupInstructionType body);

// The usual screens around a game that stands on a stage: players are set up, may stop, and see their result.
// Whoever manages the scene subscribes to what the players want then. A game may have a manager of its own.
template <class Manager = GameUIManager>
Manager& AddGameScreens(SceneObject& game, ARGameCore& core, SetupInstructionType body) {
    Manager* manager = nullptr;
    game.Add("GameScreens", [&](SceneObject& object) {
        manager = &object.Add<Manager>();
        AddScreensTo(*manager, core, body);
    });
    return *manager;
}
