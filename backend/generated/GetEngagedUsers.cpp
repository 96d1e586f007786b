/*
 * Defines the text of the getEngagedUsers query and compiles its executor.
 */
#include "backend/generated/GetEngagedUsers.h"

#include "backend/graphql/OperationExecutor.h"

// Of the four variables, gameId alone is declared without an exclamation mark, so it may be null.
const Document GetEngagedUsersQuery::document {
    "query GetEngagedUsers($gameId: String, $since: Int!, $until: Int!, $limit: Int!) { "
    "getEngagedUsers(gameId: $gameId, since: $since, until: $until, limit: $limit) { __typename userId "
    "gameId numberOfRecordings numberOfRecordedDays } }"};

template struct OperationExecutor<GetEngagedUsersQuery>;
