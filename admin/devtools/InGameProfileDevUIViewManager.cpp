/*
 * Opens or closes the profiling overlay on a key or tap and stores whether it is open. The view
 * reference is the state: it is set before the enter transition, and the view is destroyed only
 * after the exit transition.
 */
#include "admin/devtools/InGameProfileDevUIViewManager.h"

#include "admin/devtools/InGameProfileDevUIView.h"
#include "engine/input/Gestures.h"
#include "engine/input/Keys.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"

static constexpr float overlayOpacity = 0.6f;

void InGameProfileDevUIViewManager::OnFrame() {
    if (!Utils::isProduction() && (WentDown(Key::P) || WasTappedWithFingers(3)))
        Forget(view ? CloseDevUI() : OpenDevUI());
}

Task<void> InGameProfileDevUIViewManager::OpenDevUI() {
    if (view)
        co_return;
    view = viewTemplate.Instantiate(object());
    view->SetOpacity(overlayOpacity);
    co_await view->StartEnterTransition();
    PlayerPrefsStore::SetShowInGameProfileDevUIAtLaunch(true);
}

Task<void> InGameProfileDevUIViewManager::CloseDevUI() {
    if (!view || isClosing_)
        co_return;
    // The view is still there during the exit transition, so another press leads here again;
    // without this mark the view would be destroyed twice.
    isClosing_ = true;
    co_await view->StartExitTransition();
    view->object().DestroyNow();
    isClosing_ = false;
    PlayerPrefsStore::SetShowInGameProfileDevUIAtLaunch(false);
}
