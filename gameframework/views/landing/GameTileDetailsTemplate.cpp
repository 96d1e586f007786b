// How the landing view looks. On an upright screen the figure stands above the words, else beside them.

#include "engine/ui/Elements.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "gameframework/views/landing/GameFlexiblePlayerNumberSelector.h"
#include "gameframework/views/landing/GamePlayButtonController.h"
#include "gameframework/views/landing/GameTileDetailsNotifyMeButton.h"
#include "gameframework/views/landing/GameTileDetailsTeaserContainer.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/PlayButtonWithMetadata.h"

// Shared by the title, the ways on and the teaser, so that they keep one width.
static constexpr float columnWidth = 940;

// The button fills the object, which is as large as the container wants.
static GamePlayButtonController& FillPlayButton(SceneObject& object) {
    UIRectangle::On(object);
    object.Add<RowLayout>();
    Button& button = AddButton(object, {.label = "", .icon = "play", .name = "Play"});
    // As the only child of the row, and with a flexible width, the button takes all the width that
    // the object has.
    button.object().Find<LayoutElement>()->flexibleWidth = 1;
    PlayButtonLarge::On(button);
    Label& score =
        AddLabel(button, {.text = "", .size = Look::smallText, .color = Look::ink, .name = "Best score"});
    score.isWrapped = false;
    // Starts hidden, so a button without a score shows no empty label.
    score.object().SetActive(false);
    button.object().Add<PlayButtonWithMetadata>().highScoreLabel = score;
    // The controller still lacks its game and its view; whoever creates a button from this has to
    // set both before it can be tapped.
    return button.object().Add<GamePlayButtonController>();
}

// Builds title, message and notify button as one column. The component sits on the column itself,
// so switching that object off hides the whole teaser.
static GameTileDetailsTeaserContainer& AddTeaser(ElementParent parent) {
    LineLayout& column =
        AddColumn(parent, {.horizontal = HorizontalAlignment::Left, .place = TopLeft({}, {columnWidth, 0})});
    const auto addText = [&](float size, FontWeight weight) -> Label& {
        return AddLabel(column,
            {.text = "",
                .size = size,
                .weight = weight,
                .alignment = HorizontalAlignment::Left,
                .name = "Teaser"});
    };
    GameTileDetailsTeaserContainer& teaser = column.object().Add<GameTileDetailsTeaserContainer>();
    teaser.title = addText(Look::headingText, FontWeight::Black);
    teaser.message = addText(Look::bodyText, FontWeight::Bold);

    LineLayout& place = AddRow(column, {.spacing = 0, .name = "Notify me"});
    GameTileDetailsNotifyMeButton& notifyMe = place.object().Add<GameTileDetailsNotifyMeButton>();
    // Both buttons send the same message, which carries the component and not which of the two was
    // pressed.
    const auto press = [&notifyMe] { notifyMe.Pressed(); };
    notifyMe.callToActionImage =
        AddButton(place, {.label = Localized("landing_notify_me"), .icon = "mail", .onClick = press})
            .object();
    notifyMe.allSetImage = AddButton(place,
        {.label = Localized("landing_notify_me_all_set"),
            .icon = "check",
            .kind = ButtonKind::Quiet,
            .onClick = press})
                               .object();
    // Both buttons are still active at this point; the choice between them is made later.
    teaser.notifyMeButton = notifyMe;
    return teaser;
}

static void AddScore(GameTileDetailsView& view) {
    LineLayout& row = AddRow(view, {.vertical = VerticalAlignment::Bottom, .name = "High score"});
    PlaceBy(row, TopLeft({Look::safeX, 440}), TopLeft({Look::safeX, 1190}));
    row.object().SetActive(false); // until there is one
    // This is the whole row, so switching it on brings in the caption and the score together.
    view.highScoreCaption = row.object();
    view.highScoreLocalizationKey = Localized("landing_high_score");
    const Label& caption =
        AddLabel(row, {.text = Localized("landing_high_score_caption"), .size = Look::tileText});
    caption.object().Add<LayoutElement>().preferredHeight = 90; // so that both stand on one line
    view.highScoreLabel =
        AddLabel(row, {.text = "", .size = Look::scoreText, .color = Look::sun, .name = "Score"});
}

