/*
 * Holds the mutation that saves a game session and selects the tile fields of the saved one.
 */
#include "backend/generated/CreateGameSession.h"

#include "backend/generated/Fragments.h"
#include "backend/graphql/OperationExecutor.h"

// The fragment's definition has to follow, as the mutation spreads it.
const Document CreateGameSessionMutation::document {
    "mutation CreateGameSession($input: CreateGameSessionFieldsInput!) { createGameSession(input: { fields: "
    "$input }) { __typename gameSession { __typename ... GameSessionTileInfo ... on GameSession { id } } } "
    "}"
    + GameSessionTileInfo()};

template struct OperationExecutor<CreateGameSessionMutation>;
