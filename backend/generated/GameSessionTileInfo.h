#pragma once

#include "engine/core/DateTime.h"

#include <optional>
#include <string>

struct GameSessionEntity;
struct UserEntity;

struct CreateGameSession_CreateGameSession_GameSession_CreatedBy_User {
    using Entity = UserEntity;

    std::string objectId;

    bool operator==(const CreateGameSession_CreateGameSession_GameSession_CreatedBy_User&) const = default;
};

// What players see of a game session. The rows of several answers derive from it.
struct IGameSessionTileInfo {
    using Entity = GameSessionEntity;
    using Fields = IGameSessionTileInfo;

    std::string objectId;
    std::string localId;
    std::optional<CreateGameSession_CreateGameSession_GameSession_CreatedBy_User> createdBy;
    std::string gameId;
    std::optional<DateTime> startAt;
    std::optional<DateTime> endAt;
    std::optional<double> score;
    std::optional<double> battleLeftScore;
    std::optional<double> battleRightScore;
    std::optional<bool> hasVideo;
    std::optional<std::string> levelPath;
    std::optional<double> duration;
    std::optional<std::string> endCause;
    std::optional<double> fruits;
    std::optional<double> stars;

    bool operator==(const IGameSessionTileInfo&) const = default;
};
