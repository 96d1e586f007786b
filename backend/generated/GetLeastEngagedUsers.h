/*
 * Describes the variables and rows of getLeastEngagedUsers, the counterpart of GetEngagedUsers.
 */
#pragma once

#include "backend/graphql/Document.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Has the same fields and typeName as the rows of GetEngagedUsers but is a separate type, so rows
// of the two answers neither convert to nor compare with each other.
struct GetLeastEngagedUsers_GetLeastEngagedUsers_UserRecordingStats {
    static constexpr std::string_view typeName = "UserRecordingStats";

    std::string userId;
    std::optional<std::string> gameId;
    std::int32_t numberOfRecordings;
    std::int32_t numberOfRecordedDays;

    bool operator==(const GetLeastEngagedUsers_GetLeastEngagedUsers_UserRecordingStats&) const = default;
};

struct GetLeastEngagedUsersResult {
    // Empty when the answer has no list, which is not the same as a list without users.
    std::optional<std::vector<GetLeastEngagedUsers_GetLeastEngagedUsers_UserRecordingStats>>
        getLeastEngagedUsers;

    bool operator==(const GetLeastEngagedUsersResult&) const = default;
};

// The users with the fewest recordings, in one game or in all. Times are Unix seconds.
struct GetLeastEngagedUsersQuery {
    using Result = GetLeastEngagedUsersResult;
    static const Document document;

    std::optional<std::string> gameId;
    std::int32_t since;
    std::int32_t until;
    std::int32_t limit;
};
