#include "backend/generated/GetGameSessionByLocalId.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

const Document GetGameSessionByLocalIdQuery::document {
    "query GetGameSessionByLocalId($localId: String!) { gameSessions(where: { localId: { equalTo: $localId } "
    "}, first: 1) { __typename edges { __typename node { __typename ... GameSessionTileInfo ... on "
    "GameSession { id } } } } }" GAME_SESSION_TILE_INFO,
    "a6acf53d9d9a8e5c029971765d479ffc"};

template struct OperationExecutor<GetGameSessionByLocalIdQuery>;
