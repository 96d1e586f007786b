#include "backend/generated/GetLeastEngagedUsers.h"

#include "backend/graphql/OperationExecutor.h"

const Document GetLeastEngagedUsersQuery::document {
    "query GetLeastEngagedUsers($gameId: String, $since: Int!, $until: Int!, $limit: Int!) { "
    "getLeastEngagedUsers(gameId: $gameId, since: $since, until: $until, limit: $limit) { __typename userId "
    "gameId numberOfRecordings numberOfRecordedDays } }",
    "8a61b875d46d4b7ae1a80aea49f2e687"};

template struct OperationExecutor<GetLeastEngagedUsersQuery>;
