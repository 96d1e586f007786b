/*
 * Pairs a user, a list of games and a limit with the sessions found, in one list for all the
 * games.
 */
#pragma once

#include "backend/generated/GameSessionConnection.h"
#include "backend/generated/GameSessionTileInfo.h"
#include "backend/graphql/Document.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct GetUserGameSessionsByGameIds_UserGameSessions_Edges_Node_GameSession : IGameSessionTileInfo {
    bool operator==(
        const GetUserGameSessionsByGameIds_UserGameSessions_Edges_Node_GameSession&) const = default;
};

struct GetUserGameSessionsByGameIdsResult {
    GameSessionConnection<GetUserGameSessionsByGameIds_UserGameSessions_Edges_Node_GameSession>
        userGameSessions;

    bool operator==(const GetUserGameSessionsByGameIdsResult&) const = default;
};

// A user's sessions in some games, newest first.
struct GetUserGameSessionsByGameIdsQuery {
    using Result = GetUserGameSessionsByGameIdsResult;
    static const Document document;

    std::string userId;
    // The type [String]! means a required list whose elements may be null, hence the optional
    // inside the vector. For [String!] it is the other way round, as in GetUserRecordingStats.
    std::vector<std::optional<std::string>> gameIds;
    std::int32_t limit;
};
