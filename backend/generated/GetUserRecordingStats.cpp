/*
 * Defines the text of the getUserRecordingStats query and compiles its executor.
 */
#include "backend/generated/GetUserRecordingStats.h"

#include "backend/graphql/OperationExecutor.h"

// Both lists may be null as a whole but must not contain null, and the flag may be null too.
const Document GetUserRecordingStatsQuery::document {
    "query GetUserRecordingStats($userIds: [String!], $gameIds: [String!], $since: Int!, $until: Int!, "
    "$includeGlobalGameStats: Boolean) { getUserRecordingStats(userIds: $userIds, gameIds: $gameIds, since: "
    "$since, until: $until, includeGlobalGameStats: $includeGlobalGameStats) { __typename userId gameId "
    "userCreatedAt numberOfRecordings numberOfRecordedDays } }"};

template struct OperationExecutor<GetUserRecordingStatsQuery>;
