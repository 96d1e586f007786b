/*
 * Describes the mutation's three variables and its answer, which stays in the result, for the
 * payload names no Entity to put into the store.
 */
#pragma once

#include "backend/graphql/Document.h"

#include <string>
#include <string_view>

struct SaveJumpRopeUserInfo_SaveJumpRopeUserInfo_SaveJumpRopeUserInfoResult {
    static constexpr std::string_view typeName = "SaveJumpRopeUserInfoResult";

    double totalJumpTimeDelta;
    double totalJumpCountDelta;

    bool operator==(
        const SaveJumpRopeUserInfo_SaveJumpRopeUserInfo_SaveJumpRopeUserInfoResult&) const = default;
};

struct SaveJumpRopeUserInfoResult {
    // Not optional: an answer without this member, or without one of its deltas, throws
    // MissingValueError.
    SaveJumpRopeUserInfo_SaveJumpRopeUserInfo_SaveJumpRopeUserInfoResult saveJumpRopeUserInfo;

    bool operator==(const SaveJumpRopeUserInfoResult&) const = default;
};

// Saves the totals of a jump-rope player, and tells what this device lacks of them.
struct SaveJumpRopeUserInfoMutation {
    using Result = SaveJumpRopeUserInfoResult;
    static const Document document;

    std::string userId;
    double totalJumpCount;
    double totalJumpTime;
};
