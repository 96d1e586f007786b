/*
 * Describes the variables of getRandomGameSessions and the flat rows it answers with, which come
 * as a plain list without edges.
 */
#pragma once

#include "backend/graphql/Document.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Not a GameSession node: createdBy is a plain string instead of an object with an objectId, and
// times are whole seconds instead of DateTime.
struct GetRandomGameSessions_GetRandomGameSessions_GameSessionData {
    static constexpr std::string_view typeName = "GameSessionData";

    std::string objectId;
    std::string gameId;
    std::string localId;
    std::string createdBy;
    std::int32_t startAt;
    std::int32_t endAt;
    // A required whole number, while GetUserBestScoreAndSessionsCount reads score as an optional
    // double.
    std::int32_t score;
    std::int32_t battleLeftScore;
    std::int32_t battleRightScore;
    std::int32_t duration;

    bool operator==(const GetRandomGameSessions_GetRandomGameSessions_GameSessionData&) const = default;
};

struct GetRandomGameSessionsResult {
    std::optional<std::vector<GetRandomGameSessions_GetRandomGameSessions_GameSessionData>>
        getRandomGameSessions;

    bool operator==(const GetRandomGameSessionsResult&) const = default;
};

// Some sessions of all users in a game. Times are Unix seconds.
struct GetRandomGameSessionsQuery {
    using Result = GetRandomGameSessionsResult;
    static const Document document;

    std::string gameId;
    std::int32_t since;
    std::int32_t until;
    std::int32_t limit;
};
