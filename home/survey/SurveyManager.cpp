/*
 * Runs a survey from its welcome page through the questions to the thanks, then saves the answers
 * and destroys its object. OnStart collects the questions below the object, StartSurvey fades the
 * survey in, and currQuestionIndex says which question is active. A question has to be passed
 * before the next one comes up. Skipping, terminating and completing all set isEnding_, which
 * stops further input, and meet in DismissSurvey.
 */
#include "home/survey/SurveyManager.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/SaveSurvey.h"
#include "engine/async/Waits.h"
#include "engine/input/Keys.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/TextField.h"
#include "foundation/Logger.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/ui/scaling/BinaryCanvasScalarMatch.h"
#include "home/survey/SingleChoiceQuestion.h"
#include "home/survey/SurveyOption.h"

#include <fmt/format.h>

static constexpr float fadeInSeconds = 0.5f;
static constexpr float fadeOutSeconds = 0.3f;
static constexpr float thankYouSeconds = 2;

void SurveyManager::OnCreated() {
    if (!canvasGroup)
        canvasGroup = object().Add<GroupOpacity>();
    // Invisible until StartSurvey fades it in.
    canvasGroup->alpha = 0;
    if (object().Find<CanvasScaler>())
        object().Add<BinaryCanvasScalarMatch>().minMatch = 0.3f;
}

void SurveyManager::OnStart() {
    if (surveyId.empty())
        Logger::LogError("SurveyId is not provided.");
    // Inactive ones are included because just one question is active at a time. Their order here
    // is the order of asking, and there must be at least one, or at() throws in
    // ShowCurrentQuestion.
    questions = object().FindAllInChildren<SurveyQuestion>(Search::InactiveToo);
    ShowCurrentQuestion();
}

// To be called after OnStart, which collects the questions whose number is reported here.
void SurveyManager::StartSurvey() {
    Analytics::TrackStartSurvey(surveyId, std::nullopt, int(questions.size()));
    ShowPage(showWelcomePage ? welcomePage : questionPage);
    Forget(FadeTo(1, fadeInSeconds));
}

void SurveyManager::OnFrame() {
    if (isEnding_)
        return;
    // Runs every frame, so the next button follows the answer without any event from the question.
    const SurveyQuestion& question = *questions.at(currQuestionIndex);
    if (nextButton)
        nextButton->isInteractable = !question.isCompulsory || question.HasAnswered();
    // Brings the selection back when it is lost or has moved outside the survey, so that keys keep
    // working on it.
    if (const Ref<SceneObject> selected = SelectedObject(); !selected || !selected->IsWithin(object()))
        SelectFirstElement();
    HandleBackKey();
}

void SurveyManager::HandleBackKey() {
    if (!WentDown(Key::Escape) || !HasKeys(*this))
        return;
    // Leaving from the welcome page is reported as not started, leaving later as started. During
    // the thanks OnFrame returns early, so the key does nothing.
    if (IsWelcoming())
        SkipSurvey();
    else
        TerminateSurvey();
}

// ---- What is shown -----------------------------------------------------------------------------------

void SurveyManager::ShowPage(const Ref<SceneObject>& page) {
    // A survey may lack some of these pages. If the wanted page is missing, the others are still
    // switched off.
    for (const Ref<SceneObject>& candidate : {welcomePage, questionPage, thankYouPage})
        if (candidate)
            candidate->SetActive(candidate == page);
}

bool SurveyManager::IsWelcoming() const { return welcomePage && welcomePage->IsActive(); }

void SurveyManager::ShowCurrentQuestion() {
    for (int index = 0; index < std::ssize(questions); ++index)
        questions[index]->object().SetActive(index == currQuestionIndex);
    if (skipQuestionButton)
        skipQuestionButton->object().SetActive(!questions.at(currQuestionIndex)->isCompulsory);
    // The index counts from 0 and the label from 1, so the first of five questions shows "1 / 5".
    if (progressLabel)
        progressLabel->SetText(fmt::format("{} / {}", currQuestionIndex + 1, questions.size()));
    SelectFirstElement();
}

void SurveyManager::SelectFirstElement() {
    if (IsWelcoming()) {
        if (notNowButton) // nobody asked for the survey, so Return leads on to the games
            Select(notNowButton->object());
        return;
    }
    SceneObject& question = questions.at(currQuestionIndex)->object();
    if (const Ref<TextField> field = question.FindInChildren<TextField>())
        field->Focus(); // one types at once
    else if (const Ref<Selectable> first = question.FindInChildren<Selectable>())
        Select(first->object());
}

