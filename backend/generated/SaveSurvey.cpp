/*
 * Holds the text that creates a survey, linked to the object whose id is $answeredBy, and
 * instantiates the executor.
 */
#include "backend/generated/SaveSurvey.h"

#include "backend/graphql/OperationExecutor.h"

const Document SaveSurveyMutation::document {
    "mutation SaveSurvey($surveyId: String!, $answeredBy: ID!, $answers: Object, $gameId: String) { "
    "createSurvey(input: { fields: { surveyId: $surveyId, answeredBy: { link: $answeredBy }, answers: "
    "$answers, gameId: $gameId } }) { __typename survey { __typename objectId surveyId answers gameId ... on "
    "Survey { id } } } }"};

template struct OperationExecutor<SaveSurveyMutation>;
