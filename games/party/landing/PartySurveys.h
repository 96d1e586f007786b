#pragma once

#include "engine/scene/Template.h"

class SurveyManager;

namespace Bomblin::Landing {

Template<SurveyManager> BetaSurvey();      // after the first whole match
Template<SurveyManager> BetaEmailSurvey(); // for those who want to hear of new games

} // namespace Bomblin::Landing
