/*
 * Pairs a user and a game with a summary: the best score and two numbers of sessions. The score is
 * reached through an edge and a node, while the counts sit directly on their connections.
 */
#pragma once

#include "backend/generated/GameSessionConnection.h"
#include "backend/graphql/Document.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct GameSessionEntity;

struct GetUserBestScoreAndSessionsCount_Best_Edges_Node_GameSession {
    using Entity = GameSessionEntity;

    // Empty when the session has no score, which is different from a score of 0.
    std::optional<double> score;

    bool operator==(const GetUserBestScoreAndSessionsCount_Best_Edges_Node_GameSession&) const = default;
};

// The template GameSessionConnection has edges but no count, so the counts have structs of their
// own. Their typeName is still that of the schema's type.
struct GetUserBestScoreAndSessionsCount_Sessions_GameSessionConnection {
    static constexpr std::string_view typeName = "GameSessionConnection";

    std::int32_t count;

    bool operator==(const GetUserBestScoreAndSessionsCount_Sessions_GameSessionConnection&) const = default;
};

struct GetUserBestScoreAndSessionsCount_VisibleSessions_GameSessionConnection {
    static constexpr std::string_view typeName = "GameSessionConnection";

    std::int32_t count;

    bool operator==(
        const GetUserBestScoreAndSessionsCount_VisibleSessions_GameSessionConnection&) const = default;
};

struct GetUserBestScoreAndSessionsCountResult {
    // For a user without sessions in the game, nodes() is empty while the counts are 0; take no
    // first node unseen.
    GameSessionConnection<GetUserBestScoreAndSessionsCount_Best_Edges_Node_GameSession> best;
    GetUserBestScoreAndSessionsCount_Sessions_GameSessionConnection sessions;
    GetUserBestScoreAndSessionsCount_VisibleSessions_GameSessionConnection visibleSessions;

    bool operator==(const GetUserBestScoreAndSessionsCountResult&) const = default;
};

// A user's best score in a game, how many sessions there are, and how many with a video.
struct GetUserBestScoreAndSessionsCountQuery {
    using Result = GetUserBestScoreAndSessionsCountResult;
    static const Document document;

    std::string userId;
    std::string gameId;
};
