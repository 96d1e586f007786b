/*
 * Keeps its object through scene loads, unless it will kill itself.
 */
#include "foundation/startup/SingletonRoot.h"

#include "engine/core/World.h"

void SingletonRoot::OnCreated() {
    Singleton::OnCreated();
    if (!willKillItself())
        World::Current().scenes.KeepThroughLoads(object());
}
