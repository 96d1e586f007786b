#pragma once

#include "games/rhythm/app/SceneLoader.h"

#include <memory>
#include <string>

namespace Rhythm {

// All that differs between the game on its own and inside the host application.
struct ZUConfig {
    std::shared_ptr<SceneLoader> sceneLoader;
    bool isInsideZU = false;    // the welcome page has a way back
    bool enableDevMenu = false; // behind a long press on the welcome page
    std::string homeUISceneName;
    std::string musicGameRootPathForAddressable;
};

using ZUConfigPtr = std::shared_ptr<const ZUConfig>;

} // namespace Rhythm
