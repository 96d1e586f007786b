/*
 * Builds a grid of play buttons and reports which minigame is to start, by a tap or by itself
 * after a wait. The template lays out the fixed parts first; OnStart then makes one button for
 * each entry of miniGames, so that list must be filled before the view starts. Both ways to start
 * end in onTapStart, and isAutoAdvance decides which of them is open. Whoever changes that flag
 * later has to call AdvanceModeDidUpdate, which brings the screen and the timer in line with it.
 */
#include "games/party/collection/PartyMiniGameSelectionView.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "games/party/art/PartyFloor.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchImage.h"

#include <memory>

namespace Bomblin::Landing {

constexpr int columnCount = 4;
constexpr glm::vec2 tileSize(400, 250);
constexpr float autoAdvanceSeconds = 3;

static PlayButtonLarge& BuildPlayButton(SceneObject& object) {
    UIRectangle::On(object).SetSize(tileSize);
    Button& tile = AddTile(object, {});
    AddSketchImage(tile, Sketch().Disc({0, -32}, 84, white.WithAlpha(Look::courtLineOpacity)));
    AddPicture(tile, {.place = Center({0, 32}, {150, 150})});
    tile.label = AddLabel(tile, {.text = "", .place = BottomStrip(60, 12, Look::gap)});
    tile.label->isWrapped = false;
    // With wrapping off, a long title gets smaller instead of taking a second line in the strip.
    tile.label->shrinksToFit = true;
    return PlayButtonLarge::On(tile);
}

static void Fill(PartyMiniGameSelectionView& view) {
    AddPartyFloor(view);
    AddLabel(
        view, {.text = Localized("party_collection"), .size = Look::clockText, .place = Center({0, 434})});
    // Four cells in a row have only three gaps between them, so the gap added to the last cell is
    // taken off again: 4 * 400 plus three gaps wide, 3 * 250 plus two gaps high.
    const glm::vec2 gridSize = (tileSize + Look::gap) * glm::vec2(columnCount, 3) - Look::gap;
    view.buttonGridContainer =
        AddGrid(view, {.cellSize = tileSize, .columns = columnCount, .place = Center({0, -70}, gridSize)});
    view.buttonGroup = view.buttonGridContainer->object().Add<GroupOpacity>();
    view.playButtonTemplate = {"MiniGame", BuildPlayButton};
    view.autoAdvanceIndicator =
        AddLabel(view, {.text = Localized("party_get_ready"), .size = Look::scoreText, .place = Center()})
            .object();
    view.closeButton = AddRoundButton(view,
        {.icon = "back", .place = TopLeft({Look::safeX, Look::safeY}), .name = "Close", .onClick = [&view] {
             view.TapCloseButton();
         }});

    view.lastCell = AddGroup(view, {.name = "Hint"}).object();
    AddLabel(*view.lastCell,
        {.text = Localized("setup_instruction_then_step_back"), .place = Center({}, {348, 150})});

    KeyboardController& keys = view.object().Add<KeyboardController>();
    // The minigames count from 0, so -1 puts the close button before the first of them.
    keys.buttons = {{view.closeButton, -1}};
    keys.selectWithSortOrder = true;
    // One row down is four places on in the sort order: from button 1 to button 5.
    keys.verticalButtonDelta = columnCount;
}

Template<PartyMiniGameSelectionView> PartyMiniGameSelectionView::StandardTemplate() {
    return ViewTemplate<PartyMiniGameSelectionView>({.name = "MiniGameSelection"}, Fill);
}

void PartyMiniGameSelectionView::OnStart() {
    const Ref<KeyboardController> keys = object().Find<KeyboardController>();
    int sortOrder = 0;
    for (const std::shared_ptr<ActivityBase>& miniGame : miniGames) {
        PlayButtonLarge& button = playButtonTemplate.Instantiate(buttonGridContainer->object());
        button.object().name = miniGame->sceneName;
        button.UpdateButtonStyle(*miniGame, true, true);
        // The captures are copies, so each button keeps its own minigame and number while
        // sortOrder counts on.
        button.object().Find<Button>()->clicked.Subscribe(*this, [this, miniGame, keys, sortOrder] {
            if (keys)
                keys->initialSortOrder = sortOrder; // where the players come back to
            if (!isAutoAdvance)
                onTapStart.Publish(miniGame);
        });
        RegisterButtonToKeyboardController(button.object(), sortOrder++);
    }
    // Only now, when all buttons are in the grid, or the hint would not come after them.
    if (lastCell)
        lastCell->SetParent(buttonGridContainer->object());
    // After the buttons are registered, so that there is something to select.
    if (keys)
        keys->InitializeSelection();
    AdvanceModeDidUpdate();
}

void PartyMiniGameSelectionView::AdvanceModeDidUpdate() {
    closeButton->object().SetActive(!isAutoAdvance);
    autoAdvanceIndicator->SetActive(isAutoAdvance);
    buttonGroup->alpha = isAutoAdvance ? 0.2f : 1;
    // Without this, a wait begun before the change would still run out and could start a minigame
    // early, or a second time.
    CancelCalls();
    CallAfter(autoAdvanceSeconds, [this] { StartAutoAdvanceIfNeeded(); });
}

void PartyMiniGameSelectionView::StartAutoAdvanceIfNeeded() {
    // The flag is asked again when the time is up, as the wait also runs in the mode with taps.
    // The index wraps around: with 12 minigames, 13 starts the one at 1. An empty list is left out
    // first, since the remainder by 0 is undefined.
    if (isAutoAdvance && !miniGames.empty())
        onTapStart.Publish(miniGames[currMiniGameIndex % miniGames.size()]);
}

} // namespace Bomblin::Landing
