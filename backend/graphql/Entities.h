#pragma once

#include "backend/graphql/EntityId.h"
#include "backend/schema/EntityFields.h"
#include "engine/core/DateTime.h"
#include "engine/storage/Json.h"

#include <memory>
#include <optional>
#include <string>

// What the backend identifies by an id, as the entity store keeps it. An answer that selects only some
// of the fields leaves the others as they were.

// See EntityFields.h.
struct StoredField {
    using Text = std::optional<std::string>;
    using RequiredText = Text;
    using Date = std::optional<DateTime>;
    using Number = std::optional<double>;
    using Boolean = std::optional<bool>;
    template <class Entity> using Pointer = std::optional<EntityId>;
    template <class Entity> using RequiredPointer = Pointer<Entity>;
};

struct ObjectIdOfEntity {
    std::optional<std::string> objectId;
};

struct GameSessionEntity : Joined<ObjectIdOfEntity, GraphQLCodeGen::Types::GameSessionFields<StoredField>> {
    static constexpr std::string_view typeName = "GameSession";
};

struct UserEntity {
    static constexpr std::string_view typeName = "User";

    std::optional<std::string> objectId;
    std::optional<std::string> username;
    DateTime createdAt; // the year 1 as long as no answer told it
};

struct SurveyEntity {
    static constexpr std::string_view typeName = "Survey";

    std::optional<std::string> objectId;
    std::optional<std::string> surveyId;
    std::shared_ptr<const Json> answers;
    std::optional<std::string> gameId;
};

struct JumpRopeGameInfoEntity {
    static constexpr std::string_view typeName = "JumpRopeGameInfo";

    std::optional<std::string> characterId0;
    std::optional<std::string> characterId1;
    double jumpCount = 0;
    double calorie = 0;
};
