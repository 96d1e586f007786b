/*
 * Plays surveys with simulated taps and keys and checks what comes out: the events in their order,
 * the answers that reach a local test server, and the reported names. Start builds a survey from
 * its content, subscribes a log to its events and opens it, while the last test puts one together
 * by hand. The tests step the world to let time pass, so they wait or poll before they look at
 * what a fade or a request brings about.
 */
#include "home/survey/SurveyManager.h"

#include "engine/render/Screen.h"
#include "engine/storage/ProtectedStore.h"
#include "engine/testing/InterfaceTest.h"
#include "engine/testing/TestServer.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/testing/TestReports.h"
#include "foundation/ui/KeyboardController.h"
#include "home/survey/SingleChoiceQuestion.h"
#include "home/survey/SurveyOption.h"
#include "home/survey/SurveyTemplate.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using QuestionType = SurveyQuestion::QuestionType;

// Only the first question is compulsory, and the second depends on its answer "no". The thank-you
// page keeps its default title, so a completed survey shows it.
static SurveyContent Content() {
    const LocalizedString words = Localized("survey_placeholder");
    return {.surveyId = "trial",
        .welcome = {.title = words},
        .questions = {
            {.id = "fun", .title = words, .isCompulsory = true, .options = {{"yes", words}, {"no", words}}},
            {.id = "why", .type = QuestionType::TextInput, .title = words, .onlyAfter = {"fun", "no"}},
            {.id = "likes",
                .type = QuestionType::MultipleChoice,
                .title = words,
                .options = {{"a", words}, {"b", words}, {"c", words}}},
            {.id = "mail",
                .type = QuestionType::TextInput,
                .title = words,
                .format = TextInputQuestion::TextFormat::Email}}};
}

class Survey : public InterfaceTest {
protected:
    Survey() {
        // The members are made before this body runs, so the server already has its address.
        GlobalConfig::instance().parseGraphQLEndpoint = server.address();
        Protected().Set("ParseCurrentUser", R"({"sessionToken":"secret","userId":"ada"})");
    }

    void Start(const SurveyContent& content = Content()) {
        survey = SurveyTemplate(content).Instantiate();
        // The log is attached before StartSurvey, so that it misses no event.
        survey->onSkipSurvey.Subscribe(screen, [this] { log.push_back("skipped"); });
        survey->onTerminateSurvey.Subscribe(screen, [this] { log.push_back("terminated"); });
        survey->onCompleteSurvey.Subscribe(screen, [this] { log.push_back("completed"); });
        survey->onAnswerQuestion.Subscribe(
            screen, [this](const auto& asked) { log.push_back("+" + asked->questionId); });
        survey->onSkipQuestion.Subscribe(
            screen, [this](const auto& asked) { log.push_back("-" + asked->questionId); });
        survey->StartSurvey();
        Wait(0.6f);
    }

    void Wait(float seconds) {
        for (float waited = 0; waited < seconds; waited += 0.1f)
            world.Step(0.1f);
    }

    void Tap(std::initializer_list<const char*> names) {
        for (const char* name : names)
            input.Tap(*survey->object().FindNamed(name));
    }

    // The answers of every request, once the first one is there.
    std::vector<Json> SavedAnswers() {
        std::vector<Json> saved;
        world.StepUntil([&] {
            // Each request that has arrived is gathered, so a second save next to the first makes
            // the list longer than the tests expect.
            for (const TestServer::Request& request : server.TakeRequests())
                saved.push_back(FindAnswers(ParseJson(request.body)["variables"]));
            return !saved.empty();
        });
        return saved;
    }

    static Json FindAnswers(const Json& variables) {
        // The answers lie either directly among the variables or inside the first of them, and
        // either as an object or as a string of JSON.
        const Json& answers =
            variables.contains("answers") ? variables["answers"] : variables.front()["answers"];
        return answers.is_string() ? ParseJson(answers.get<std::string>()) : answers;
    }

    TestServer server {[](const TestServer::Request&) {
        return TestServer::Answer(200, R"({"data":{"createSurvey":null}})");
    }};
    // Becomes empty once the overlay has destroyed itself, which is how a test sees that it is
    // gone.
    Ref<SurveyManager> survey;
};

