/*
 * Turns a SurveyContent into the objects of an overlay and hands them to its SurveyManager. The
 * template calls BuildSurvey for the object it is given, which adds a card with the welcome page,
 * the question page and the thank-you page, in this order. The buttons and fields call back into
 * the survey or their question through captured references. Questions are built in the order of
 * the content, and this order matters: FindAnswer can only link a question to options that exist
 * already.
 */
#include "home/survey/SurveyTemplate.h"

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/ui/ViewTemplate.h"
#include "home/survey/MultipleChoiceQuestion.h"
#include "home/survey/SingleChoiceQuestion.h"
#include "home/survey/SurveyOption.h"

using QuestionType = SurveyQuestion::QuestionType;
using TextFormat = TextInputQuestion::TextFormat;

static constexpr int aboveAllViews = 1000;
static constexpr float pageWidth = 1090; // with its card, it fits an upright phone
static constexpr float pageSpacing = 44;
static constexpr float borderWidth = 5;
static constexpr float buttonWidth = 360;

static Label& AddHeading(ElementParent parent, const LocalizedString& text) {
    return AddLabel(parent, {.text = text, .size = 64, .place = Center({}, {pageWidth, 0}), .name = "Title"});
}

static void AddSentence(ElementParent parent, const LocalizedString& text) {
    AddLabel(parent, {.text = text, .weight = FontWeight::Bold, .place = Center({}, {pageWidth, 0})});
}

static LineLayout& AddButtonRow(ElementParent page) {
    return AddRow(page, {.spacing = Look::buttonGap, .padding = {.top = 16}, .name = "Buttons"});
}

// ---- Choices -----------------------------------------------------------------------------------------

static void AddOptionButton(ElementParent grid, const SurveyContent::Option& content) {
    constexpr float pictureSize = 128, captionHeight = 76;
    const bool hasPicture = !content.picture.empty();
    ShapeImage& surface = AddPanel(
        grid, {.cornerRadius = hasPicture ? Look::fieldRadius : Look::fullRound, .name = content.value});
    // Only the width of the border is set here; its colour comes from SurveyOption::ShowSelection.
    surface.look.outline = borderWidth;
    if (hasPicture)
        AddPicture(surface,
            {.picture = Picture(content.picture),
                .place = TopCenter({0, Look::gap}, glm::vec2(pictureSize))});
    Label& text = AddLabel(surface,
        {.text = content.text,
            .size = hasPicture ? Look::smallText : Look::bodyText,
            .place = hasPicture ? BottomStrip(captionHeight, 8, 8) : Stretched(Look::gap, 4, Look::gap, 4)});
    // Captions come from translations of different lengths, while the size of the button is fixed
    // by the grid.
    text.shrinksToFit = true;

    SurveyOption& option = surface.object().Add<SurveyOption>();
    option.value = content.value;
    option.buttonImage = surface;
    option.buttonText = text;
    // Option and button are components of one object, so the captured reference is good for as
    // long as the button can be clicked.
    surface.object().Add<Button>().clicked.Subscribe(option, [&option] { option.DidSelectOption(); });
}

// Needs at least one option, as at(0) throws on an empty list. The first option alone decides
// whether the list is laid out as a scale, so either all options should have pictures or none.
static void AddOptions(ElementParent page, const std::vector<SurveyContent::Option>& options) {
    constexpr float spacing = 36, scaleHeight = 250;
    constexpr int longestSingleColumn = 3;
    const int count = int(options.size());
    const bool isScale = !options.at(0).picture.empty();
    // Up to three options stand below each other, four or more in two columns, and a scale puts
    // all of them in one row.
    int columns = count > longestSingleColumn ? 2 : 1;
    if (isScale)
        columns = count;
    // Makes the columns and the gaps between them fill the page exactly. Two columns get (1090 +
    // 36) / 2 - 36 = 527 each, and 2 * 527 + 36 is 1090 again; a scale of five gets 189.2 for each
    // option, which still holds the picture of 128.
    const float width = (pageWidth + spacing) / float(columns) - spacing;
    GridLayout& grid = AddGrid(page,
        {.cellSize = {width, isScale ? scaleHeight : Look::smallButtonHeight},
            .spacing = glm::vec2(spacing),
            .columns = columns,
            .place = Center(),
            .name = "Options"});
    for (const SurveyContent::Option& option : options)
        AddOptionButton(grid, option);
}

// ---- Texts -------------------------------------------------------------------------------------------

static ContentKind ContentKindOf(TextFormat format) {
    // Apart from this kind, a number gets no treatment of its own: IsInputTextValid accepts any
    // text for it.
    if (format == TextFormat::Email)
        return ContentKind::EmailAddress;
    return format == TextFormat::Number ? ContentKind::WholeNumber : ContentKind::Any;
}

