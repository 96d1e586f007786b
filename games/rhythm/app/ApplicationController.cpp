/*
 * Sets the frame rate, native audio, player data and screen dimming for the game, once for the
 * surviving instance.
 */
#include "games/rhythm/app/ApplicationController.h"

#include "engine/core/FrameRate.h"
#include "engine/scene/SceneObject.h"
#include "foundation/scenetools/ScreenDimmingDisabler.h"
#include "games/rhythm/app/Singleton.h"
#include "games/rhythm/audio/NativeAudioManager.h"
#include "games/rhythm/records/PlayerDataManager.h"

namespace Rhythm {

void ApplicationController::OnCreated() {
    // Must come first, as it decides willKillItself.
    Singleton::OnCreated();
    if (!willKillItself)
        object().Add<ScreenDimmingDisabler>();
}

void ApplicationController::OnStart() {
    // A duplicate must not load the player data over what the first instance holds.
    if (willKillItself)
        return;
    FrameRate::Current().target = targetFrameRate;
    NativeAudioManager::Current().InitializeIfNeeded();
    PlayerDataManager::Instance()->LoadPlayerData();
}

} // namespace Rhythm
