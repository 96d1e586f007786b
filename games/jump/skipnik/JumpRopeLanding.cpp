/*
 * Builds the landing view and passes its choice on through the stored settings: a play button
 * writes the number of players under the game's id, while the gallery and history buttons erase
 * it. Each handler does this before it passes the press on, because the game's scene reads the
 * number when it is created. Play presses continue in the base class; the other two are published,
 * and the manager opens the activity that comes with them.
 */
#include "games/jump/skipnik/JumpRopeLanding.h"

#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/ViewTemplate.h"
#include "games/jump/skipnik/Skipnik.h"

#include <algorithm>
#include <map>

namespace JumpRope {

using LandingView = JumpRopeGameTileDetailsView;

static GameTileDetailsView& BuildLandingView(SceneObject& object) {
    MakeScreen(object, {.name = "GameTileDetailsView"});
    LandingView& view = object.Add<LandingView>();
    GameTileDetailsView::FillStandardTemplate(view, GameTileDetailsView::WithHighScore::Yes);
    // The order matters: UpdateFlexibleSettings takes the position plus one as the number of
    // players.
    view.referenceGames = {SkipnikActivity(1), SkipnikActivity(2)};
    view.collectionGame = SkipnikCollectionActivity();
    view.historyGame = SkipnikHistoryActivity();

    LineLayout& row = AddRow(*view.buttonContainer->object().parent(), {.name = "More"});
    // The click handlers of both buttons hold a reference to the view, so the buttons mustn't
    // outlive it.
    Button& farm = AddButton(row,
        {.label = Localized("skipnik_my_farm"),
            .icon = "home",
            .kind = ButtonKind::Quiet,
            .isSmall = true,
            .name = "Collection",
            .onClick = [&view] { view.OnCollectionButtonClicked(); }});
    Button& history = AddButton(row,
        {.label = Localized("skipnik_history"),
            .icon = "calendar",
            .kind = ButtonKind::Quiet,
            .isSmall = true,
            .name = "History",
            .onClick = [&view] { view.OnHistoryButtonClicked(); }});
    view.RegisterButtonToKeyboardController(farm.object(), 50);
    view.RegisterButtonToKeyboardController(history.object(), 51);
    return view;
}

Template<GameTileDetailsView> LandingView::StandardTemplate() {
    return {"GameTileDetailsView", BuildLandingView};
}

void LandingView::OnPlayPressed(const std::shared_ptr<ActivityBase>& game) {
    UpdateFlexibleSettings(game);
    GameTileDetailsView::OnPlayPressed(game);
}

void LandingView::OnPlayLongPressed(const std::shared_ptr<ActivityBase>& game) {
    UpdateFlexibleSettings(game);
    GameTileDetailsView::OnPlayLongPressed(game);
}

void LandingView::OnCollectionButtonClicked() {
    RemoveFlexibleSettings(*collectionGame);
    Analytics::VisitJumpRopeCollection(*collectionGame);
    collectionPressed.Publish(collectionGame);
}

void LandingView::OnHistoryButtonClicked() {
    RemoveFlexibleSettings(*historyGame);
    Analytics::VisitJumpRopeHistory(*historyGame);
    historyPressed.Publish(historyGame);
}

void LandingView::UpdateFlexibleSettings(const std::shared_ptr<ActivityBase>& game) const {
    // Compares pointers, not contents, so it takes the very object from the list: the second one
    // stores 2. For another game the settings stay as they are.
    const auto found = std::ranges::find(referenceGames, game);
    if (found == referenceGames.end())
        return;
    // The whole map is read and written back, which keeps the entries of other games.
    std::map<GameId, int> playerCounts = PlayerPrefsStore::flexiblePlayerSettings();
    playerCounts[game->id] = int(found - referenceGames.begin()) + 1;
    PlayerPrefsStore::SetFlexiblePlayerSettings(playerCounts);
}

void LandingView::RemoveFlexibleSettings(const ActivityBase& game) {
    std::map<GameId, int> playerCounts = PlayerPrefsStore::flexiblePlayerSettings();
    // The gallery and history share their id with the game itself, so this removes what a play
    // button stored. A missing entry is no error.
    playerCounts.erase(game.id);
    PlayerPrefsStore::SetFlexiblePlayerSettings(playerCounts);
}

void JumpRopeWelcomeGameManager::SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    DetailsViewOnlyGameManager::SetupBindingsForGameTileDetailsView(viewModel);
    // The extra brokers exist only on this type of view; with another view the base bindings are
    // all there is.
    if (const Ref<LandingView> view = gameTileDetailsView->object().Find<LandingView>())
        for (auto* pressed : {&view->collectionPressed, &view->historyPressed})
            pressed->Subscribe(
                *this, [this](const std::shared_ptr<ActivityBase>& game) { Forget(OpenGameplayView(game)); });
}

} // namespace JumpRope
