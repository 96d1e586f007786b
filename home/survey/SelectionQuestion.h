#pragma once

#include "home/survey/SurveyQuestion.h"

// A question whose answers are the SurveyOptions below its object.
class SelectionQuestion : public SurveyQuestion {
public:
    virtual void SelectOption(SurveyOption& option) = 0;
    virtual void DeselectOption(SurveyOption& option) = 0;
};
