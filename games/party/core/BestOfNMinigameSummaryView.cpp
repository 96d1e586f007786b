/*
 * Shows both scores of a finished minigame side by side, with a crown on the higher one, until the
 * players go on. The template builds the panel, the title, a box for each player and the button;
 * SetScore later fills them from the session. The button and the back key publish the same event
 * of the model, so whoever opened the view handles both in one place.
 */
#include "games/party/core/BestOfNMinigameSummaryView.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchImage.h"

#include <cmath>
#include <string>

namespace Bomblin {

// SideOf mirrors the box, the crown and its tilt, so that both players share one layout.
static void AddScoreBox(BestOfNMinigameSummaryView& view, int playerIndex) {
    ShapeImage& box = AddPanel(view,
        {.color = PlayerColor(playerIndex),
            .cornerRadius = Look::dialogRadius,
            .place = Center({SideOf(playerIndex) * 400, -30}, {660, 400})});
    box.look.outline = 10;
    box.look.outlineColor = Look::ink;
    Label& score = AddLabel(box,
        {.text = "0", .size = Look::heroText, .color = TextColorOn(playerIndex), .place = Stretched(20)});
    score.shrinksToFit = true;
    score.isWrapped = false; // or three digits become far smaller than the two beside them
    view.playerScoreBoxes[playerIndex] = score;

    // The crown hangs on the box and moves with it; its place is measured from the middle of the
    // box.
    const Sketch crown = Sketch().Figure("crown", {0, 0}, 220, {.turn = SideOf(playerIndex) * 12});
    view.crowns[playerIndex] = AddSketchImage(box, crown, Center({SideOf(playerIndex) * 220, 260})).object();
}

Template<JambooPartyGameSummaryView> BestOfNMinigameSummaryView::StandardTemplate() {
    return {"MinigameSummary", [](SceneObject& object) -> JambooPartyGameSummaryView& {
                MakeScreen(object, {});
                BestOfNMinigameSummaryView& view = object.Add<BestOfNMinigameSummaryView>();
                AddPanel(view, {.color = Look::ink.WithAlpha(Look::dialogDim), .cornerRadius = 0});
                view.titleLabel =
                    AddLabel(view, {.text = "", .size = Look::scoreText, .place = Center({0, 300})});
                for (const int playerIndex : bothPlayers)
                    AddScoreBox(view, playerIndex);
                // The click asks for the model only when it comes, because this template runs
                // before the view is given one.
                Button& close = AddButton(view,
                    {.label = Localized("party_continue"),
                        .icon = "next",
                        .place = Center({0, -380}),
                        .name = "Continue",
                        .onClick = [&view] { view.model()->onTapCloseButton.Publish(); }});
                object.Add<KeyboardController>().buttons = {{close, 0}};
                return view;
            }};
}

void BestOfNMinigameSummaryView::SetScore(const Session& session) {
    if (titleLabel && activity)
        titleLabel->Follow(activity->title());
    // Rounded once, so that the crowns go by the numbers on the screen: 4.6 and 5.2 both show as
    // 5, and both players get a crown.
    const std::array scores {std::lround(session.leftPlayerScore), std::lround(session.rightPlayerScore)};
    for (const int playerIndex : bothPlayers) {
        playerScoreBoxes[playerIndex]->SetText(std::to_string(scores[playerIndex]));
        // A draw crowns both, 0 to 0 included. At 3 to 5 only the second player keeps the crown.
        if (crowns[playerIndex])
            crowns[playerIndex]->SetActive(scores[playerIndex] >= scores[OpponentOf(playerIndex)]);
    }
}

bool BestOfNMinigameSummaryView::OnBackPressed() {
    model()->onTapCloseButton.Publish();
    return false;
}

} // namespace Bomblin
