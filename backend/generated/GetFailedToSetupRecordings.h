/*
 * Describes the variables of getFailedToSetupRecordings and its rows, which tell whose recording
 * it was, how it ended and where it can be downloaded.
 */
#pragma once

#include "backend/graphql/Document.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData {
    static constexpr std::string_view typeName = "SetupRecordingData";

    std::string userId;
    std::string localId;
    // Required in a row, although the query's own gameId may be left empty: an answer about
    // several games still tells them apart.
    std::string gameId;
    std::string gameName;
    // A whole number of seconds, while duration can hold a fraction.
    std::int32_t startAt;
    double duration;
    std::string endCause;
    std::string appVersion;
    std::string downloadUrl;

    bool operator==(
        const GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData&) const = default;
};

struct GetFailedToSetupRecordingsResult {
    // Test the optional before walking the rows, since the answer may hold no list.
    std::optional<std::vector<GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData>>
        getFailedToSetupRecordings;

    bool operator==(const GetFailedToSetupRecordingsResult&) const = default;
};

// Recordings of games that ended before they began. Times are Unix seconds.
struct GetFailedToSetupRecordingsQuery {
    using Result = GetFailedToSetupRecordingsResult;
    static const Document document;

    std::optional<std::string> gameId;
    std::int32_t since;
    std::int32_t until;
    std::int32_t limit;
};
