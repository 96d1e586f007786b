#pragma once

#include "foundation/tiles/GameTile.h"

#include <functional>

class ARGameCore;

// The scene of one game, from its landing view to the summary and back. The game itself waits inactive until
// somebody wants to play.
//
//     BuildGameScene(scene, ReactionTile(), [](SceneObject& game) -> ARGameCore& {
//         ARGameCore& core = AddGameStage(game, {.activity = ReactionActivity()});
//         ...
//         return core;
//     });
void BuildGameScene(SceneObject& scene, const Template<GameTile>& tile,
    const std::function<ARGameCore&(SceneObject& game)>& fillGame);
