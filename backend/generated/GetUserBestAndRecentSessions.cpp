/*
 * Defines one query text that asks for a user's best session and recent sessions together, and
 * compiles its executor.
 */
#include "backend/generated/GetUserBestAndRecentSessions.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// The aliases best and recent let one request select gameSessions twice. The second test is "not
// false" rather than "true", which differs for a session whose hasVideo is unset.
const Document GetUserBestAndRecentSessionsQuery::document {
    "query GetUserBestAndRecentSessions($userId: ID!, $gameId: String!) { best: gameSessions(where: { "
    "createdBy: { have: { objectId: { equalTo: $userId } } }, gameId: { equalTo: $gameId } }, order: [ "
    "score_DESC ], first: 1) { __typename edges { __typename node { __typename ... GameSessionTileInfo ... "
    "on GameSession { id } } } } recent: gameSessions(where: { createdBy: { have: { objectId: { equalTo: "
    "$userId } } }, gameId: { equalTo: $gameId }, hasVideo: { notEqualTo: false } }, order: [ startAt_DESC "
    "]) { __typename edges { __typename node { __typename ... GameSessionTileInfo ... on GameSession { id } "
    "} } } }"
    + GameSessionTileInfo()};

template struct OperationExecutor<GetUserBestAndRecentSessionsQuery>;
