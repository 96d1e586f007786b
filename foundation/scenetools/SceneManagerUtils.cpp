/*
 * Logs the scene's name, then starts an additive load and hands its task straight to the caller.
 */
#include "foundation/scenetools/SceneManagerUtils.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"

Task<Ref<SceneObject>> SceneManagerUtils::LoadSceneAsyncWithLowerPriority(const std::string& sceneName) {
    Log(LogLevel::Line, "Loading scene with lower priority: " + sceneName);
    return World::Current().scenes.Load(sceneName, LoadMode::Additive);
}
