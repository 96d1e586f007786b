/*
 * Shows the minigames of the collection's tile in a grid and plays the one that is picked. Opening
 * the manager opens the grid; a pick runs the game's scene as a task, and closing the grid leaves
 * the collection.
 */
#include "games/party/collection/MiniGameCollectionViewManager.h"

#include "engine/async/TaskQueue.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "games/party/collection/PartyMiniGameSelectionView.h"
#include "games/party/core/PartyGameUIManager.h"

namespace Bomblin::Landing {

Template<BaseMetaGameViewManager> MiniGameCollectionViewManager::StandardTemplate() {
    return {"MiniGameCollection", [](SceneObject& object) -> BaseMetaGameViewManager& {
                MiniGameCollectionViewManager& collection = object.Add<MiniGameCollectionViewManager>();
                collection.templates = {PartyMiniGameSelectionView::StandardTemplate()};
                return collection;
            }};
}

Task<void> MiniGameCollectionViewManager::OpenMiniGameSelectionView() {
    PartyMiniGameSelectionView& view = GetTemplate<PartyMiniGameSelectionView>().Instantiate(object());
    // Before OpenView, because the view builds its buttons from miniGames when it starts.
    view.tile = tile;
    view.miniGames = tile->miniGames;
    view.onTapStart.Subscribe(*this, WhileBusy::Drop,
        [this](const std::shared_ptr<ActivityBase>& miniGame) { return OpenMiniGameScene(miniGame); });
    view.onTapClose.Subscribe(*this, [this] { Leave(); });
    co_await OpenView(view);
}

// An active set-up view makes PartyGameUIManager go through the full set-up; with an inactive one
// it would go straight on to the game.
static void PrepareForFreePlay(PartyGameUIManager& screens) {
    screens.gameSetupView->object().SetActive(true);
}

Task<void> MiniGameCollectionViewManager::OpenMiniGameScene(std::shared_ptr<ActivityBase> miniGame) {
    co_await PlayMiniGameScene(miniGame, PrepareForFreePlay);
}

} // namespace Bomblin::Landing
