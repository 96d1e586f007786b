/*
 * Registers the framework's own scenes by name; the two game-screen scenes share one builder and
 * differ only in the number passed to it.
 */
#include "gameframework/GameFrameworkScenes.h"

#include "engine/scene/Scenes.h"
#include "gameframework/ingame/GameScreensScene.h"
#include "gameframework/rewards/RewardsDemo.h"

void RegisterGameFrameworkScenes(Scenes& scenes) {
    scenes.Register("GameScreens", [](SceneObject& scene) { BuildGameScreensScene(scene, 1); });
    scenes.Register("GameScreensForTwo", [](SceneObject& scene) { BuildGameScreensScene(scene, 2); });
    scenes.Register("RewardsDemo", BuildRewardsDemo);
}
