/*
 * Answers the core's Setup state with OnInitialSetupDone, which leads on to Playing.
 */
#include "gameframework/demo/StartAtOnce.h"

#include "gameframework/ingame/ARGameCore.h"

void StartAtOnce(ARGameCore& core) {
    core.state.Subscribe(core, [&core](ARGameCore::GameState state) {
        if (state == ARGameCore::GameState::Setup)
            core.OnInitialSetupDone();
    });
}
