/*
 * Describes the variables of getEngagedUsers and its rows, which count a user's recordings and the
 * days with recordings.
 */
#pragma once

#include "backend/graphql/Document.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct GetEngagedUsers_GetEngagedUsers_UserRecordingStats {
    static constexpr std::string_view typeName = "UserRecordingStats";

    std::string userId;
    // Unlike the user's id, this may be missing from a row.
    std::optional<std::string> gameId;
    std::int32_t numberOfRecordings;
    std::int32_t numberOfRecordedDays;

    bool operator==(const GetEngagedUsers_GetEngagedUsers_UserRecordingStats&) const = default;
};

struct GetEngagedUsersResult {
    // A missing list and an empty one are different values and compare unequal.
    std::optional<std::vector<GetEngagedUsers_GetEngagedUsers_UserRecordingStats>> getEngagedUsers;

    bool operator==(const GetEngagedUsersResult&) const = default;
};

// The users with the most recordings, in one game or in all. Times are Unix seconds.
struct GetEngagedUsersQuery {
    using Result = GetEngagedUsersResult;
    static const Document document;

    std::optional<std::string> gameId;
    // GraphQL's Int has 32 bits with a sign, so 2147483647 is the last second that fits.
    std::int32_t since;
    std::int32_t until;
    std::int32_t limit;
};
