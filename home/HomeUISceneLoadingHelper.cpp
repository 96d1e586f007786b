/*
 * Passes the coming and going of its component on to the managers below the current world's root,
 * inactive ones included. They are looked up afresh at each call, so nothing has to be kept in
 * between.
 */
#include "home/HomeUISceneLoadingHelper.h"

#include "engine/core/World.h"
#include "home/HomeUISceneManager.h"

namespace ZU {

static std::vector<Ref<HomeUISceneManager>> AllManagers() {
    return World::Current().scenes.root().FindAllInChildren<HomeUISceneManager>(Search::InactiveToo);
}

void HomeUISceneLoadingHelper::OnCreated() {
    Log(LogLevel::Line, "HomeUIScene is loaded again.");
    for (const Ref<HomeUISceneManager>& manager : AllManagers())
        manager->OnSceneLoaded();
}

void HomeUISceneLoadingHelper::OnDestroyed() {
    Log(LogLevel::Line, "HomeUIScene is being unloaded.");
    // By now a reference may be empty, so each one is checked before its use.
    for (const Ref<HomeUISceneManager>& manager : AllManagers())
        if (manager)
            manager->OnSceneWillUnload();
}

} // namespace ZU
