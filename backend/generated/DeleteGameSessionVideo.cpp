#include "backend/generated/DeleteGameSessionVideo.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

const Document DeleteGameSessionVideoMutation::document {
    "mutation DeleteGameSessionVideo($objectId: ID!) { updateGameSession(input: { id: $objectId, fields: { "
    "hasVideo: false } }) { __typename gameSession { __typename ... GameSessionTileInfo ... on GameSession { "
    "id } } } }" GAME_SESSION_TILE_INFO,
    "9f443c5db29995ecc4334f7c31fde110"};

template struct OperationExecutor<DeleteGameSessionVideoMutation>;
