/*
 * Describes a query for game sessions by local id: the variable it takes, and the result as a
 * connection of table rows.
 */
#pragma once

#include "backend/generated/AdminUISessionTableRow.h"
#include "backend/generated/GameSessionConnection.h"
#include "backend/graphql/Document.h"

#include <optional>
#include <string>
#include <vector>

// Adds no fields to the shared row, and its comparison covers all those inherited.
struct AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_GameSession : IAdminUISessionTableRow {
    bool operator==(const AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_GameSession&) const = default;
};

struct AdminGetGameSessionByLocalIdsResult {
    GameSessionConnection<AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_GameSession> gameSessions;

    bool operator==(const AdminGetGameSessionByLocalIdsResult&) const = default;
};

// Sessions by the ids that devices gave them.
struct AdminGetGameSessionByLocalIdsQuery {
    using Result = AdminGetGameSessionByLocalIdsResult;
    static const Document document;

    // Nullable, like $localIds in the document.
    std::optional<std::vector<std::string>> localIds;
};
