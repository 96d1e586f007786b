/*
 * Holds the query that finds sessions whose id is in a list, and compiles its executor.
 */
#include "backend/generated/AdminGetGameSessionBySessionIds.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// Without the appended fragment text, the spread in the query would name nothing.
const Document AdminGetGameSessionBySessionIdsQuery::document {
    "query AdminGetGameSessionBySessionIds($sessionIds: [ID!]) { gameSessions(where: { id: { in: $sessionIds "
    "} }) { __typename edges { __typename node { __typename ... AdminUISessionTableRow ... on GameSession { "
    "id } } } } }"
    + AdminUISessionTableRow()};

template struct OperationExecutor<AdminGetGameSessionBySessionIdsQuery>;
