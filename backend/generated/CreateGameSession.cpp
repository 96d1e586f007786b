#include "backend/generated/CreateGameSession.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

const Document CreateGameSessionMutation::document {
    "mutation CreateGameSession($input: CreateGameSessionFieldsInput!) { createGameSession(input: { fields: "
    "$input }) { __typename gameSession { __typename ... GameSessionTileInfo ... on GameSession { id } } } "
    "}" GAME_SESSION_TILE_INFO,
    "5c62b8699b4dc21c4a2af92f73342768"};

template struct OperationExecutor<CreateGameSessionMutation>;
