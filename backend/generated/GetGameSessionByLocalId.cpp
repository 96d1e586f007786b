/*
 * Defines the query text that looks up one session by its localId, and compiles its executor.
 */
#include "backend/generated/GetGameSessionByLocalId.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// No order is given, so if several sessions share the localId, the text does not say which one
// comes back.
const Document GetGameSessionByLocalIdQuery::document {
    "query GetGameSessionByLocalId($localId: String!) { gameSessions(where: { localId: { equalTo: $localId } "
    "}, first: 1) { __typename edges { __typename node { __typename ... GameSessionTileInfo ... on "
    "GameSession { id } } } } }"
    + GameSessionTileInfo()};

template struct OperationExecutor<GetGameSessionByLocalIdQuery>;
