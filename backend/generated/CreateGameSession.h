/*
 * Describes the mutation that saves a game session: its input goes in as one set of fields, and
 * the saved session comes back inside a payload.
 */
#pragma once

#include "backend/generated/GameSessionTileInfo.h"
#include "backend/generated/InputTypes.h"
#include "backend/graphql/Document.h"

#include <optional>
#include <string_view>

// A type of its own for this answer, with the inherited tile fields and no others.
struct CreateGameSession_CreateGameSession_GameSession_GameSession : IGameSessionTileInfo {
    bool operator==(const CreateGameSession_CreateGameSession_GameSession_GameSession&) const = default;
};

struct CreateGameSession_CreateGameSession_CreateGameSessionPayload {
    static constexpr std::string_view typeName = "CreateGameSessionPayload";

    CreateGameSession_CreateGameSession_GameSession_GameSession gameSession;

    bool operator==(const CreateGameSession_CreateGameSession_CreateGameSessionPayload&) const = default;
};

struct CreateGameSessionResult {
    // Empty if the answer carries no payload, so gameSession can be reached only when this is set.
    std::optional<CreateGameSession_CreateGameSession_CreateGameSessionPayload> createGameSession;

    bool operator==(const CreateGameSessionResult&) const = default;
};

// Saves a game that was played.
struct CreateGameSessionMutation {
    using Result = CreateGameSessionResult;
    static const Document document;

    CreateGameSessionFieldsInput input;
};
