#pragma once

#include "gameframework/ingame/ARGameCore.h"

// What every camera game stands on: the camera with its picture all over the screen, whoever finds players in
// it, sound, recordings, and the core. Everything lies below one object, which may wait inactive until
// somebody wants to play.
struct GameStageOptions {
    std::shared_ptr<ActivityBase> activity;
    int numberOfPlayers = 1;
};
ARGameCore& AddGameStage(SceneObject& game, const GameStageOptions& options);
