#include "backend/generated/AdminGetGameSessionByLocalIds.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

const Document AdminGetGameSessionByLocalIdsQuery::document {
    "query AdminGetGameSessionByLocalIds($localIds: [String!]) { gameSessions(where: { localId: { in: "
    "$localIds } }) { __typename edges { __typename node { __typename ... AdminUISessionTableRow ... on "
    "GameSession { id } } } } }" ADMIN_UI_SESSION_TABLE_ROW,
    "1f789bc21d2b5cc50d7df33c87dc131e"};

template struct OperationExecutor<AdminGetGameSessionByLocalIdsQuery>;
