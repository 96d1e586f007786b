/*
 * Defines the query text for a user's best session in a level, and compiles its executor.
 */
#include "backend/generated/GetUserBestLevelSession.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// Later sort keys break ties of earlier ones: of two sessions with score 100, the one with 3 stars
// beats the one with 2, whatever their durations.
const Document GetUserBestLevelSessionQuery::document {
    "query GetUserBestLevelSession($userId: ID!, $gameId: String!, $levelPath: String!, $endCauses: "
    "[String!]) { best: gameSessions(where: { createdBy: { have: { objectId: { equalTo: $userId } } }, "
    "gameId: { equalTo: $gameId }, endCause: { in: $endCauses }, levelPath: { equalTo: $levelPath } }, "
    "order: [ score_DESC, stars_DESC, duration_DESC, fruits_DESC ], first: 1) { __typename edges { "
    "__typename node { __typename ... GameSessionTileInfo ... on GameSession { id } } } } "
    "}"
    + GameSessionTileInfo()};

template struct OperationExecutor<GetUserBestLevelSessionQuery>;
