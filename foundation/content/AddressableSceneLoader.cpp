#include "foundation/content/AddressableSceneLoader.h"

#include "engine/content/ContentPackages.h"
#include "engine/core/World.h"

AddressableSceneLoader& AddressableSceneLoader::shared() {
    return World::Current().services.Get<AddressableSceneLoader>();
}

Task<Ref<SceneObject>> AddressableSceneLoader::LoadSceneAsync(std::string key, LoadMode loadMode) {
    const auto earlier = loadSceneHandles_.find(key);
    const auto isHeld = [](const AnyTask& load) {
        return load.IsRunning() || load.status() == TaskStatus::Succeeded;
    };
    if (earlier != loadSceneHandles_.end() && isHeld(earlier->second))
        throw std::runtime_error("Scene is loaded");
    const Task<Ref<SceneObject>> load = Packages().LoadScene(key, loadMode);
    loadSceneHandles_.insert_or_assign(key, load);
    co_return co_await load;
}

Task<void> AddressableSceneLoader::UnloadSceneAsync(std::string key) {
    const auto loaded = loadSceneHandles_.extract(key);
    if (!loaded)
        throw std::runtime_error("Scene is not loaded");
    if (loaded.mapped().status() != TaskStatus::Succeeded)
        co_return;
    if (const Ref<SceneObject> scene = loaded.mapped().result())
        scene->Destroy();
}
