#pragma once

#include "games/drills/melee/sword/SlayAttackUtils.h"

class SceneObject;

namespace Game::SlayAttack {

class CharacterController;

// The knight or a raider, on an object that is being built: a toy with its moves, equipment and hit areas.
CharacterController& BuildPaladin(SceneObject& object, CharacterRole role);

} // namespace Game::SlayAttack
