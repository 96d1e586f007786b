#pragma once

#include "games/pong/simulation/SimulationState.h"

#include <variant>

// What a tick tells the scene. Synced events are told only once their tick is confirmed. The others are told
// as soon as they are predicted, and may turn out never to have happened.

namespace VidirIror {

struct EventVidirIrorBallStateChanged {
    VidirIrorBallState state;
    int player; // on whose side the ball is
    bool isPowerfulHit;

    bool operator==(const EventVidirIrorBallStateChanged&) const = default;
};

struct EventVidirIrorBallVisibilityChanged {
    bool shouldShow;

    bool operator==(const EventVidirIrorBallVisibilityChanged&) const = default;
};

struct EventVidirIrorBallHitPaddle {
    std::size_t paddleEntity;
    Fixed3 position;
    Fixed2 paddleVelocity;
    bool isPowerfulHit;

    bool operator==(const EventVidirIrorBallHitPaddle&) const = default;
};

struct EventVidirIrorBallIsPowerfulHitChanged {
    bool isPowerfulHit;

    bool operator==(const EventVidirIrorBallIsPowerfulHitChanged&) const = default;
};

struct EventVidirIrorGameStateChanged {
    VidirIrorGameState state;

    bool operator==(const EventVidirIrorGameStateChanged&) const = default;
};

struct EventVidirIrorGamePlayerScoreChanged {
    int player;
    int delta;

    bool operator==(const EventVidirIrorGamePlayerScoreChanged&) const = default;
};

struct EventVidirIrorGamePlayerGamePointsChanged {
    int player;
    int delta;

    bool operator==(const EventVidirIrorGamePlayerGamePointsChanged&) const = default;
};

using SimulationEvent = std::variant<EventVidirIrorBallStateChanged, EventVidirIrorBallVisibilityChanged,
    EventVidirIrorBallHitPaddle, EventVidirIrorBallIsPowerfulHitChanged, EventVidirIrorGameStateChanged,
    EventVidirIrorGamePlayerScoreChanged, EventVidirIrorGamePlayerGamePointsChanged>;

inline bool IsSynced(const SimulationEvent& event) {
    return !std::holds_alternative<EventVidirIrorBallVisibilityChanged>(event)
        && !std::holds_alternative<EventVidirIrorBallIsPowerfulHitChanged>(event);
}

} // namespace VidirIror
