/*
 * Pairs a user and a game with two lists of sessions from a single request. Both use the tile
 * info, but as separate node types.
 */
#pragma once

#include "backend/generated/GameSessionConnection.h"
#include "backend/generated/GameSessionTileInfo.h"
#include "backend/graphql/Document.h"

#include <string>

struct GetUserBestAndRecentSessions_Best_Edges_Node_GameSession : IGameSessionTileInfo {
    bool operator==(const GetUserBestAndRecentSessions_Best_Edges_Node_GameSession&) const = default;
};

struct GetUserBestAndRecentSessions_Recent_Edges_Node_GameSession : IGameSessionTileInfo {
    bool operator==(const GetUserBestAndRecentSessions_Recent_Edges_Node_GameSession&) const = default;
};

struct GetUserBestAndRecentSessionsResult {
    // Holds one session at most, or none if the user has not played the game. It is chosen without
    // regard to videos, so it need not appear in recent.
    GameSessionConnection<GetUserBestAndRecentSessions_Best_Edges_Node_GameSession> best;
    GameSessionConnection<GetUserBestAndRecentSessions_Recent_Edges_Node_GameSession> recent;

    bool operator==(const GetUserBestAndRecentSessionsResult&) const = default;
};

// A user's best session in a game, and those with a video, newest first.
struct GetUserBestAndRecentSessionsQuery {
    using Result = GetUserBestAndRecentSessionsResult;
    static const Document document;

    std::string userId;
    std::string gameId;
};
