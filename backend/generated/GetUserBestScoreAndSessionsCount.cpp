/*
 * Defines one query text that fetches a best score and two counts, and compiles its executor.
 */
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"

#include "backend/graphql/OperationExecutor.h"

// Three aliases select gameSessions with different arguments. The counts ask for no edges, so no
// sessions are transferred for them, and sessions has no condition on hasVideo.
const Document GetUserBestScoreAndSessionsCountQuery::document {
    "query GetUserBestScoreAndSessionsCount($userId: ID!, $gameId: String!) { best: gameSessions(where: { "
    "createdBy: { have: { objectId: { equalTo: $userId } } }, gameId: { equalTo: $gameId } }, order: [ "
    "score_DESC ], first: 1) { __typename edges { __typename node { __typename score ... on GameSession { id "
    "} } } } sessions: gameSessions(where: { createdBy: { have: { objectId: { equalTo: $userId } } }, "
    "gameId: { equalTo: $gameId } }) { __typename count } visibleSessions: gameSessions(where: { createdBy: "
    "{ have: { objectId: { equalTo: $userId } } }, gameId: { equalTo: $gameId }, hasVideo: { equalTo: true } "
    "}) { __typename count } }"};

template struct OperationExecutor<GetUserBestScoreAndSessionsCountQuery>;
