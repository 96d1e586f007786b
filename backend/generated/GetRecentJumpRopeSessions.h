/*
 * Pairs a user and a moment with the jump-rope sessions found for them. A session holds its times
 * and, one level deeper, the counts of its jump-rope info.
 */
#pragma once

#include "backend/generated/GameSessionConnection.h"
#include "backend/graphql/Document.h"
#include "engine/core/DateTime.h"

#include <optional>
#include <string>

// The aliases below need no more than the names of these two types, so declarations are enough.
struct GameSessionEntity;
struct JumpRopeGameInfoEntity;

struct GetRecentJumpRopeSessions_Recent_Edges_Node_JumpRopeInfo_JumpRopeGameInfo {
    using Entity = JumpRopeGameInfoEntity;

    std::string characterId0;
    // May be missing, unlike characterId0.
    std::optional<std::string> characterId1;
    double jumpCount;
    double calorie;

    bool operator==(
        const GetRecentJumpRopeSessions_Recent_Edges_Node_JumpRopeInfo_JumpRopeGameInfo&) const = default;
};

// The document also selects id, here and in jumpRopeInfo, but these structs have no member for it.
struct GetRecentJumpRopeSessions_Recent_Edges_Node_GameSession {
    using Entity = GameSessionEntity;

    std::optional<DateTime> startAt;
    std::optional<DateTime> endAt;
    // Test this before reading the counts: a session may come without it.
    std::optional<GetRecentJumpRopeSessions_Recent_Edges_Node_JumpRopeInfo_JumpRopeGameInfo> jumpRopeInfo;

    bool operator==(const GetRecentJumpRopeSessions_Recent_Edges_Node_GameSession&) const = default;
};

struct GetRecentJumpRopeSessionsResult {
    GameSessionConnection<GetRecentJumpRopeSessions_Recent_Edges_Node_GameSession> recent;

    bool operator==(const GetRecentJumpRopeSessionsResult&) const = default;
};

// A user's jump-rope sessions since a moment, newest first.
struct GetRecentJumpRopeSessionsQuery {
    using Result = GetRecentJumpRopeSessionsResult;
    static const Document document;

    std::string userId;
    DateTime since;
};
