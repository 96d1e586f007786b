/*
 * Builds the party's landing screen in code: the floor, bunting and drawings, three texts about
 * the given activity and three buttons. The template holds the activity and runs Fill on a new
 * view, which ties the buttons to the view's Tap methods. Those only publish, so where a tap leads
 * is up to the subscriber, here PartyGameViewManager.
 */
#include "games/party/landing/JambooPartyLandingView.h"

#include "engine/render/text/Font.h"
#include "engine/render/text/TextBlock.h"
#include "engine/text/LocalizedString.h"
#include "engine/text/TextSource.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "games/party/art/PartyFloor.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchImage.h"

namespace Bomblin::Landing {

static void Fill(JambooPartyLandingView& view, const ActivityBase& party) {
    AddPartyFloor(view);
    AddSketchImage(view, Bunting(), TopCenter());
    // Texts, drawings and the play button share a centred 1920 x 1080 page and keep their
    // distances to one another; help and back are placed on the view itself, at its top corners.
    UIRectangle& page = AddGroup(view, {.place = Center({}, {1920, 1080})});
    AddSketchImage(page,
        Sketch().Figure("balloon", {290, -170}, 300, {.turn = -12}).Figure("party-popper", {560, 70}, 560));

    // Each text gets a box 1000 wide and shrinks to fit it, so a long translation can't run into
    // its neighbour: the title takes 330 to 520, the rule 530 to 610, and the play button starts
    // at 690.
    const auto addText = [&](const TextSource& text, float size, FontWeight weight, float top, float height) {
        Label& label = AddLabel(page,
            {.text = text,
                .size = size,
                .weight = weight,
                .alignment = HorizontalAlignment::Left,
                .place = TopLeft({Look::safeX, top}, {1000, height})});
        label.shrinksToFit = true;
    };
    addText(party.title(), Look::titleText, FontWeight::Black, 330, 190);
    addText(party.localizedShortRule, Look::tileText, FontWeight::Bold, 530, 80);
    addText(Localized("party_where_to_stand"), Look::bodyText, FontWeight::Bold, 966, 60);

    Button& play = AddButton(page,
        {.label = Localized("play_button"),
            .icon = "play",
            .place = TopLeft({Look::safeX, 690}),
            .name = "Play",
            .onClick = [&view] { view.TapPlayButton(); }});
    Button& help = AddRoundButton(view,
        {.icon = "help", .place = TopRight({Look::safeX, belowBunting}), .name = "Help", .onClick = [&view] {
             view.TapWatchVideo();
         }});
    Button& back = AddRoundButton(view,
        {.icon = "back", .place = TopLeft({Look::safeX, belowBunting}), .name = "Close", .onClick = [&view] {
             view.TapBackButton();
         }});
    view.object().Add<KeyboardController>().buttons = {{back, -1}, {play, 0}, {help, 1}};
}

Template<JambooPartyLandingView> JambooPartyLandingView::StandardTemplate(
    std::shared_ptr<ActivityBase> party) {
    // The lambda's own shared_ptr keeps the activity alive as long as the template can still fill
    // views. It must not be null, since Fill gets it dereferenced.
    return ViewTemplate<JambooPartyLandingView>(
        {.name = "PartyLanding"}, [party](JambooPartyLandingView& view) { Fill(view, *party); });
}

} // namespace Bomblin::Landing
