#pragma once

#include "engine/scene/Scenes.h"

#include <map>

// The way to scenes whose content is downloaded when it is wanted. It knows those that it has loaded by their
// keys, which are their names.
class AddressableSceneLoader {
public:
    static AddressableSceneLoader& shared();

    // Refuses a scene that is loaded already, until it was unloaded here.
    Task<Ref<SceneObject>> LoadSceneAsync(std::string key, LoadMode loadMode);

    // Refuses a scene that was not loaded here. One that another scene has replaced can still be unloaded.
    Task<void> UnloadSceneAsync(std::string key);

    operator const CancellationToken&() const { return lifetime_; }

private:
    std::map<std::string, Task<Ref<SceneObject>>> loadSceneHandles_;
    Lifetime lifetime_;
};
