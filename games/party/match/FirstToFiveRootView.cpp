/*
 * Builds the backdrop of a match and turns taps, keys and the back action into two messages. The
 * spin and close buttons sit in a group that starts hidden; ShowWheelControls brings it up while a
 * wheel waits for its spin and hides it again. The view decides nothing itself: whoever subscribes
 * to onTapSpin and onTapClose acts on them.
 */
#include "games/party/match/FirstToFiveRootView.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "games/party/art/PartyFloor.h"

namespace Bomblin::Landing {

static void Fill(FirstToFiveRootView& view) {
    view.floor = AddPartyFloor(view);
    UIRectangle& controls = AddGroup(view, {.name = "WheelControls"});
    view.wheelControls = controls.object();
    view.wheelControls->SetActive(false);
    Button& spin = AddButton(controls,
        {.label = Localized("party_slap_the_wheel"),
            .kind = ButtonKind::Quiet,
            .place = Center({0, -430}),
            .name = "Spin",
            .onClick = [&view] { view.onTapSpin.Publish(); }});
    // In the corner of the camera's picture and below its bunting, whatever shape the screen has.
    Button& close = AddRoundButton(
        controls, {.icon = "close", .place = Center({-812, 340}), .name = "Close", .onClick = [&view] {
                       view.onTapClose.Publish();
                   }});
    view.object().Add<KeyboardController>().buttons = {{close, -1}, {spin, 0}};
}

Template<FirstToFiveRootView> FirstToFiveRootView::StandardTemplate() {
    return ViewTemplate<FirstToFiveRootView>({.name = "FirstToFiveRoot"}, Fill);
}

// The group has to be active before the keyboard's selection is set up, because its buttons are
// what gets selected.
void FirstToFiveRootView::ShowWheelControls(bool areShown) const {
    wheelControls->SetActive(areShown);
    if (areShown)
        object().Find<KeyboardController>()->InitializeSelection();
}

// Back counts as a tap on close only while the controls are shown; at other times it publishes
// nothing.
bool FirstToFiveRootView::OnBackPressed() {
    if (wheelControls->IsActive())
        onTapClose.Publish();
    return false;
}

} // namespace Bomblin::Landing
