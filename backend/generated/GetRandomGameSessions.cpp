/*
 * Defines the text of the getRandomGameSessions query and compiles its executor.
 */
#include "backend/generated/GetRandomGameSessions.h"

#include "backend/graphql/OperationExecutor.h"

// The game is required here (String!), whereas the queries about engaged users accept none.
const Document GetRandomGameSessionsQuery::document {
    "query GetRandomGameSessions($gameId: String!, $since: Int!, $until: Int!, $limit: Int!) { "
    "getRandomGameSessions(gameId: $gameId, since: $since, until: $until, limit: $limit) { __typename "
    "objectId gameId localId createdBy startAt endAt score battleLeftScore battleRightScore duration } }"};

template struct OperationExecutor<GetRandomGameSessionsQuery>;
