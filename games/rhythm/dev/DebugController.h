#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/setup/ActionSetupController.h"
#include "games/rhythm/setup/GameSetupController.h"

namespace Rhythm {

// The developers' keys in a game scene: U pauses, R resets, P plays, F finishes, S and A skip the two
// stages of the set-up.
class DebugController : public Component {
public:
    // Set by the scene
    Ref<MusicController> musicController;
    Ref<GameCoreController> gameCoreController;
    Ref<GameSetupController> gameSetupController;
    Ref<ActionSetupController> actionSetupController; // may be missing

    void DebugPlay() { Forget(gameCoreController->StartPlaying(0)); }
    void DebugReset() { gameCoreController->ResetGame(); }
    void SkipSetup() { gameSetupController->ForcePoseSetupSuccess(); }

protected:
    void OnFrame() override;

private:
    void TogglePause();

    bool isPause_ = false;
};

} // namespace Rhythm
