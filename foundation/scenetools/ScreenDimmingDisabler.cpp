#include "foundation/scenetools/ScreenDimmingDisabler.h"

#include "engine/core/World.h"
#include "engine/device/Desktop.h"

void ScreenDimmingDisabler::OnEnabled() {
    Desktop& desktop = World::Current().services.Get<Desktop>();
    originalSleepTimeout_ = desktop.sleepTimeout();
    desktop.SetSleepTimeout(Desktop::never);
}

void ScreenDimmingDisabler::OnDestroyed() {
    World::Current().services.Get<Desktop>().SetSleepTimeout(originalSleepTimeout_);
}