TEST_F(Survey, AsksWhatFollowsFromTheAnswersAndSavesThemOnce) {
    Start();
    Tap({"Start"});
    survey->ProceedToNextQuestion(true);
    EXPECT_THAT(TakeLog(), IsEmpty()); // it is compulsory

    // Tapping "yes" after "no" replaces the single choice, so "why" is passed over, which raises
    // onSkipQuestion. In the multiple choice the second "b" takes back the first; "c" and "a"
    // remain, in the order of the taps.
    Tap({"no", "yes", "Next", "c", "b", "a", "b", "Next"});
    EXPECT_THAT(TakeLog(), ElementsAre("+fun", "-why", "+likes"));

    Tap({"Next", "Answer"}); // no text is no address
    input.Tap(Key::Return);
    // Submitting an empty field moves the selection to Skip instead of Next.
    EXPECT_EQ(SelectedObject()->name, "Skip");
    Tap({"Answer"});
    input.Type("Ada@example.com");
    Tap({"Next"});
    // The capital letter is refused, so the question stays until the text is all lower case.
    EXPECT_THAT(TakeLog(), IsEmpty());
    survey->object().FindInChildren<TextField>()->SetText("ada@example.com");
    Tap({"Next"});
    // The last answer has begun the ending, so neither of these calls may add an event.
    survey->ProceedToNextQuestion(false);
    survey->TerminateSurvey();
    Wait(1.5f);
    EXPECT_THAT(TakeLog(), ElementsAre("+mail")); // it still says thank you
    Wait(0.6f);
    // The overlay must still exist here, already ending as completed, and be gone half a second
    // later.
    survey->SkipSurvey();
    Wait(0.5f);

    EXPECT_FALSE(survey);
    EXPECT_THAT(TakeLog(), ElementsAre("completed"));
    EXPECT_THAT(SavedAnswers(),
        ElementsAre(ParseJson(R"({"fun":"yes","likes":["c","a"],"mail":"ada@example.com"})")));
    // The question that was passed over is in the log but not among the reports.
    EXPECT_THAT(ReportedNames(),
        ElementsAre("start_survey", "answer_survey_question", "answer_survey_question",
            "answer_survey_question", "complete_survey"));
    EXPECT_EQ(Reported("start_survey").at(0)["number_of_question"], 4);
}

TEST_F(Survey, HasTheKeysToItselfAndKeepsWhatWasSaidBeforeItWasLeft) {
    // A button that Return would press if the key got past the overlay, which the log would show.
    screen.object().Add<KeyboardController>().buttons = {{AddNotedButton(screen, "Behind"), 0}};
    SurveyContent content = Content();
    content.welcome = {};
    Start(content);
    // Down goes from "yes" to "no" and Return picks it; the second pair reaches Next and presses
    // it.
    for (const Key key : {Key::Down, Key::Return, Key::Down, Key::Return})
        input.Tap(key);
    // No tap precedes this, so the text arrives only if the new question has selected its field
    // itself.
    input.Type("too hard");
    input.Tap(Key::Escape); // ends the typing
    EXPECT_THAT(TakeLog(), ElementsAre("+fun"));
    // Two presses, but a single "terminated" in the log.
    input.Tap(Key::Escape);
    input.Tap(Key::Escape);
    Wait(0.5f);
    input.Tap(Key::Return);

    EXPECT_THAT(TakeLog(), ElementsAre("terminated", "Behind"));
    // The text is saved although Next was never pressed for it.
    EXPECT_THAT(SavedAnswers(), ElementsAre(ParseJson(R"({"fun":"no","why":"too hard"})")));
    EXPECT_EQ(Reported("skip_survey").at(0)["has_started"], true);
}

TEST_F(Survey, IsSavedWithoutAnswersIfItIsSkipped) {
    Start();
    input.Tap(Key::Return);
    // These taps follow without a wait, and still the survey ends just once, as skipped and not as
    // started.
    Tap({"Not now", "Start"});
    EXPECT_THAT(TakeLog(), ElementsAre("skipped"));
    EXPECT_THAT(SavedAnswers(), ElementsAre(Json::object()));
    ASSERT_THAT(Reported("skip_survey"), SizeIs(1));
    EXPECT_EQ(Reported("skip_survey").at(0)["has_started"], false);
}

TEST_F(Survey, NeedsNoMoreThanItsQuestions) {
    // No pages, buttons or labels are set, and the list of questions stays empty, so the survey
    // has to find them among its children.
    const Ref<SurveyManager> plain = ActiveScene().Add("Survey").Add<SurveyManager>();
    plain->surveyId = "plain";
    SurveyQuestion& fun = plain->object().Add("fun").Add<SingleChoiceQuestion>();
    fun.questionId = "fun";
    SurveyOption& yes = fun.object().Add("yes").Add<SurveyOption>();
    plain->object().Add("mail").Add<TextInputQuestion>().format = TextInputQuestion::TextFormat::Email;
    plain->onAnswerQuestion.Subscribe(screen, [this](const auto&) { log.push_back("answered"); });
    plain->onSkipQuestion.Subscribe(screen, [this](const auto&) { log.push_back("skipped"); });
    plain->StartSurvey();
    Wait(0.1f);
    yes.DidSelectOption();
    plain->ProceedToNextQuestion(false);
    plain->ProceedToNextQuestion(false); // nothing is no address
    EXPECT_THAT(TakeLog(), ElementsAre("answered"));
    // Skipping does not need a valid text, unlike the call before it.
    plain->ProceedToNextQuestion(true);
    Wait(0.5f);
    EXPECT_THAT(TakeLog(), ElementsAre("skipped"));
    EXPECT_FALSE(plain);
}
