/*
 * Opens and closes a set-up view together with a second canvas, which appears after the view has
 * opened and goes after the view has closed. Both get the same sorting order; queries read the
 * view alone.
 */
#include "gameframework/ingame/setup/GameSetupViewContainer.h"

#include "engine/ui/Canvas.h"
#include "gameframework/ingame/setup/GameSetupView.h"

bool GameSetupViewContainer::isActive() const { return gameSetupView->object().IsActive(); }

int GameSetupViewContainer::canvasSortingOrder() const { return gameSetupView->canvas().order; }

void GameSetupViewContainer::SetCanvasSortingOrder(int order) {
    gameSetupView->canvas().order = order;
    gameSetupViewUI->Find<Canvas>()->order = order;
}

Task<void> GameSetupViewContainer::OpenView() {
    co_await OpenView(gameSetupView);
    gameSetupViewUI->SetActive(true);
}

Task<void> GameSetupViewContainer::CloseView() {
    co_await CloseView(gameSetupView);
    gameSetupViewUI->SetActive(false);
}
