#pragma once

#include "foundation/catalogue/SetupInstructionType.h"

class ARGameCore;
class GameUIManager;
class SceneObject;

// The usual screens around a game that stands on a stage: players are set up, may stop, and see their result.
// Whoever manages the scene subscribes to what the players want then.
GameUIManager& AddGameScreens(SceneObject& game, ARGameCore& core, SetupInstructionType body);
