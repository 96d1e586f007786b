#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <optional>

class ARGameCore;

namespace VidirIror {

class PhotonConnectionManager;
class QuantumRunnerManager;
class VidirIrorGameStateBridge;
class VidirIrorOverlayTextManager;

// Ends a match exactly once, whoever notices first: says why, tells the opponent, and stops the game.
class VidirIrorGameEndManager : public Component {
public:
    enum class ScreenType {
        NoEndScreen,
        LocalPlayerWin,
        LocalPlayerLose,
        LocalPlayerDisconnected,
        LocalPlayerTriggeredEnd,
        OpponentDisconnected,
        OpponentTriggeredEnd,
    };

    // Set by the scene
    Ref<ARGameCore> arGameCore;
    Ref<VidirIrorGameStateBridge> bridge;
    Ref<PhotonConnectionManager> connectionManager;
    Ref<QuantumRunnerManager> quantumRunnerManager;
    Ref<VidirIrorOverlayTextManager> overlayTextManager;

    void TriggerEndGame(ScreenType screenType);

protected:
    void OnStart() override;

private:
    std::optional<ScreenType> FindEnd() const;
    Task<void> ShowEnd(ScreenType screenType);
    Task<void> ShutdownQuantumAndPhotonConnection(ScreenType screenType);

    bool isEndingOrEnded_ = false;
};

} // namespace VidirIror
