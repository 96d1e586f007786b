/*
 * Adapts the shared tile details view to the party's tile. The template lets FillStandardTemplate
 * build the usual layout without a high score, then the overrides fill and show its button
 * container with one play button per game, leaving out the party itself.
 */
#include "games/party/landing/JambooPartyTileDetailsView.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "gameframework/views/landing/GamePlayButtonController.h"

#include <memory>

namespace Bomblin::Landing {

Template<GameTileDetailsView> JambooPartyTileDetailsView::StandardTemplate() {
    return {"PartyTileDetails", [](SceneObject& object) -> GameTileDetailsView& {
                MakeScreen(object, {});
                JambooPartyTileDetailsView& view = object.Add<JambooPartyTileDetailsView>();
                FillStandardTemplate(view, WithHighScore::No);
                // This has to follow FillStandardTemplate, which lays out the view; both overrides
                // below go through buttonGridContainer.
                view.buttonGridContainer = view.buttonContainer;
                return view;
            }};
}

void JambooPartyTileDetailsView::SetupPlayButtons(const GameTile& tile) {
    int sortOrder = 0;
    for (const std::shared_ptr<ActivityBase>& game : tile.games) {
        // The skipped game uses up no sort order, so the keyboard order has no gap: with the party
        // second of three games, the other two get 0 and 1.
        if (game->id == GameId::JambooParty)
            continue;
        GamePlayButtonController& button = playButtonPref.Instantiate(buttonGridContainer->object());
        button.game = game;
        button.gameTileView = *this;
        button.object().Find<PlayButtonLarge>()->UpdateButtonStyle(*game, true, true);
        RegisterButtonToKeyboardController(button.object(), sortOrder++);
    }
}

void JambooPartyTileDetailsView::SetButtonsContainerActive() {
    buttonGridContainer->object().SetActive(true);
}

} // namespace Bomblin::Landing
