#include "backend/generated/SaveSurvey.h"

#include "backend/graphql/OperationExecutor.h"

const Document SaveSurveyMutation::document {
    "mutation SaveSurvey($surveyId: String!, $answeredBy: ID!, $answers: Object, $gameId: String) { "
    "createSurvey(input: { fields: { surveyId: $surveyId, answeredBy: { link: $answeredBy }, answers: "
    "$answers, gameId: $gameId } }) { __typename survey { __typename objectId surveyId answers gameId ... on "
    "Survey { id } } } }",
    "e3bc1517cf88440ebd10125fdae520ea"};

template struct OperationExecutor<SaveSurveyMutation>;
