/*
 * Builds the satisfaction survey, decides when it is due and handles its answers.
 * OpenVqmSurveyIfNeeded asks the backend on how many days the user has recorded and presents the
 * survey from the second one on. PresentVqmSurvey makes no such check and can be called directly.
 * While the survey runs, one handler stores a valid e-mail address and another remembers whether
 * the player is satisfied, which is logged at the end.
 */
#include "home/flows/SatisfactionSurveyFlow.h"

#include "backend/ParseCurrentUser.h"
#include "backend/ParseGraphQLManager.h"
#include "foundation/Logger.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "home/HomeUISceneManager.h"
#include "home/survey/SingleChoiceQuestion.h"
#include "home/survey/SurveyOption.h"
#include "home/survey/SurveyTemplate.h"

#include <fmt/format.h>

static constexpr const char* surveyName = "vqm_survey_v2";
// The template, the condition of the follow-up question and IsSatisfied all use this id and have
// to agree on it.
static constexpr const char* satisfactionQuestion = "vqm_satisfaction_level";
// Satisfaction begins above this: "4" and "5" count, "3" doesn't.
static constexpr int neutralSatisfaction = 3;

Template<SurveyManager> SatisfactionSurveyFlow::StandardTemplate() {
    using QuestionType = SurveyQuestion::QuestionType;
    // For example, level("4", "smiling-face") has the value "4", the text for satisfaction_level_4
    // and the picture icons/smiling-face. The values must be numbers, as IsSatisfied compares
    // them.
    const auto level = [](const std::string& value, const std::string& face) {
        return SurveyContent::Option {value, Localized("satisfaction_level_" + value), "icons/" + face};
    };
    const auto wish = [](const std::string& value) {
        return SurveyContent::Option {value, Localized("satisfaction_wish_" + value)};
    };
    // The question about problems is tied to the answer "1"; after "2" to "5" the wishes come
    // next. Only the first question is marked as compulsory.
    return SurveyTemplate({.surveyId = surveyName,
        .welcome = {Localized("satisfaction_welcome_title"), Localized("satisfaction_welcome_text"),
            "icons/waving-hand"},
        .questions = {
            {.id = satisfactionQuestion,
                .title = Localized("satisfaction_level"),
                .isCompulsory = true,
                .options = {level("1", "crying-face"), level("2", "slightly-frowning-face"),
                    level("3", "neutral-face"), level("4", "smiling-face"), level("5", "star-struck")}},
            {.id = "vqm_problem",
                .type = QuestionType::TextInput,
                .title = Localized("satisfaction_problem"),
                .onlyAfter = {satisfactionQuestion, "1"}},
            {.id = "vqm_wishes",
                .type = QuestionType::MultipleChoice,
                .title = Localized("satisfaction_wishes"),
                .options = {wish("games"), wish("tracking"), wish("setup"), wish("together")}},
            {.id = "vqm_email",
                .type = QuestionType::TextInput,
                .title = Localized("satisfaction_email"),
                .format = TextInputQuestion::TextFormat::Email}}});
}

Task<void> SatisfactionSurveyFlow::OpenVqmSurveyIfNeeded() {
    constexpr std::int64_t startOf2021 = 1'609'459'200;
    // Checked before anything is sent: without a user there is nothing to ask for, and whoever has
    // seen the survey needs no request.
    if (CurrentUserId().empty() || PlayerPrefsStore::hasShownVqmSurvey.value())
        co_return;
    const auto stats = co_await ParseGraphQLManager::instance().GetUserRecordingStats(
        {CurrentUserId()}, {}, startOf2021, DateTime::UtcNow().unixSeconds(), true);
    if (stats.result.empty())
        co_return;
    const ParseGraphQLManager::UserRecordingStats& row = stats.result.front();
    // Only full days count, so 47 hours give 1. The number is just for the log; the decision rests
    // on the recorded days.
    const auto registration =
        std::chrono::duration_cast<std::chrono::days>(DateTime::UtcNow() - row.userCreatedAt);
    Log(LogLevel::Line,
        fmt::format("Registration days = {}, number of recorded days = {}", registration.count(),
            row.numberOfRecordedDays));

    // Looked at after the answer has come, because the player may have started a game or opened
    // the developer scene during the wait.
    const bool isStillHere = manager.IsEnabled() && !manager.openedDevScene; // and not on the way to a game
    // One recorded day is too few, two are enough. Returning here leaves hasShownVqmSurvey unset,
    // so a later call can try again.
    if (row.numberOfRecordedDays <= 1 || !isStillHere)
        co_return;
    PresentVqmSurvey();
    PlayerPrefsStore::hasShownVqmSurvey.Set(true);
}

// Other questions, and this one without a chosen answer, count as not satisfied. The value "4"
// becomes 4, which is above 3.
static bool IsSatisfied(const SurveyQuestion& question) {
    const auto* choice = dynamic_cast<const SingleChoiceQuestion*>(&question);
    return question.questionId == satisfactionQuestion && choice && choice->selectedAnswer
        && std::atoi(choice->selectedAnswer->value.c_str()) > neutralSatisfaction;
}

void SatisfactionSurveyFlow::PresentVqmSurvey() {
    SurveyManager& survey = manager.GetTemplate<SurveyManager>().Instantiate(*manager.object().parent());
    survey.onAnswerQuestion.Subscribe(survey, HandleEmailInputIfNeeded);

    // Shared between the handlers, since they run long after this method has returned. One
    // satisfied answer is enough: |= never takes it back, even if a later answer is lower.
    const auto shouldRequestStoreReview = std::make_shared<bool>(false);
    survey.onAnswerQuestion.Subscribe(*this, [shouldRequestStoreReview](const Ref<SurveyQuestion>& question) {
        *shouldRequestStoreReview |= IsSatisfied(*question);
    });
    // A survey can end in three ways, and each has to report the result.
    for (Event<>* ending : {&survey.onCompleteSurvey, &survey.onSkipSurvey, &survey.onTerminateSurvey})
        ending->Subscribe(*this, [shouldRequestStoreReview] {
            Logger::Log(
                fmt::format("shouldRequestStoreReview: {}", *shouldRequestStoreReview ? "True" : "False"));
        });
    // Last, so that all handlers are there before the first question can be answered.
    survey.StartSurvey();
}

void SatisfactionSurveyFlow::HandleEmailInputIfNeeded(const Ref<SurveyQuestion>& question) {
    const auto* input = dynamic_cast<const TextInputQuestion*>(&*question);
    if (!input || input->format != TextInputQuestion::TextFormat::Email || !input->IsInputTextValid())
        return;
    Analytics::TrackEmailRegistration(input->inputText, surveyName);
    // Changes and returns a copy of the user. The address is captured by value, because the update
    // isn't waited for and may outlast the question.
    const auto withAddress = [email = input->inputText](ParseCurrentUser user) {
        user.contactEmail = email;
        return user;
    };
    Forget(ParseGraphQLManager::instance().UpdateCurrentUser(withAddress, false));
}
