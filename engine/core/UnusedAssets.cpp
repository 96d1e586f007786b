#include "engine/core/UnusedAssets.h"

#include "engine/async/Waits.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

#include <malloc.h>

#include <mutex>

// By the next frame the old scenes' memory is gone, and the new scene holds what it shares with them.
static Task<void> FreeAssetsOfOldScenes() {
    co_await NextFrame();
    World::Current().services.Get<UnusedAssets>().Free();
}

UnusedAssets::UnusedAssets() {
    World& world = World::Current();
    world.scenes.allScenesUnloaded.Subscribe(world.lifetime(), [] { Forget(FreeAssetsOfOldScenes()); });
}

// One worker at a time: where a sanitizer has its own memory, the C library sets up its part at the first
// call, and crashes if another one comes meanwhile.
static void TrimMemory() {
    static std::mutex trimming;
    const std::lock_guard lock(trimming);
    malloc_trim(0);
}

// The C library keeps for each thread what it has freed. After some games, that is more than all that is in
// use.
void UnusedAssets::Free() const {
    freeing.Raise();
    RunOnWorker(TrimMemory);
}
