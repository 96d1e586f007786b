#include "foundation/scenetools/LoadSceneButton.h"

#include "engine/core/World.h"
#include "foundation/Logger.h"
#include "foundation/content/AddressableSceneLoader.h"

// The button goes with its scene. One that no loader knows needs no unloading: the next one replaces it.
static Task<void> ReplaceScene(std::string present, std::string next, bool isAddressable) {
    AddressableSceneLoader& loader = AddressableSceneLoader::shared();
    try {
        co_await loader.UnloadSceneAsync(present);
    } catch (const std::exception&) {
    }
    if (isAddressable)
        co_await loader.LoadSceneAsync(next, LoadMode::Single);
    else
        co_await World::Current().scenes.Load(next, LoadMode::Single);
}

void LoadSceneButton::LoadScene() const {
    Logger::Log(ActiveScene().name);
    Forget(ReplaceScene(ActiveScene().name, sceneName, isAddressable));
}
