#pragma once

#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "home/survey/SurveyManager.h"
#include "home/survey/TextInputQuestion.h"

#include <optional>

// What a survey says and asks.
//
//     SurveyTemplate({.surveyId = "party_beta",
//         .welcome = {.title = Localized("beta_title"), .text = Localized("beta_text")},
//         .questions = {{.id = "fun", .title = Localized("beta_fun"), .isCompulsory = true,
//                           .options = {{"yes", Localized("beta_yes")}, {"no", Localized("beta_no")}}},
//             {.id = "why_not", .type = SurveyQuestion::QuestionType::TextInput, .title =
//             Localized("beta_why"),
//                 .onlyAfter = {"fun", "no"}}}});
struct SurveyContent {
    struct Page { // one without a title is not shown
        LocalizedString title = {};
        LocalizedString text = {};
        std::string picture = {}; // "icons/speech-balloon"
    };

    struct Option {
        std::string value; // what is saved
        LocalizedString text;
        std::string picture = {}; // up to five options with pictures stand side by side, as a scale
    };

    struct Answer {
        std::string questionId = {};
        std::string value = {};
    };

    struct Question {
        std::string id;
        SurveyQuestion::QuestionType type = SurveyQuestion::QuestionType::SingleChoice;
        LocalizedString title = {};
        bool isCompulsory = false;
        std::vector<Option> options = {}; // eight at most
        TextInputQuestion::TextFormat format = TextInputQuestion::TextFormat::FreeForm;
        Answer onlyAfter = {}; // to an earlier single-choice question; such a question is not compulsory
    };

    std::string surveyId;
    Page welcome = {};
    std::vector<Question> questions = {}; // at least one
    Page thankYou = {.title = Localized("survey_thanks"), .picture = "icons/party-popper"};
};

Template<SurveyManager> SurveyTemplate(SurveyContent content);
