#pragma once

#include "engine/async/Event.h"
#include "home/survey/SurveyQuestion.h"

#include <vector>

class Button;
class GroupOpacity;
class Label;

// An overlay that asks its questions one after the other, saves the answers however it ends, and destroys
// itself. It takes the keys as long as it is there. SurveyTemplate.h makes one:
//
//     SurveyManager& survey = surveyTemplate.Instantiate();
//     survey.onCompleteSurvey.Subscribe(*this, [this] { ... });
//     survey.StartSurvey();
class SurveyManager : public Component {
public:
    // Set by the template
    std::string surveyId;
    Ref<GroupOpacity> canvasGroup; // made if it is missing
    Ref<SceneObject> welcomePage;
    bool showWelcomePage = false;
    Ref<SceneObject> questionPage;
    Ref<SceneObject> thankYouPage;
    bool showThankYouPage = false;
    std::vector<Ref<SurveyQuestion>> questions;

    // Each of these may be missing, and so may the first and the last page.
    Ref<Button> notNowButton;
    Ref<Button> nextButton;
    Ref<Button> skipQuestionButton;
    Ref<Label> progressLabel;

    // Exactly one of these three is raised, before the overlay fades.
    Event<> onSkipSurvey;      // on the welcome page
    Event<> onTerminateSurvey; // among the questions
    Event<> onCompleteSurvey;

    // When the player moves past a question
    Event<Ref<SurveyQuestion>> onAnswerQuestion;
    Event<Ref<SurveyQuestion>> onSkipQuestion;

    int currQuestionIndex = 0;

    void StartSurvey();
    void StartQuestions();
    void ProceedToNextQuestion(bool shouldSkip);
    void SkipSurvey();
    void TerminateSurvey();

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void HandleBackKey();
    bool IsWelcoming() const;
    void ShowPage(const Ref<SceneObject>& page);
    void ShowCurrentQuestion();
    void SelectFirstElement();
    bool PassCurrentQuestion(bool shouldSkip);
    Task<void> CompleteSurvey();
    Task<void> DismissSurvey(bool hasStarted, bool hasCompleted);
    void SaveAnswers() const;
    Task<void> FadeTo(float alpha, float seconds);

    bool isEnding_ = false; // the first ending wins
};
