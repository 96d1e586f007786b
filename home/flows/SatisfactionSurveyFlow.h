#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "home/flows/HomeFlow.h"

class SurveyManager;
class SurveyQuestion;

// Asks players who have come back on a second day how they like it, once for each installation.
class SatisfactionSurveyFlow : public HomeFlow {
public:
    using HomeFlow::HomeFlow;

    static Template<SurveyManager> StandardTemplate();

    Task<void> OpenVqmSurveyIfNeeded();
    void PresentVqmSurvey();

    // A valid e-mail address becomes that of the user.
    static void HandleEmailInputIfNeeded(const Ref<SurveyQuestion>& question);
};
