/*
 * Overrides the device's sleep timeout when enabled and puts the earlier one back when destroyed.
 */
#include "foundation/scenetools/ScreenDimmingDisabler.h"

#include "engine/core/World.h"
#include "engine/device/Desktop.h"

void ScreenDimmingDisabler::OnCreated() {
    // Read here and not in OnEnabled, which can run repeatedly and would then remember
    // Desktop::never.
    originalSleepTimeout_ = World::Current().services.Get<Desktop>().sleepTimeout();
}

void ScreenDimmingDisabler::OnEnabled() {
    World::Current().services.Get<Desktop>().SetSleepTimeout(Desktop::never);
}

void ScreenDimmingDisabler::OnDestroyed() {
    World::Current().services.Get<Desktop>().SetSleepTimeout(originalSleepTimeout_);
}
