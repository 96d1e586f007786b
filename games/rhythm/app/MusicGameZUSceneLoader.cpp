#include "games/rhythm/app/MusicGameZUSceneLoader.h"

#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/tiles/GameTile.h"
#include "games/rhythm/app/SceneLoader.h"

#include <string>

namespace Rhythm {

static Task<void> ReleaseIfHeld(std::string key) {
    AddressableSceneLoader& loader = AddressableSceneLoader::shared();
    if (loader.HoldsScene(key))
        co_await loader.UnloadSceneAsync(key);
}

// The host refuses a key that it holds: that of the scene to reload, or of the home scene since the last
// way home.
static Task<void> LoadThroughHost(std::string sceneName) {
    const std::string previous = ActiveScene().name;
    co_await ReleaseIfHeld(sceneName);
    co_await AddressableSceneLoader::shared().LoadSceneAsync(sceneName, LoadMode::Single);
    if (previous != sceneName)
        co_await ReleaseIfHeld(previous);
}

Task<void> MusicGameZUSceneLoader::LoadSceneAsync(std::string sceneName) {
    if (musicGameTile.prototype().isAddressable())
        return LoadThroughHost(std::move(sceneName));
    return StandaloneSceneLoader::LoadSceneAsync(std::move(sceneName));
}

} // namespace Rhythm
