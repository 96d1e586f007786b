/*
 * Defines the query text for the highest-scoring sessions of a game within a span of time, and
 * compiles its executor.
 */
#include "backend/generated/GetBestGameSessions.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// Both ends of the span belong to it. A GraphQL document must define the fragments it spreads, so
// the text of AdminUISessionTableRow is appended.
const Document GetBestGameSessionsQuery::document {
    "query GetBestGameSessions($gameId: String!, $since: DateTime!, $until: DateTime!, $limit: Int!) { best: "
    "gameSessions(where: { gameId: { equalTo: $gameId }, startAt: { greaterThanOrEqualTo: $since, "
    "lessThanOrEqualTo: $until } }, order: [ score_DESC ], first: $limit) { __typename edges { __typename "
    "node { __typename ... AdminUISessionTableRow ... on GameSession { id } } } } "
    "}"
    + AdminUISessionTableRow()};

template struct OperationExecutor<GetBestGameSessionsQuery>;
