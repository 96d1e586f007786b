// The files of this folder are written by hand, whatever its name says.

#pragma once

#include "backend/schema/EntityFields.h"
#include "engine/core/DateTime.h"

#include <optional>
#include <string>

struct GameSessionEntity;
struct UserEntity;

struct CreateGameSession_CreateGameSession_GameSession_CreatedBy_User {
    using Entity = UserEntity;

    std::string objectId;

    bool operator==(const CreateGameSession_CreateGameSession_GameSession_CreatedBy_User&) const = default;
};

// See EntityFields.h.
struct SelectedField {
    using Text = std::optional<std::string>;
    using RequiredText = std::string;
    using Date = std::optional<DateTime>;
    using Number = std::optional<double>;
    using Boolean = std::optional<bool>;
    template <class>
    using RequiredPointer = std::optional<CreateGameSession_CreateGameSession_GameSession_CreatedBy_User>;
};

struct SelectedObjectId {
    std::string objectId;

    bool operator==(const SelectedObjectId&) const = default;
};

// What players see of a game session. The rows of several answers derive from it.
struct IGameSessionTileInfo
    : Joined<SelectedObjectId, GraphQLCodeGen::Types::PlayedSessionFields<SelectedField>> {
    using Entity = GameSessionEntity;
    using Fields = IGameSessionTileInfo;

    bool operator==(const IGameSessionTileInfo&) const = default;
};
