/*
 * Describes a query for game sessions by backend id: a list of ids goes in, and a connection of
 * table rows comes out.
 */
#pragma once

#include "backend/generated/AdminUISessionTableRow.h"
#include "backend/generated/GameSessionConnection.h"
#include "backend/graphql/Document.h"

#include <optional>
#include <string>
#include <vector>

// A distinct type for this query's rows, though its fields are just the inherited ones.
struct AdminGetGameSessionBySessionIds_GameSessions_Edges_Node_GameSession : IAdminUISessionTableRow {
    bool operator==(
        const AdminGetGameSessionBySessionIds_GameSessions_Edges_Node_GameSession&) const = default;
};

struct AdminGetGameSessionBySessionIdsResult {
    GameSessionConnection<AdminGetGameSessionBySessionIds_GameSessions_Edges_Node_GameSession> gameSessions;

    bool operator==(const AdminGetGameSessionBySessionIdsResult&) const = default;
};

// Sessions by the ids that the backend gave them.
struct AdminGetGameSessionBySessionIdsQuery {
    using Result = AdminGetGameSessionBySessionIdsResult;
    static const Document document;

    // The list may be absent, but its ids may not be null, as [ID!] says.
    std::optional<std::vector<std::string>> sessionIds;
};
