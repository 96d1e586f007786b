#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

namespace VidirIror {

class VidirIrorGamePlayManager;
class VidirIrorSetupManager;

// Watches all of the scene's states together: logs them, tells the session and the statistics what kind of
// match it is, and lets the quality adapt during play only.
class VidirIrorManager : public Component {
public:
    // Set by the scene. An FPSCounter and AdaptiveQualitySettings stand on the same object.
    Ref<VidirIrorSetupManager> setupManager;
    Ref<VidirIrorGamePlayManager> gamePlayManager;

    // Shake, flash and shockwave.
    void EnablePostProcessing();
    void DisablePostProcessing();

protected:
    void OnStart() override;

private:
    void LogStates();
    Task<void> DescribeSession();
};

} // namespace VidirIror
