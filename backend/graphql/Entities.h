#pragma once

#include "backend/graphql/EntityId.h"
#include "engine/core/DateTime.h"
#include "engine/storage/Json.h"

#include <memory>
#include <optional>
#include <string>

// What the backend identifies by an id, as the entity store keeps it. An answer that selects only some
// of the fields leaves the others as they were.

struct GameSessionEntity {
    static constexpr std::string_view typeName = "GameSession";

    std::optional<std::string> objectId;
    std::optional<std::string> localId;
    std::optional<EntityId> createdBy;
    std::optional<std::string> gameId;
    std::optional<DateTime> startAt;
    std::optional<DateTime> endAt;
    std::optional<double> score;
    std::optional<double> battleLeftScore;
    std::optional<double> battleRightScore;
    std::optional<bool> hasVideo;
    std::optional<double> duration;
    std::optional<std::string> levelPath;
    std::optional<std::string> endCause;
    std::optional<double> fruits;
    std::optional<double> stars;
    std::optional<EntityId> jumpRopeInfo;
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
