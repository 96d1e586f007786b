#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "games/rhythm/menu/GameModePageController.h"
#include "games/rhythm/menu/WelcomePageController.h"

namespace Rhythm {

void BuildMenuScene(SceneObject& scene);

// Its pages, for scenes that show only one.
WelcomePageController& AddWelcomePage(Canvas& screen);
GameModePageController& AddGameModePage(Canvas& screen);

} // namespace Rhythm
