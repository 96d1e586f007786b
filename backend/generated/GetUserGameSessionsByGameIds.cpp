/*
 * Defines the query text for a user's newest sessions across a set of games, and compiles its
 * executor.
 */
#include "backend/generated/GetUserGameSessionsByGameIds.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// The limit holds for all games together: with a limit of 10, ten newer sessions of one game leave
// no room for another.
const Document GetUserGameSessionsByGameIdsQuery::document {
    "query GetUserGameSessionsByGameIds($userId: ID!, $gameIds: [String]!, $limit: Int!) { userGameSessions: "
    "gameSessions(where: { createdBy: { have: { objectId: { equalTo: $userId } } }, gameId: { in: $gameIds } "
    "}, order: [ startAt_DESC ], first: $limit) { __typename edges { __typename node { __typename ... "
    "GameSessionTileInfo ... on GameSession { id } } } } }"
    + GameSessionTileInfo()};

template struct OperationExecutor<GetUserGameSessionsByGameIdsQuery>;
