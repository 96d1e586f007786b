/*
 * Defines two surveys as data, one asking how the party was and one asking for an e-mail address.
 * Each function describes a welcome page and its questions and lets SurveyTemplate turn them into
 * a template; showing them and handling the outcome is left to the caller.
 */
#include "games/party/landing/PartySurveys.h"

#include "engine/text/LocalizedString.h"
#include "home/survey/SurveyManager.h"
#include "home/survey/SurveyTemplate.h"

namespace Bomblin::Landing {

using QuestionType = SurveyQuestion::QuestionType;

Template<SurveyManager> BetaSurvey() {
    return SurveyTemplate({.surveyId = "jamboo_party_beta",
        .welcome = {Localized("party_survey"), Localized("party_survey_text"), "icons/speech-balloon"},
        .questions = {{.id = "fun",
                          .title = Localized("party_survey_fun"),
                          .isCompulsory = true,
                          .options = {{"no", Localized("party_survey_no"), "icons/sleeping-face"},
                              {"some", Localized("party_survey_some"), "icons/smiling-face"},
                              {"much", Localized("party_survey_much"), "icons/star-struck"}}},
            {.id = "wish", .type = QuestionType::TextInput, .title = Localized("party_survey_wish")}}});
}

Template<SurveyManager> BetaEmailSurvey() {
    // Its own survey id keeps these answers apart from those of the other survey.
    return SurveyTemplate({.surveyId = "jamboo_party_beta_email",
        .welcome = {Localized("party_news"), Localized("party_news_text"), "icons/envelope"},
        .questions = {{.id = "email",
            .type = QuestionType::TextInput,
            .title = Localized("party_news_address"),
            .format = TextInputQuestion::TextFormat::Email}}});
}

} // namespace Bomblin::Landing
