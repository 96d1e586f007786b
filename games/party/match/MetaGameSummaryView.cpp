/*
 * Builds the summary and switches it between two displays that are never meant to be seen
 * together: the scores of a round, and the winner with the buttons. The template creates both,
 * OnStart shows the scores, and TransitionToWinnerView makes the change when the match calls for
 * it. Buttons and the back action only publish messages, which the match handles.
 */
#include "games/party/match/MetaGameSummaryView.h"

#include "engine/render/Color.h"
#include "engine/render/text/Font.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/ingame/summary/Confetti.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchImage.h"

namespace Bomblin::Landing {

static void AddRoundDisplay(MetaGameSummaryView& view) {
    UIRectangle& round = AddGroup(view, {.name = "Round"});
    view.scoreContainer = round.object();
    view.playerOneScore = PlayerScore::AddTo(round, 0);
    view.playerTwoScore = PlayerScore::AddTo(round, 1);
    view.metaGameTitleLabel =
        AddLabel(round, {.text = "", .weight = FontWeight::Bold, .place = Center({0, 456})});
    view.gameTitleLabel = AddLabel(round, {.text = "", .size = Look::scoreText, .place = Center({0, 360})});
}

// Needs winnerContainer, so it can run only after AddWinnerDisplay has set it. As the row lies
// inside that container, the buttons appear and vanish with the winner's display.
static void AddButtons(MetaGameSummaryView& view) {
    LineLayout& row = AddRow(*view.winnerContainer, {.spacing = Look::buttonGap, .place = Center({0, -424})});
    Button& rematch = AddButton(
        row, {.label = Localized("party_rematch"), .icon = "replay", .name = "Rematch", .onClick = [&view] {
                  view.TapRematchButton();
              }});
    view.collageButton = AddButton(row,
        {.label = Localized("party_photos"),
            .icon = "picture",
            .kind = ButtonKind::Plain,
            .name = "Photos",
            .onClick = [&view] { view.ShowSessionThumbnailCollages(); }});
    Button& leave = AddButton(row,
        {.label = Localized("party_leave"),
            .icon = "close",
            .kind = ButtonKind::Plain,
            .name = "Leave",
            .onClick = [&view] { view.TapExitButton(); }});
    KeyboardController& keys = view.object().Add<KeyboardController>();
    keys.buttons = {{rematch, 0}, {view.collageButton, 1}, {leave, 2}};
    keys.keepsSelection = true;
}

static void AddWinnerDisplay(MetaGameSummaryView& view) {
    UIRectangle& winner = AddGroup(view, {.name = "Winner"});
    view.winnerContainer = winner.object();
    view.winnerContainer->SetActive(false); // or the keys would begin there
    AddGroup(winner, {.name = "Confetti"}).object().Add<Confetti>();

    ShapeImage& panel = AddPanel(winner,
        {.color = Look::ink, .cornerRadius = Look::dialogRadius, .place = Center({0, 90}, {1200, 790})});
    AddSketchImage(panel, Sketch().Figure("trophy", {0, -150}, 420, {.isEdged = false}));
    LineLayout& names = AddRow(panel, {.spacing = Look::buttonGap, .place = Center({0, -145})});
    view.playerOneNameLabel = AddPlayerName(names, 0, {});
    view.playerTwoNameLabel = AddPlayerName(names, 1, {});

    // All three boards lie in the same place, and TransitionToWinnerView leaves just one of them
    // active.
    const auto addBoard = [&](const char* key, const Color& color) -> SceneObject& {
        return AddLabel(panel,
            {.text = Localized(key), .size = Look::scoreText, .color = color, .place = Center({0, -295})})
            .object();
    };
    view.tieWinnerBoard = addBoard("party_tie", white);
    // The two winning boards have the same text and differ in colour: they repeat the colours of
    // the players' score numbers in PlayerScore.
    view.playerOneWinnerBoard = addBoard("party_wins", Look::sun);
    view.playerTwoWinnerBoard = addBoard("party_wins", white);
    AddButtons(view);
}

Template<MetaGameSummaryView> MetaGameSummaryView::StandardTemplate() {
    return ViewTemplate<MetaGameSummaryView>({.name = "MetaGameSummary"}, [](MetaGameSummaryView& view) {
        AddRoundDisplay(view);
        AddWinnerDisplay(view);
    });
}

// Titles can be followed only now, because miniGame and metaGame are set after the template has
// built the view.
void MetaGameSummaryView::OnStart() {
    gameTitleLabel->Follow(miniGame->title());
    metaGameTitleLabel->Follow(metaGame->title());
    collageButton->object().SetActive(false);
    scoreContainer->SetActive(true);
    winnerContainer->SetActive(false);
}

void MetaGameSummaryView::TransitionToWinnerView(WinnerType winnerType) {
    scoreContainer->SetActive(false);
    winnerContainer->SetActive(true);
    collageButton->object().SetActive(true);
    // Each name is hidden only when the other player has won. A tie passes both tests, so both
    // names stand side by side above the tie board.
    playerOneNameLabel->SetActive(winnerType != WinnerType::PlayerTwo);
    playerTwoNameLabel->SetActive(winnerType != WinnerType::PlayerOne);
    tieWinnerBoard->SetActive(winnerType == WinnerType::Tie);
    playerOneWinnerBoard->SetActive(winnerType == WinnerType::PlayerOne);
    playerTwoWinnerBoard->SetActive(winnerType == WinnerType::PlayerTwo);
    // Comes last, when the container and the photos button are active, so that the selection
    // starts among buttons that can be seen.
    if (const Ref<KeyboardController> keys = object().Find<KeyboardController>())
        keys->InitializeSelection();
}

bool MetaGameSummaryView::OnBackPressed() {
    // During the scores, back does nothing: the match closes that display itself after its delay.
    // Once the winner is shown, back is the same as the leave button.
    if (winnerContainer->IsActive())
        TapExitButton();
    return false;
}

} // namespace Bomblin::Landing
