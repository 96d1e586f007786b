/*
 * Pairs a localId with the answer to its lookup. When nothing matches, gameSessions.nodes() is
 * empty, so callers must test that before taking the first session.
 */
#pragma once

#include "backend/generated/GameSessionConnection.h"
#include "backend/generated/GameSessionTileInfo.h"
#include "backend/graphql/Document.h"

#include <string>

// Adds no fields to the tile info; equality is therefore that of the base.
struct GetGameSessionByLocalId_GameSessions_Edges_Node_GameSession : IGameSessionTileInfo {
    bool operator==(const GetGameSessionByLocalId_GameSessions_Edges_Node_GameSession&) const = default;
};

struct GetGameSessionByLocalIdResult {
    GameSessionConnection<GetGameSessionByLocalId_GameSessions_Edges_Node_GameSession> gameSessions;

    bool operator==(const GetGameSessionByLocalIdResult&) const = default;
};

// The session with an id that this device gave it.
struct GetGameSessionByLocalIdQuery {
    using Result = GetGameSessionByLocalIdResult;
    static const Document document;

    std::string localId;
};
