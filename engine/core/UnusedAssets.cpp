#include "engine/core/UnusedAssets.h"

#include "engine/async/Waits.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

#include <malloc.h>

// The C library would give nearly each thread a reserve of its own, where freed memory is of no use to the
// others: after some games, half of all that the program takes. So all threads but the main one share a
// reserve, from the start of the program.
static const int sharedReserve = mallopt(M_ARENA_MAX, 2);

// By the next frame the old scenes' memory is gone, and the new scene holds what it shares with them.
static Task<void> FreeAssetsOfOldScenes() {
    co_await NextFrame();
    World::Current().services.Get<UnusedAssets>().Free();
}

UnusedAssets::UnusedAssets() {
    World& world = World::Current();
    world.scenes.allScenesUnloaded.Subscribe(world.lifetime(), [] { Forget(FreeAssetsOfOldScenes()); });
}

// The C library keeps what was freed. After some games, that is more than all that is in use.
void UnusedAssets::Free() const {
    freeing.Raise();
    RunOnWorker([] { malloc_trim(0); });
}
