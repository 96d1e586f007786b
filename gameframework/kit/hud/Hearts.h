#pragma once

#include "engine/scene/Template.h"

class ARGameCore;
class DynamicHeartsHealthBarController;
class HealthController;

// Lives at the upper right of the screen. A lost heart is heard, and leaves its shadow behind.
namespace Hud {

// With "Game over", and the end of the music and then of the game, when the last one is lost.
HealthController& AddHearts(SceneObject& game, ARGameCore& core, int count = 3);

// In the world, 0.3 for each heart, at the height of the other panels. Its rule says how many, and where.
Template<DynamicHeartsHealthBarController> HeartsBar();

// The words over a veil. They pop in when the object is activated.
SceneObject& AddGameOver(SceneObject& game);

} // namespace Hud
