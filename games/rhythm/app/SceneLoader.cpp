/*
 * Loads a scene by name in place of the open ones.
 */
#include "games/rhythm/app/SceneLoader.h"

#include "engine/core/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

namespace Rhythm {

// Owns its copy of the name and uses no loader, so it does not depend on the loader's lifetime.
static Task<void> LoadAsOnlyScene(std::string sceneName) {
    co_await World::Current().scenes.Load(sceneName, LoadMode::Single);
}

Task<void> StandaloneSceneLoader::LoadSceneAsync(std::string sceneName) {
    return LoadAsOnlyScene(std::move(sceneName));
}

Task<void> StandaloneSceneLoader::ReloadSceneAsync() { return LoadSceneAsync(ActiveScene().name); }

} // namespace Rhythm
