/*
 * Keeps the singletons' parent object through scene loads and ends them together on request.
 */
#include "games/rhythm/app/SingletonManager.h"

#include "engine/core/World.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/app/Singleton.h"

namespace Rhythm {

void SingletonManager::OnCreated() {
    Singleton::OnCreated();
    if (!willKillItself)
        World::Current().scenes.KeepThroughLoads(object());
}

void SingletonManager::KillAllSingletons() {
    for (const Ref<KillableSingleton>& singleton : allSingletons)
        singleton->KillCurrentSingleton();
    // Comes last, since it destroys the object that holds the list.
    KillCurrentSingleton();
}

} // namespace Rhythm
