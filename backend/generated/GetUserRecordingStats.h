/*
 * Describes the variables of getUserRecordingStats and its rows, which count recordings and days
 * by user and game.
 */
#pragma once

#include "backend/graphql/Document.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The same schema type as in GetEngagedUsers, with userCreatedAt selected in addition.
struct GetUserRecordingStats_GetUserRecordingStats_UserRecordingStats {
    static constexpr std::string_view typeName = "UserRecordingStats";

    std::string userId;
    // May be missing, so it cannot serve as a key for rows without a test.
    std::optional<std::string> gameId;
    std::int32_t userCreatedAt;
    std::int32_t numberOfRecordings;
    std::int32_t numberOfRecordedDays;

    bool operator==(const GetUserRecordingStats_GetUserRecordingStats_UserRecordingStats&) const = default;
};

struct GetUserRecordingStatsResult {
    std::optional<std::vector<GetUserRecordingStats_GetUserRecordingStats_UserRecordingStats>>
        getUserRecordingStats;

    bool operator==(const GetUserRecordingStatsResult&) const = default;
};

// How much users recorded, in each game and in all together. Times are Unix seconds.
struct GetUserRecordingStatsQuery {
    using Result = GetUserRecordingStatsResult;
    static const Document document;

    // An empty optional is no list at all, which differs from a list without ids.
    std::optional<std::vector<std::string>> userIds;
    std::optional<std::vector<std::string>> gameIds;
    std::int32_t since;
    std::int32_t until;
    // Has three states: true, false and not given.
    std::optional<bool> includeGlobalGameStats;
};