static void AddWaysOn(GameTileDetailsView& view, float top) {
    LineLayout& column =
        AddColumn(view, {.spacing = 56, .horizontal = HorizontalAlignment::Left, .name = "Ways on"});
    // The parameter top matters on a wide screen alone; upright, the column starts at 1360 with or
    // without a score.
    PlaceBy(column, TopLeft({Look::safeX, top}, {columnWidth, 0}),
        TopLeft({Look::safeX, 1360}, {columnWidth, 0}));
    view.buttonContainer = AddGrid(column,
        {.cellSize = {0, Look::buttonHeight},
            .spacing = glm::vec2(36),
            .place = TopLeft(),
            .name = "Play buttons"});
    // Only a recipe: FillPlayButton is handed over and not called here, so the grid is still empty
    // after this.
    view.playButtonPref = {"Play button", FillPlayButton};
    view.flexiblePlayerNumberSelector = GameFlexiblePlayerNumberSelector::AddTo(column);
    view.teaserContainer = AddTeaser(column);
    view.highlightsButton = AddButton(column,
        {.label = Localized("landing_highlights"),
            .icon = "highlights",
            .kind = ButtonKind::Quiet,
            .isSmall = true,
            .name = "Highlights",
            .onClick = [&view] { view.OnHighlightsPressed(); }});
    view.highlightsButton->object().SetActive(false); // until there are some
}

// Fills a view with the score row or without it. The order matters: AddWaysOn and the corner
// buttons come before the keyboard setup, which reads the refs that they set.
void GameTileDetailsView::FillStandardTemplate(GameTileDetailsView& view, WithHighScore withHighScore) {
    view.object().Add<WholeScreenScaler>();
    view.backgroundImage = AddGameBackground(view, WithFigure::Yes);
    view.titleImage = AddGameTitle(view, {});
    PlaceBy(*view.titleImage, TopLeft({Look::safeX - 10, 250}, {columnWidth, 190}),
        TopLeft({Look::safeX - 10, 1010}, {columnWidth, 190}));
    // Without it highScoreLabel and highScoreCaption stay unset here, so code that shows a score
    // must allow for that.
    if (withHighScore == WithHighScore::Yes)
        AddScore(view);
    // On a wide screen the title ends at 250 + 190 = 440. A score row begins there and pushes the
    // ways on down to 640; without one they start at 480, 40 below the title.
    AddWaysOn(view, withHighScore == WithHighScore::Yes ? 640 : 480);
    view.footerLabel = AddLabel(view,
        {.text = "",
            .weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left,
            .place = BottomLeft({Look::safeX, Look::safeY}),
            .name = "Footer"});

    Button& close = AddRoundButton(view,
        {.icon = "back", .place = TopLeft({Look::safeX, Look::safeY}), .name = "Close", .onClick = [&view] {
             view.OnClosePressed();
         }});
    view.helpButton = AddRoundButton(view,
        {.icon = "help", .place = TopRight({Look::safeX, Look::safeY}), .name = "Help", .onClick = [&view] {
             view.OnHelpPressed();
         }});
    // Stands one button size and a gap below the help button, so that both fit in the same corner.
    view.modSelectionButton = AddRoundButton(view,
        {.icon = "shirt",
            .place = TopRight({Look::safeX, Look::safeY + Look::roundButtonSize + Look::gap}),
            .name = "Mods",
            .onClick = [&view] { view.OnModSelectionPressed(); }});

    // After the play buttons, whose numbers begin at 0.
    KeyboardController& keys = view.object().Add<KeyboardController>();
    keys.followsLayout = true;
    // AddWaysOn has built the selector, so its play button exists here; the selector itself
    // registers that button and its two arrows when it gets a model.
    keys.arrowButtonsOwner = view.flexiblePlayerNumberSelector->playButton;
    // With highlights at 100, the play buttons have the numbers 0 to 99 to themselves.
    keys.buttons = {
        {view.highlightsButton, 100}, {view.modSelectionButton, 101}, {view.helpButton, 102}, {close, 103}};
}

Template<GameTileDetailsView> GameTileDetailsView::StandardTemplate() {
    return ViewTemplate<GameTileDetailsView>({.name = "GameTileDetailsView"},
        [](GameTileDetailsView& view) { FillStandardTemplate(view, WithHighScore::Yes); });
}
