/*
 * Defines the query text for a user's jump-rope sessions from a given moment on, and compiles its
 * executor.
 */
#include "backend/generated/GetRecentJumpRopeSessions.h"

#include "backend/graphql/OperationExecutor.h"

// The game's id is fixed in the text, so it is no variable. There is no first argument either: the
// query itself sets no limit.
const Document GetRecentJumpRopeSessionsQuery::document {
    "query GetRecentJumpRopeSessions($userId: ID!, $since: DateTime!) { recent: gameSessions(where: { "
    "createdBy: { have: { objectId: { equalTo: $userId } } }, gameId: { equalTo: \"skipnik\" }, startAt: { "
    "greaterThanOrEqualTo: $since } }, order: [ startAt_DESC ]) { __typename edges { __typename node { "
    "__typename startAt endAt jumpRopeInfo { __typename characterId0 characterId1 jumpCount calorie ... on "
    "JumpRopeGameInfo { id } } ... on GameSession { id } } } } }"};

template struct OperationExecutor<GetRecentJumpRopeSessionsQuery>;
