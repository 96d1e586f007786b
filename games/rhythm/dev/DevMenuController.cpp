/*
 * Switches between panels and leads back to the menu scene. A panel button hides the contents
 * before showing its own, and closing runs as a coroutine that covers the screen, records the kind
 * of transition and then loads the menu.
 */
#include "games/rhythm/dev/DevMenuController.h"

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/ui/VibrationManager.h"

namespace Rhythm {

void DevMenuController::OnCreated() {
    closeButton->clicked.Subscribe(*this, [this] { Forget(Close()); });
    for (const Panel& panel : allPanels)
        panel.button->clicked.Subscribe(*this, [this, content = panel.content] {
            HideAll();
            content->SetActive(true);
        });
}

void DevMenuController::HideAll() {
    for (const Panel& panel : allPanels)
        panel.content->SetActive(false);
}

Task<void> DevMenuController::Close() {
    if (closing_.IsSet())
        co_return;
    // Stays in the coroutine's frame across both waits, so another click meanwhile finds the flag
    // set and returns.
    const Lifetime running = closing_.Set();
    VibrationManager::OnCloseButtonClick();
    co_await sceneTransitionController->ShowCover(true);
    SceneTransitionDataPasser::Instance()->lastType = SceneTransitionType::DevToMain;
    co_await zuConfig->sceneLoader->LoadSceneAsync(SceneNames::menu);
}

} // namespace Rhythm
