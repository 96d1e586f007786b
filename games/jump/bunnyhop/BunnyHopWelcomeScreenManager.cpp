/*
 * Swaps the landing view and the play half by activating one and deactivating the other.
 * OpenGameplayView leaves this object inactive, and ReloadScene reads that state as the sign that
 * the landing view has to be brought back.
 */
#include "games/jump/bunnyhop/BunnyHopWelcomeScreenManager.h"

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/scene/SceneObject.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/ingame/GameUIManager.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"

namespace BunnyHop {

void BunnyHopWelcomeScreenManager::OnCreated() {
    SetupBindingsForGameUIManager(*gameUIManager);
    Forget(OpenGameTileDetailsView());
}

void BunnyHopWelcomeScreenManager::SetPlayHalfActive(bool isActive) {
    bunnyHopGameManager->object().SetActive(isActive);
    gameUIManager->object().SetActive(isActive);
}

Task<void> BunnyHopWelcomeScreenManager::OpenGameplayView(bool) {
    co_await CloseAllViews(Animated::Yes);
    SetPlayHalfActive(true);
    object().SetActive(false);
}

Task<void> BunnyHopWelcomeScreenManager::ReloadScene() {
    if (object().IsActive()) // a second tap
        co_return;
    SetPlayHalfActive(false);
    co_await NextFrame(); // or the key that has led here would close the landing view, too
    // Another call may have passed the first check during the wait and opened the landing view
    // already.
    if (object().IsActive())
        co_return;
    object().SetActive(true);
    co_await OpenGameTileDetailsView();
}

} // namespace BunnyHop
