/*
 * A question that takes several options at once and counts as answered from the first one on.
 */
#pragma once

#include "home/survey/SelectionQuestion.h"

#include <vector>

class MultipleChoiceQuestion : public SelectionQuestion {
public:
    // SelectOption adds without looking for duplicates, so an option must be deselected before it
    // is selected again.
    std::vector<Ref<SurveyOption>> selectedAnswers; // in the order in which they were selected

    void SelectOption(SurveyOption& option) override;
    void DeselectOption(SurveyOption& option) override;

    bool HasAnswered() const override { return !selectedAnswers.empty(); }
    Json AnswerDict() const override;
};
