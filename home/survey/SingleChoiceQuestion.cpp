/*
 * Holds one answer and switches off the option that it replaces.
 */
#include "home/survey/SingleChoiceQuestion.h"

#include "home/survey/SurveyOption.h"

void SingleChoiceQuestion::SelectOption(SurveyOption& option) {
    // Selecting the same option again must not switch it off. The new answer is stored afterwards,
    // since a DeselectOption in between would clear it.
    if (selectedAnswer && &*selectedAnswer != &option)
        selectedAnswer->isSelected.Set(false);
    selectedAnswer = option;
}

Json SingleChoiceQuestion::AnswerDict() const {
    if (!HasAnswered())
        return nullptr;
    return {{questionId, selectedAnswer->value}};
}
