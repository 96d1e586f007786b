/*
 * Pairs the parameters of a cloud function with its answer, which is a single optional text.
 */
#pragma once // not used by the application yet

#include "backend/graphql/Document.h"
#include "engine/storage/Json.h"

#include <optional>
#include <string>
#include <string_view>

struct GetSessionVideoUrl_CallCloudCode_CallCloudCodePayload {
    static constexpr std::string_view typeName = "CallCloudCodePayload";

    // Text can be missing at two levels: there may be no payload, or a payload without a result.
    // Test both before use.
    std::optional<std::string> result;

    bool operator==(const GetSessionVideoUrl_CallCloudCode_CallCloudCodePayload&) const = default;
};

struct GetSessionVideoUrlResult {
    std::optional<GetSessionVideoUrl_CallCloudCode_CallCloudCodePayload> callCloudCode;

    bool operator==(const GetSessionVideoUrlResult&) const = default;
};

// Where the video of a session is.
struct GetSessionVideoUrlMutation {
    using Result = GetSessionVideoUrlResult;
    static const Document document;

    Json inputParams;
};
