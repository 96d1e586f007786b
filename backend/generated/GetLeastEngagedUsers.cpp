/*
 * Defines the text of the getLeastEngagedUsers query and compiles its executor.
 */
#include "backend/generated/GetLeastEngagedUsers.h"

#include "backend/graphql/OperationExecutor.h"

// Takes the same variables as GetEngagedUsers; the field asked for is what differs.
const Document GetLeastEngagedUsersQuery::document {
    "query GetLeastEngagedUsers($gameId: String, $since: Int!, $until: Int!, $limit: Int!) { "
    "getLeastEngagedUsers(gameId: $gameId, since: $since, until: $until, limit: $limit) { __typename userId "
    "gameId numberOfRecordings numberOfRecordedDays } }"};

template struct OperationExecutor<GetLeastEngagedUsersQuery>;
