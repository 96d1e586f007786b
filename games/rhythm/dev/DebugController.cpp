/*
 * Turns key presses into calls on the game's controllers, once for each press.
 */
#include "games/rhythm/dev/DebugController.h"

#include "engine/core/World.h"
#include "engine/input/Keys.h"

namespace Rhythm {

void DebugController::OnFrame() {
    if (WentDown(Key::U))
        TogglePause();
    if (WentDown(Key::R))
        DebugReset();
    if (WentDown(Key::P))
        DebugPlay();
    if (WentDown(Key::S))
        SkipSetup();
    if (WentDown(Key::F))
        gameCoreController->QuickEndGameForDebugging();
    if (WentDown(Key::A) && actionSetupController)
        actionSetupController->QuickSetupSucceedForDebugging();
}

// The music is paused and resumed through its own controller, beside the world's time scale, so
// that sound and game stop and go on together.
void DebugController::TogglePause() {
    isPause_ = !isPause_;
    World::Current().time.SetScale(isPause_ ? 0 : 1);
    if (isPause_)
        musicController->Pause();
    else
        musicController->StartPlayingWhenReady();
}

} // namespace Rhythm
