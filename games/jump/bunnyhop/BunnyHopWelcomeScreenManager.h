#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/managers/SingleClassicARGameManager.h"

namespace BunnyHop {

class BunnyHopGameManager;

// Manages the landing view. Unlike other games, this one never loads its scene anew: the landing view and the
// play half take turns, and the level selection stays as it was left.
class BunnyHopWelcomeScreenManager : public SingleClassicARGameManager {
public:
    Ref<BunnyHopGameManager> bunnyHopGameManager; // set by the scene

    Task<void> OpenGameplayView(bool isRestart) override;

protected:
    void OnCreated() override;
    Task<void> ReloadScene() override; // back to the landing view

private:
    void SetPlayHalfActive(bool isActive);
};

} // namespace BunnyHop
