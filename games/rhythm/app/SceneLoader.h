#pragma once

#include "engine/async/Task.h"

#include <string>

namespace Rhythm {

// How the game changes scenes. A load goes on when whoever asked for it is destroyed by it.
class SceneLoader {
public:
    virtual ~SceneLoader() = default;

    virtual Task<void> LoadSceneAsync(std::string sceneName) = 0; // as the only scene
    virtual Task<void> ReloadSceneAsync() = 0;
};

// For the game as an application of its own.
class StandaloneSceneLoader : public SceneLoader {
public:
    Task<void> LoadSceneAsync(std::string sceneName) override;
    Task<void> ReloadSceneAsync() override;
};

} // namespace Rhythm
