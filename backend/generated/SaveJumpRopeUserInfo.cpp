/*
 * Holds the text that passes a user's jump totals as arguments and asks back the two deltas; the
 * executor is instantiated here too.
 */
#include "backend/generated/SaveJumpRopeUserInfo.h"

#include "backend/graphql/OperationExecutor.h"

const Document SaveJumpRopeUserInfoMutation::document {
    "mutation SaveJumpRopeUserInfo($userId: String!, $totalJumpCount: Float!, $totalJumpTime: Float!) { "
    "saveJumpRopeUserInfo(userId: $userId, totalJumpCount: $totalJumpCount, totalJumpTime: $totalJumpTime) { "
    "__typename totalJumpTimeDelta totalJumpCountDelta } }"};

template struct OperationExecutor<SaveJumpRopeUserInfoMutation>;