// Prepares the shake without playing it; TextInputQuestion::CanProceed restarts it when a text is
// refused. The movement is a change relative to the current position, and with an even number of
// loops back and forth the field ends where it began.
static TweenAnimation& AddShake(SceneObject& object) {
    return object.Add<TweenAnimation>([&](TweenAnimation& animation) {
        animation.playsWhenCreated = false;
        animation.make = [&object] {
            return Animate(PartOf(LocalPositionOf(object), 0), 18,
                {.seconds = 0.06f,
                    .loops = 6,
                    .loop = Loop::BackAndForth,
                    .to = TweenTo::Change,
                    .isPlaying = false});
        };
    });
}

static TextInputQuestion& AddTextInput(SurveyManager& survey, SceneObject& page, TextFormat format) {
    TextInputQuestion& question = page.Add<TextInputQuestion>();
    question.format = format;
    // The layout places the holder, so that the field can shake in it.
    UIRectangle& holder = AddGroup(page, {.place = Center({}, {pageWidth, Look::buttonHeight})});
    // DidInputText reads question.inputField, which is set further down, so the text must not
    // change before then.
    TextField& field = AddTextField(holder,
        {.placeholder =
                Localized(format == TextFormat::Email ? "survey_email_placeholder" : "survey_placeholder"),
            .contentKind = ContentKindOf(format),
            .place = Stretched(),
            .name = "Answer",
            .onChange = [&question](const std::string&) { question.DidInputText(); }});
    // Submitting only moves the selection to the button that fits, so the player still has to
    // confirm. The buttons are looked up at that moment because AddQuestionPage makes them after
    // the questions; captured now, they would be empty.
    field.submitted.Subscribe(survey, [&survey](const std::string& text) {
        Select((text.empty() ? survey.skipQuestionButton : survey.nextButton)->object());
    });
    question.inputField = field;
    question.textInputImage = field.object().Find<ShapeImage>();
    question.tween = AddShake(field.object());
    return question;
}

// ---- Questions ---------------------------------------------------------------------------------------

static SurveyQuestion::DependentQuestion FindAnswer(
    SceneObject& survey, const SurveyContent::Answer& wanted) {
    // Without a question id there is no condition, and the question is asked in any case.
    if (wanted.questionId.empty())
        return {};
    // Inactive objects are searched too, so the result does not depend on which page is showing.
    // For {"fun", "no"} this finds the option with the value "no" below the question "fun"; both
    // must match, as other questions may use the same value.
    for (const Ref<SurveyOption>& option : survey.FindAllInChildren<SurveyOption>(Search::InactiveToo)) {
        const Ref<SingleChoiceQuestion> question = option->object().FindInParents<SingleChoiceQuestion>();
        if (question && question->questionId == wanted.questionId && option->value == wanted.value)
            return {question, option};
    }
    // A misspelt id or value, or a question that comes later in the content, stops the building
    // here instead of leaving a condition that can never be met.
    throw std::logic_error("No earlier question " + wanted.questionId + " has the answer " + wanted.value);
}

static SurveyQuestion& AddAnswers(
    SurveyManager& survey, SceneObject& page, const SurveyContent::Question& content) {
    if (content.type == QuestionType::TextInput)
        return AddTextInput(survey, page, content.format);
    if (content.type == QuestionType::MultipleChoice)
        AddSentence(page, Localized("survey_choose_several"));
    AddOptions(page, content.options);
    // The question goes on the page, above the grid, where its options find it with FindInParents.
    // It can be added after them because they look for it only when they are toggled.
    if (content.type == QuestionType::MultipleChoice)
        return page.Add<MultipleChoiceQuestion>();
    return page.Add<SingleChoiceQuestion>();
}

static void AddQuestion(SurveyManager& survey, const SurveyContent::Question& content) {
    SceneObject& page =
        AddColumn(*survey.questionPage, {.spacing = pageSpacing, .name = content.id}).object();
    Label& title = AddHeading(page, content.title);
    SurveyQuestion& question = AddAnswers(survey, page, content);
    question.type = content.type;
    question.titleLabel = title;
    // Must be set before the next question is built, as FindAnswer compares it with the id in
    // onlyAfter.
    question.questionId = content.id;
    question.isCompulsory = content.isCompulsory;
    question.dependentQuestion = FindAnswer(survey.object(), content.onlyAfter);
    // The place in this list follows the content.
    survey.questions.emplace_back(question);
}

