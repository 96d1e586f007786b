/*
 * Holds the mutation that sets a session's hasVideo to false and reads the session back.
 */
#include "backend/generated/DeleteGameSessionVideo.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// An update of one field: the session itself stays.
const Document DeleteGameSessionVideoMutation::document {
    "mutation DeleteGameSessionVideo($objectId: ID!) { updateGameSession(input: { id: $objectId, fields: { "
    "hasVideo: false } }) { __typename gameSession { __typename ... GameSessionTileInfo ... on GameSession { "
    "id } } } }"
    + GameSessionTileInfo()};

template struct OperationExecutor<DeleteGameSessionVideoMutation>;
