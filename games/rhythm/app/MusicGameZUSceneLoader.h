#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Template.h"
#include "games/rhythm/app/SceneLoader.h"

#include <string>

class GameTile;

namespace Rhythm {

// For the game inside the host application. If its tile is downloadable content, scenes go through the
// host's loader, which holds a key for each until it is released.
class MusicGameZUSceneLoader : public StandaloneSceneLoader {
public:
    Template<GameTile> musicGameTile;

    Task<void> LoadSceneAsync(std::string sceneName) override;
};

} // namespace Rhythm
