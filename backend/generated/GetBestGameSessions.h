/*
 * Pairs the variables of a request for a game's top-scoring sessions with the type of its answer.
 * The rows are reached through best.nodes(), which leaves out edges without a node.
 */
#pragma once

#include "backend/generated/AdminUISessionTableRow.h"
#include "backend/generated/GameSessionConnection.h"
#include "backend/graphql/Document.h"
#include "engine/core/DateTime.h"

#include <cstdint>
#include <string>

struct GetBestGameSessions_Best_Edges_Node_GameSession : IAdminUISessionTableRow {
    bool operator==(const GetBestGameSessions_Best_Edges_Node_GameSession&) const = default;
};

struct GetBestGameSessionsResult {
    // Named after the alias in the document, not after the field gameSessions behind it.
    GameSessionConnection<GetBestGameSessions_Best_Edges_Node_GameSession> best;

    bool operator==(const GetBestGameSessionsResult&) const = default;
};

// The best sessions of all users in a game.
struct GetBestGameSessionsQuery {
    using Result = GetBestGameSessionsResult;
    static const Document document;

    std::string gameId;
    DateTime since;
    DateTime until;
    std::int32_t limit;
};
