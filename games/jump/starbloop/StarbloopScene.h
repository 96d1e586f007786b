#pragma once

#include "engine/scene/SceneObject.h"

namespace FlappyJump {

class LevelController;

// A match without the screens around it.
LevelController& AddStarbloopMatch(SceneObject& game);

void BuildStarbloopScene(SceneObject& scene);
void BuildStarbloopDemo(SceneObject& scene); // two drawn players, match after match

} // namespace FlappyJump
