/*
 * Builds a dialog with a picture, two texts and one button. A tap goes through the view's
 * OnTapGetStartedButton to its message broker, so whoever listens there decides what happens next;
 * the dialog does not close itself here.
 */
#include "games/jump/bunnyhop/summary/BunnyHopNewLevelDialog.h"

#include "engine/render/Picture.h"
#include "engine/render/text/Font.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/BinaryCanvasScalarMatch.h"

namespace BunnyHop {

Template<BunnyHopNewLevelDialog> BunnyHopNewLevelDialog::StandardTemplate() {
    return ViewTemplate<BunnyHopNewLevelDialog>({.name = "NewLevelDialog"}, [](BunnyHopNewLevelDialog& view) {
        view.object().Add<BinaryCanvasScalarMatch>();
        LineLayout& dialog = AddDialog(view);
        AddPicture(dialog, {.picture = Picture("icons/toy-bunny"), .place = Center({}, glm::vec2(260))});
        AddLabel(dialog,
            {.text = Localized("bunny_hop_new_levels"), .size = Look::headingText, .color = Look::ink});
        AddLabel(dialog,
            {.text = Localized("bunny_hop_new_levels_text"), .weight = FontWeight::Bold, .color = Look::ink});
        // The handler keeps a reference to the view, so the view has to live as long as its button
        // can be tapped.
        Button& start = AddButton(AddRow(dialog),
            {.label = Localized("button_lets_play"), .name = "GetStarted", .onClick = [&view] {
                 view.OnTapGetStartedButton();
             }});
        // The start button is the only one registered, so it is the only choice for the keyboard.
        view.object().Add<KeyboardController>().RegisterButton({start, 0});
    });
}

} // namespace BunnyHop
