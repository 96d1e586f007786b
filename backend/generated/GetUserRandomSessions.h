/*
 * Pairs the parameters of a cloud function with its answer. Although several sessions are meant,
 * the answer is a single text.
 */
#pragma once // not used by the application yet

#include "backend/graphql/Document.h"
#include "engine/storage/Json.h"

#include <optional>
#include <string>
#include <string_view>

struct GetUserRandomSessions_CallCloudCode_CallCloudCodePayload {
    static constexpr std::string_view typeName = "CallCloudCodePayload";

    // Not split into sessions here: whoever reads it has to parse the text, after testing that it
    // is there.
    std::optional<std::string> result;

    bool operator==(const GetUserRandomSessions_CallCloudCode_CallCloudCodePayload&) const = default;
};

struct GetUserRandomSessionsResult {
    std::optional<GetUserRandomSessions_CallCloudCode_CallCloudCodePayload> callCloudCode;

    bool operator==(const GetUserRandomSessionsResult&) const = default;
};

// Some sessions of a user that have videos.
struct GetUserRandomSessionsMutation {
    using Result = GetUserRandomSessionsResult;
    static const Document document;

    Json inputParams;
};
