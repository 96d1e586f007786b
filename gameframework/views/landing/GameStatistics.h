#pragma once

#include "engine/async/Task.h"
#include "foundation/catalogue/GameId.h"

#include <optional>

// What the backend knows of the player in one game.
struct GameStatistics {
    std::optional<double> bestScore;
    int sessions = 0;
    int sessionsWithVideo = 0;
};

Task<GameStatistics> FetchGameStatistics(GameId game);
