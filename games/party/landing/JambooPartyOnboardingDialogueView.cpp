/*
 * Builds the welcome dialogue: a picture, a heading, a text and a single confirm button.
 * Confirming publishes didTapConfirmButton and leaves the dialogue open; PartyGameViewManager
 * waits for that signal, closes the view and then remembers that it was shown.
 */
#include "games/party/landing/JambooPartyOnboardingDialogueView.h"

#include "engine/render/Picture.h"
#include "engine/render/text/Font.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"

namespace Bomblin::Landing {

static void FillDialog(JambooPartyOnboardingDialogueView& view) {
    LineLayout& dialog = AddDialog(view);
    AddPicture(dialog, {.picture = Picture("icons/partying-face"), .place = Center({}, {220, 220})});
    AddLabel(dialog, {.text = Localized("party_welcome"), .size = Look::headingText, .color = Look::ink});
    AddLabel(
        dialog, {.text = Localized("party_welcome_text"), .weight = FontWeight::Bold, .color = Look::ink});
    LineLayout& buttons = AddRow(dialog, {.padding = {.top = Look::gap}});
    Button& confirm = AddButton(buttons,
        {.label = Localized("party_welcome_confirm"), .icon = "check", .name = "Confirm", .onClick = [&view] {
             view.TapConfirmButton();
         }});
    // Confirm is also given to the keyboard, as the dialogue has no other button to answer it
    // with.
    view.object().Add<KeyboardController>().buttons = {{confirm, 0}};
}

Template<JambooPartyOnboardingDialogueView> JambooPartyOnboardingDialogueView::StandardTemplate() {
    // FillDialog can be passed as it is, because the content depends on nothing but the view.
    return ViewTemplate<JambooPartyOnboardingDialogueView>({.name = "PartyOnboarding"}, FillDialog);
}

} // namespace Bomblin::Landing
