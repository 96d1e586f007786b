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

// Fails if nobody can be logged in. Any other answer without data counts as nothing played.
Task<GameStatistics> FetchGameStatistics(GameId game);
