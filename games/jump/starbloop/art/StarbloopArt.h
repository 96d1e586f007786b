#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "gameframework/ingame/ARGameCore.h"

namespace FlappyJump {

class Bird;

// The pylons, the moon rock, the planets and the sounds.
void AddGameAssets(SceneObject& parent);

// Turns the camera's picture into a night sky, and hides what lies beyond its edges.
void AddNight(SceneObject& parent, ARGameCore& core);

Template<Bird> BirdTemplate();

} // namespace FlappyJump
