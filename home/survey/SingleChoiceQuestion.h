/*
 * A question with at most one answer, where selecting another option replaces the earlier one.
 */
#pragma once

#include "home/survey/SelectionQuestion.h"

class SingleChoiceQuestion : public SelectionQuestion {
public:
    Ref<SurveyOption> selectedAnswer;

    void SelectOption(SurveyOption& option) override;
    /* Clears the answer without comparing it with the option passed in. */
    void DeselectOption(SurveyOption&) override { selectedAnswer = {}; }

    bool HasAnswered() const override { return bool(selectedAnswer); }
    Json AnswerDict() const override;
};
