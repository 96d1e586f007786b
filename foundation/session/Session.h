#pragma once

#include "engine/core/DateTime.h"
#include "engine/storage/Json.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/session/VidirIrorGameMode.h"
#include "foundation/settings/JumpGameRecords.h"

#include <string>

// One game that was played. It begins with the first four fields; the game and its session controller fill
// in the others at the end.
class Session {
public:
    Session(GameId gameId, DateTime startTime, bool hasVideo);

    std::string localId; // made here; the backend has an id of its own
    GameId gameId;
    DateTime startTime;
    bool hasVideo;

    DateTime endTime;
    float score = 0;

    // Two players
    float leftPlayerScore = 0;
    float rightPlayerScore = 0;
    std::string overrideLeftPlayerName; // if one is to be shown
    std::string overrideRightPlayerName;
    bool leftIsLocal = false; // the left one plays on this device
    int numberOfPlayers = 0;
    int winnerIndex = 0;
    float winnerSurvivalTime = 0; // in seconds

    // The platformer
    std::string levelPath;
    float duration = 0;
    float stars = 0;
    int fruits = 0;
    BunnyHop::BunnyHopEndCause endCause = BunnyHop::BunnyHopEndCause::Unknown;

    // Pong
    bool isOpponentReplacedByComputer = false;
    VidirIrorGameMode vidirIrorGameMode = VidirIrorGameMode::Invalid;

    bool completed() const { return endCause == BunnyHop::BunnyHopEndCause::Finished; }
    Json analyticsProperties() const;
};

namespace BunnyHop {

// What the platformer has counted in its last level; it sets them. Null before that.
Json& GameplayAnalyticsProperties();

} // namespace BunnyHop
