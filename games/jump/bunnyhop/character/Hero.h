#pragma once

#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/ARGameCore.h"

namespace BunnyHop {

class BunnyHopCharacterGameStateController;

// The hero is at x = 1.1 x this x the place of the player, which is -0.5 at the left edge of the picture and
// 0.5 at the right: a column is a small step.
constexpr float steeringGain = 4.4f;
constexpr float steeringWidth = 1.1f;

// The character with all its abilities and looks, and what connects it to the first player's body.
BunnyHopCharacterGameStateController& AddHero(SceneObject& parent, ARGameCore& core);

} // namespace BunnyHop
