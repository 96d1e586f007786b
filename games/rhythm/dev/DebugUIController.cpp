/*
 * Connects the strip's buttons to the debug controller and the scene loader. Play also flips the
 * shared flag that OnFrame reads, so a click on the visible strip hides it.
 */
#include "games/rhythm/dev/DebugUIController.h"

#include "engine/async/Task.h"
#include "engine/core/World.h"
#include "engine/scene/Scenes.h"
#include "games/rhythm/app/SceneNames.h"

namespace Rhythm {

void DebugUIController::OnStart() {
    settingsButton->clicked.Subscribe(*this, [this] { ToggleButtons(); });
    playButton->clicked.Subscribe(*this, [this] {
        debugController->DebugPlay();
        ToggleButtons();
    });
    resetButton->clicked.Subscribe(*this, [this] { debugController->DebugReset(); });
    backButton->clicked.Subscribe(
        *this, [] { Forget(World::Current().scenes.Load(SceneNames::sceneIndex, LoadMode::Single)); });
}

} // namespace Rhythm
