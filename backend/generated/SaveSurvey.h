/*
 * Describes the variables for saving a survey and the answer, from which the new survey goes to
 * the entity store under its id.
 */
#pragma once

#include "backend/graphql/Document.h"
#include "engine/storage/Json.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct SurveyEntity;

struct SaveSurvey_CreateSurvey_Survey_Survey {
    using Entity = SurveyEntity;

    std::string objectId;
    std::string surveyId;
    // May be missing from the answer, and is then null. The defaulted comparison compares the
    // pointers, not the Json behind them.
    std::shared_ptr<const Json> answers;
    std::optional<std::string> gameId;

    bool operator==(const SaveSurvey_CreateSurvey_Survey_Survey&) const = default;
};

struct SaveSurvey_CreateSurvey_CreateSurveyPayload {
    static constexpr std::string_view typeName = "CreateSurveyPayload";

    SaveSurvey_CreateSurvey_Survey_Survey survey;

    bool operator==(const SaveSurvey_CreateSurvey_CreateSurveyPayload&) const = default;
};

struct SaveSurveyResult {
    std::optional<SaveSurvey_CreateSurvey_CreateSurveyPayload> createSurvey;

    bool operator==(const SaveSurveyResult&) const = default;
};

// Saves the answers to a survey.
struct SaveSurveyMutation {
    using Result = SaveSurveyResult;
    static const Document document;

    std::string surveyId;
    std::string answeredBy;
    Json answers;
    // The text declares $gameId without "!", so it may be null.
    std::optional<std::string> gameId;
};