static void AddQuestionPage(SurveyManager& survey, ElementParent card, const SurveyContent& content) {
    constexpr float closeSize = 84;
    LineLayout& page = AddColumn(card, {.spacing = Look::gap, .name = "Questions"});
    survey.questionPage = page.object();
    UIRectangle& header = AddGroup(page, {.place = Center({}, {pageWidth, closeSize}), .name = "Header"});
    // Empty at first; the survey holds the label so that it can fill in the progress.
    survey.progressLabel =
        AddLabel(header, {.text = "", .color = Look::sun, .place = MiddleLeft(), .name = "Progress"});
    Button& close = AddRoundButton(header,
        {.icon = "close", .size = closeSize, .place = MiddleRight(), .name = "Close", .onClick = [&survey] {
             survey.TerminateSurvey();
         }});
    close.object().Find<ShapeImage>()->color = Look::line;

    for (const SurveyContent::Question& question : content.questions)
        AddQuestion(survey, question);

    // One row of buttons serves all questions. It is added after them so that the column places it
    // below.
    LineLayout& buttons = AddButtonRow(page);
    // Skip and Next make the same call and differ in shouldSkip: with true the answer is not
    // checked, but a compulsory question still does not let the player pass.
    survey.skipQuestionButton = AddButton(buttons,
        {.label = Localized("survey_skip"),
            .kind = ButtonKind::Plain,
            .minWidth = buttonWidth,
            .name = "Skip",
            .onClick = [&survey] { survey.ProceedToNextQuestion(true); }});
    survey.nextButton = AddButton(buttons,
        {.label = Localized("survey_next"),
            .icon = "next",
            .minWidth = buttonWidth,
            .name = "Next",
            .onClick = [&survey] { survey.ProceedToNextQuestion(false); }});
}

// ---- Before and after them ---------------------------------------------------------------------------

static SceneObject& AddPage(ElementParent card, const char* name, const SurveyContent::Page& content) {
    LineLayout& page = AddColumn(card, {.spacing = Look::gap, .name = name});
    // Picture, title and text are each left out if they are empty, so that the column keeps no gap
    // for them.
    if (!content.picture.empty())
        AddPicture(page, {.picture = Picture(content.picture), .place = Center({}, glm::vec2(220))});
    if (!content.title.IsEmpty())
        AddHeading(page, content.title);
    if (!content.text.IsEmpty())
        AddSentence(page, content.text);
    // A page without a title is built as well and simply stays hidden, so the survey's references
    // to its pages are set either way.
    page.object().SetActive(false);
    return page.object();
}

static void AddWelcomePage(SurveyManager& survey, ElementParent card, const SurveyContent::Page& content) {
    survey.welcomePage = AddPage(card, "Welcome", content);
    // The title alone decides; a page with just a text or a picture is not shown.
    survey.showWelcomePage = !content.title.IsEmpty();
    LineLayout& buttons = AddButtonRow(*survey.welcomePage);
    survey.notNowButton = AddButton(buttons,
        {.label = Localized("button_not_now"),
            .kind = ButtonKind::Plain,
            .minWidth = buttonWidth,
            .name = "Not now",
            .onClick = [&survey] { survey.SkipSurvey(); }});
    AddButton(buttons,
        {.label = Localized("survey_start"),
            .icon = "next",
            .minWidth = buttonWidth,
            .name = "Start",
            .onClick = [&survey] { survey.StartQuestions(); }});
}

static SurveyManager& BuildSurvey(SceneObject& object, const SurveyContent& content) {
    MakeScreen(object, {.order = aboveAllViews});
    object.Add<ArrowNavigation>();
    SurveyManager& survey = object.Add<SurveyManager>();
    survey.surveyId = content.surveyId;
    // If the screen has no GroupOpacity, this stays empty and the survey makes its own.
    survey.canvasGroup = object.Find<GroupOpacity>();

    // The card is wider than a page by its inner margin on both sides, which leaves the full
    // pageWidth for the content.
    LineLayout& card = AddDialog(object, {.width = pageWidth + 2 * Look::dialogInside, .name = "Card"});
    ShapeImage& surface = *card.object().Find<ShapeImage>();
    surface.color = Look::ink;
    surface.look.outline = Look::courtLineWidth;
    surface.look.outlineColor = Look::line;

    AddWelcomePage(survey, card, content.welcome);
    AddQuestionPage(survey, card, content);
    survey.thankYouPage = AddPage(card, "Thanks", content.thankYou);
    survey.showThankYouPage = !content.thankYou.title.IsEmpty();
    return survey;
}

Template<SurveyManager> SurveyTemplate(SurveyContent content) {
    // The content is captured by value, so the template can be instantiated after the caller's
    // content is gone, and more than once.
    return {
        "Survey", [content](SceneObject& object) -> SurveyManager& { return BuildSurvey(object, content); }};
}
