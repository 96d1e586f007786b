/*
 * Leads on from the splash: to the home screen, or to the developers' view if the setting asks for
 * it.
 */
#include "foundation/startup/InitialScene.h"

#include "engine/core/World.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/startup/InGameProfileDevUI.h"

void InitialScene::OnFrame() {
    SetEnabled(false); // once is enough
    if (!PlayerPrefsStore::showInGameProfileDevUIAtLaunch())
        return LoadHomeUIScene();
    if (const auto profile = World::Current().scenes.root().FindInChildren<InGameProfileDevUI>())
        Forget(profile->OpenDevUI());
    // Only this object goes; the scene stays, and no home screen is loaded.
    object().Destroy();
}

void InitialScene::LoadHomeUIScene() {
    Forget(World::Current().scenes.Load("HomeUIScene", LoadMode::Single));
}
