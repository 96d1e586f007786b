/*
 * Defines the row of session fields that the admin queries select. Fragments.cpp builds the
 * GraphQL fragment from the same fields, so a change here changes the query text too.
 */
#pragma once

#include "engine/core/DateTime.h"

#include <optional>
#include <string>

// Declarations are enough here, as the entities are only named in aliases.
struct GameSessionEntity;
struct UserEntity;

// Named after one query, but part of each row that derives from the struct below.
struct AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_CreatedBy_User {
    using Entity = UserEntity;

    std::string objectId;

    bool operator==(
        const AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_CreatedBy_User&) const = default;
};

// What the admin console's tables show of a game session. The rows of several answers derive from it.
struct IAdminUISessionTableRow {
    using Entity = GameSessionEntity;
    using Fields = IAdminUISessionTableRow;

    std::string objectId;
    std::string localId;
    std::optional<AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_CreatedBy_User> createdBy;
    std::string gameId;
    std::optional<DateTime> startAt;
    std::optional<DateTime> endAt;
    std::optional<double> score;
    std::optional<double> battleLeftScore;
    std::optional<double> battleRightScore;
    std::optional<bool> hasVideo;
    std::optional<double> duration;

    bool operator==(const IAdminUISessionTableRow&) const = default;
};
