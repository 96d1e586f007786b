/*
 * Keeps the selected options in a list and turns them into the answer's JSON.
 */
#include "home/survey/MultipleChoiceQuestion.h"

#include "home/survey/SurveyOption.h"

void MultipleChoiceQuestion::SelectOption(SurveyOption& option) { selectedAnswers.emplace_back(option); }

void MultipleChoiceQuestion::DeselectOption(SurveyOption& option) {
    std::erase(selectedAnswers, Ref<SurveyOption>(option));
}

Json MultipleChoiceQuestion::AnswerDict() const {
    // Callers that merge answers must ask HasAnswered() first, as null is no object.
    if (!HasAnswered())
        return nullptr;
    Json values = Json::array();
    for (const Ref<SurveyOption>& option : selectedAnswers)
        values.push_back(option->value);
    // Gives the values under the question's id, such as {"q1": ["b", "a"]} when b was selected
    // before a.
    return {{questionId, values}};
}