Task<void> SurveyManager::FadeTo(float alpha, float seconds) {
    constexpr const char* fade = "fade";
    // A survey closed within its first half second is still fading in. Without stopping that, two
    // tweens would pull the same alpha towards 1 and 0.
    if (const std::shared_ptr<Tween> earlier = FindTween(object(), fade))
        earlier->Kill();
    // The unscaled clock lets the fade go on while game time is slowed or paused.
    return Animate(PropertyOf(*canvasGroup, &GroupOpacity::alpha), alpha,
        {.seconds = seconds, .clock = Clock::Unscaled, .id = fade})
        ->Finished();
}

// ---- The questions -----------------------------------------------------------------------------------

void SurveyManager::StartQuestions() {
    if (isEnding_)
        return;
    currQuestionIndex = 0;
    ShowPage(questionPage);
    ShowCurrentQuestion();
}

// False if the player has to stay with it.
bool SurveyManager::PassCurrentQuestion(bool shouldSkip) {
    const Ref<SurveyQuestion> question = questions.at(currQuestionIndex);
    // CanProceed is asked only when the player wants to go on, not when the question is to be
    // skipped.
    if (!shouldSkip && !question->CanProceed())
        return false;
    // An answer counts even when skipping, so it is reported as answered and not as skipped.
    if (question->HasAnswered()) {
        onAnswerQuestion.Raise(question);
        const Json answers = question->AnswerDict();
        if (const Json* answer = FindMember(answers, question->questionId))
            Analytics::TrackAnswerSurveyQuestion(question->questionId, *answer);
        return true;
    }
    // A compulsory question without an answer holds the player even if skipping was asked for.
    if (question->isCompulsory)
        return false;
    onSkipQuestion.Raise(question);
    return true;
}

// A question without a condition is always asked. One with a condition needs exactly that option
// to be the selected answer of the earlier question.
static bool IsAsked(const SurveyQuestion& question) {
    const SurveyQuestion::DependentQuestion& condition = question.dependentQuestion;
    return !condition.question || condition.question->selectedAnswer == condition.answer;
}

void SurveyManager::ProceedToNextQuestion(bool shouldSkip) {
    if (isEnding_ || !PassCurrentQuestion(shouldSkip))
        return;
    // Tested before the index moves, which keeps it within the list: with three questions, index 2
    // leads to the end and not to 3.
    if (currQuestionIndex + 1 == std::ssize(questions)) {
        Forget(CompleteSurvey());
        return;
    }
    ++currQuestionIndex;
    if (IsAsked(*questions[currQuestionIndex]))
        ShowCurrentQuestion();
    else
        ProceedToNextQuestion(true);
}

// ---- The end -----------------------------------------------------------------------------------------

void SurveyManager::SkipSurvey() {
    if (isEnding_)
        return;
    // Set before the event is raised, so that a listener or a second tap cannot end the survey
    // again.
    isEnding_ = true;
    onSkipSurvey.Raise();
    Forget(DismissSurvey(false, false));
}

void SurveyManager::TerminateSurvey() {
    if (isEnding_)
        return;
    isEnding_ = true;
    onTerminateSurvey.Raise();
    Forget(DismissSurvey(true, false));
}

Task<void> SurveyManager::CompleteSurvey() {
    // Set ahead of the wait, so that buttons and keys have no effect during the two seconds of
    // thanks.
    isEnding_ = true;
    if (showThankYouPage) {
        ShowPage(thankYouPage);
        co_await Delay(thankYouSeconds, Clock::Unscaled);
    }
    onCompleteSurvey.Raise();
    co_await DismissSurvey(true, true);
}

Task<void> SurveyManager::DismissSurvey(bool hasStarted, bool hasCompleted) {
    if (hasCompleted)
        Analytics::TrackCompleteSurvey(surveyId, std::nullopt);
    else
        Analytics::TrackSkipSurvey(surveyId, std::nullopt, hasStarted);
    // Answers are saved however the survey ends, also when it was broken off. This has to come
    // before Destroy, as it reads them from the questions below the object.
    SaveAnswers();
    co_await FadeTo(0, fadeOutSeconds);
    object().Destroy();
}

// Goes on when the survey is gone.
static Task<void> Save(std::string surveyId, Json answers) {
    try {
        const auto result =
            co_await First(ParseGraphQLManager::instance().CreateSurvey(surveyId, answers, {}));
        result.ThrowIfErrors();
    } catch (const std::exception& error) {
        Logger::LogError(std::string("Failed to save survey: ") + error.what());
    }
}

void SurveyManager::SaveAnswers() const {
    Json answers = Json::object();
    for (const Ref<SurveyQuestion>& question : questions)
        if (question->HasAnswered())
            answers.update(question->AnswerDict());
    // Sent even when nothing was answered, then as an empty object. Nobody waits for it, so the
    // fade starts without delay.
    Forget(Save(surveyId, answers));
}
