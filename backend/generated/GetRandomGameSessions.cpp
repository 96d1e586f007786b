#include "backend/generated/GetRandomGameSessions.h"

#include "backend/graphql/OperationExecutor.h"

const Document GetRandomGameSessionsQuery::document {
    "query GetRandomGameSessions($gameId: String!, $since: Int!, $until: Int!, $limit: Int!) { "
    "getRandomGameSessions(gameId: $gameId, since: $since, until: $until, limit: $limit) { __typename "
    "objectId gameId localId createdBy startAt endAt score battleLeftScore battleRightScore duration } }",
    "0b6eae436a0d0cb700d00fa8a614e91b"};

template struct OperationExecutor<GetRandomGameSessionsQuery>;
