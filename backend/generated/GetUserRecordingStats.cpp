#include "backend/generated/GetUserRecordingStats.h"

#include "backend/graphql/OperationExecutor.h"

const Document GetUserRecordingStatsQuery::document {
    "query GetUserRecordingStats($userIds: [String!], $gameIds: [String!], $since: Int!, $until: Int!, "
    "$includeGlobalGameStats: Boolean) { getUserRecordingStats(userIds: $userIds, gameIds: $gameIds, since: "
    "$since, until: $until, includeGlobalGameStats: $includeGlobalGameStats) { __typename userId gameId "
    "userCreatedAt numberOfRecordings numberOfRecordedDays } }",
    "82bbe7e3bb87434538c6a473de317431"};

template struct OperationExecutor<GetUserRecordingStatsQuery>;
