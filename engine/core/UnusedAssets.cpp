#include "engine/core/UnusedAssets.h"

#include "engine/async/Waits.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

#include <malloc.h>

// By the next frame the old scenes' memory is gone, and the new scene holds what it shares with them.
static Task<void> FreeAssetsOfOldScenes() {
    co_await NextFrame();
    World::Current().services.Get<UnusedAssets>().Free();
}

UnusedAssets::UnusedAssets() {
    World& world = World::Current();
    world.scenes.allScenesUnloaded.Subscribe(world.lifetime(), [] { Forget(FreeAssetsOfOldScenes()); });
}

// The C library keeps for each thread what it has freed. After some games, that is more than all that is in
// use.
void UnusedAssets::Free() const {
    freeing.Raise();
    RunOnWorker([] { malloc_trim(0); });
}
