/*
 * Adds up frame times while running and not paused.
 */
#include "foundation/session/SessionTimer.h"

#include "engine/core/World.h"

void SessionTimer::OnFrame() {
    if (isRunning && !World::Current().application.IsPaused())
        timeElapsed += Now().frameSeconds();
}
