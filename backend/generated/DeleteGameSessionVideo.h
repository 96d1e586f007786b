/*
 * Describes the mutation that clears a session's video flag: it takes the session's id and returns
 * the updated session in a payload.
 */
#pragma once

#include "backend/generated/GameSessionTileInfo.h"
#include "backend/graphql/Document.h"

#include <optional>
#include <string>
#include <string_view>

struct DeleteGameSessionVideo_UpdateGameSession_GameSession_GameSession : IGameSessionTileInfo {
    bool operator==(const DeleteGameSessionVideo_UpdateGameSession_GameSession_GameSession&) const = default;
};

struct DeleteGameSessionVideo_UpdateGameSession_UpdateGameSessionPayload {
    static constexpr std::string_view typeName = "UpdateGameSessionPayload";

    DeleteGameSessionVideo_UpdateGameSession_GameSession_GameSession gameSession;

    bool operator==(const DeleteGameSessionVideo_UpdateGameSession_UpdateGameSessionPayload&) const = default;
};

struct DeleteGameSessionVideoResult {
    // Named after the field in the document, which updates a session rather than deleting one.
    std::optional<DeleteGameSessionVideo_UpdateGameSession_UpdateGameSessionPayload> updateGameSession;

    bool operator==(const DeleteGameSessionVideoResult&) const = default;
};

// Forgets that a session has a video.
struct DeleteGameSessionVideoMutation {
    using Result = DeleteGameSessionVideoResult;
    static const Document document;

    // This is the backend's id, not the localId: it fills $objectId, which the document matches
    // against id.
    std::string objectId;
};
