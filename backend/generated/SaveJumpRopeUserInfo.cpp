#include "backend/generated/SaveJumpRopeUserInfo.h"

#include "backend/graphql/OperationExecutor.h"

const Document SaveJumpRopeUserInfoMutation::document {
    "mutation SaveJumpRopeUserInfo($userId: String!, $totalJumpCount: Float!, $totalJumpTime: Float!) { "
    "saveJumpRopeUserInfo(userId: $userId, totalJumpCount: $totalJumpCount, totalJumpTime: $totalJumpTime) { "
    "__typename totalJumpTimeDelta totalJumpCountDelta } }",
    "f815e8d14b60d0fc98333b4ef86dbe7c"};

template struct OperationExecutor<SaveJumpRopeUserInfoMutation>;
