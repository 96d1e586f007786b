/*
 * Holds the query that finds sessions whose localId is in a list, and compiles its executor.
 */
#include "backend/generated/AdminGetGameSessionByLocalIds.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// The fragment that the query spreads must be defined in the same document, so its text is
// appended.
const Document AdminGetGameSessionByLocalIdsQuery::document {
    "query AdminGetGameSessionByLocalIds($localIds: [String!]) { gameSessions(where: { localId: { in: "
    "$localIds } }) { __typename edges { __typename node { __typename ... AdminUISessionTableRow ... on "
    "GameSession { id } } } } }"
    + AdminUISessionTableRow()};

template struct OperationExecutor<AdminGetGameSessionByLocalIdsQuery>;
