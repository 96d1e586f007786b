/*
 * Defines the text of the getFailedToSetupRecordings query and compiles its executor.
 */
#include "backend/generated/GetFailedToSetupRecordings.h"

#include "backend/graphql/OperationExecutor.h"

// The rows are plain data selected field by field, so no fragment has to be appended.
const Document GetFailedToSetupRecordingsQuery::document {
    "query GetFailedToSetupRecordings($gameId: String, $since: Int!, $until: Int!, $limit: Int!) { "
    "getFailedToSetupRecordings(gameId: $gameId, since: $since, until: $until, limit: $limit) { __typename "
    "userId localId gameId gameName startAt duration endCause appVersion downloadUrl } }"};

template struct OperationExecutor<GetFailedToSetupRecordingsQuery>;
