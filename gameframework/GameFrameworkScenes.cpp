#include "gameframework/GameFrameworkScenes.h"

#include "engine/scene/Scenes.h"
#include "gameframework/ingame/GameScreensScene.h"

void RegisterGameFrameworkScenes(Scenes& scenes) {
    scenes.Register("GameScreens", [](SceneObject& scene) { BuildGameScreensScene(scene, 1); });
    scenes.Register("GameScreensForTwo", [](SceneObject& scene) { BuildGameScreensScene(scene, 2); });
}
