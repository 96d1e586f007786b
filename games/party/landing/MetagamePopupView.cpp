/*
 * Builds the popup that describes a metagame before it starts, and fills it from the tile.
 * BuildPopup creates the labels empty because the tile is not known yet; whoever instantiates the
 * popup must set the tile before OnStart runs, which reads it for the title, player count,
 * duration and long instruction. The two buttons go to the Tap methods inherited from the base
 * view.
 */
#include "games/party/landing/MetagamePopupView.h"

#include "engine/render/text/Font.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"

#include <string>

namespace Bomblin::Landing {

static BaseMetaGameDetailsView& BuildPopup(SceneObject& object) {
    MakeScreen(object, {});
    MetagamePopupView& view = object.Add<MetagamePopupView>();
    LineLayout& dialog = AddDialog(view);
    view.titleLabel = AddLabel(dialog, {.text = "", .size = Look::headingText, .color = Look::ink});
    view.playerAndDurationLabel = AddLabel(dialog, {.text = "", .color = Look::mat});
    view.introLabel = AddLabel(dialog, {.text = "", .weight = FontWeight::Bold, .color = Look::ink});

    // The bottom padding is as wide as the focus ring, which leaves room for it under the buttons.
    LineLayout& buttons = AddRow(
        dialog, {.spacing = Look::buttonGap, .padding = {.top = Look::gap, .bottom = Look::focusRingWidth}});
    Button& close = AddRoundButton(
        buttons, {.icon = "close", .name = "Close", .onClick = [&view] { view.TapCloseButton(); }});
    Button& start = AddButton(buttons,
        {.label = Localized("button_lets_play"), .icon = "play", .name = "Start", .onClick = [&view] {
             view.TapStartButton();
         }});
    AddLabel(dialog, {.text = Localized("setup_instruction_then_step_back"), .color = Look::ink});
    KeyboardController& keys = object.Add<KeyboardController>();
    keys.buttons = {{close, 0}, {start, 1}};
    // Order 1 is the start button's, so the keyboard begins there and not on close.
    keys.initialSortOrder = 1;
    return view;
}

Template<BaseMetaGameDetailsView> MetagamePopupView::StandardTemplate() {
    return {"MetagamePopup", BuildPopup};
}

void MetagamePopupView::OnStart() {
    // One player has a text of its own; other counts are put in for the placeholder "0", so a tile
    // for 2 players passes "2".
    const LocalizedString players = tile->numberOfPlayers == 1
        ? Localized("party_one_player")
        : Localized("party_players").With("0", std::to_string(tile->numberOfPlayers));
    if (titleLabel && tile->game)
        titleLabel->Follow(tile->game->title());
    // Two strings are joined here into plain text, so this label is set once, unlike the title and
    // the instruction, which follow their sources.
    playerAndDurationLabel->SetText(players.Text() + " • " + tile->durationString.Text());
    introLabel->Follow(tile->longInstruction);
}

} // namespace Bomblin::Landing
