#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewManager.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/Players.h"
#include "games/party/landing/PartyMetaGameTile.h"

#include <array>
#include <functional>
#include <memory>
#include <optional>

namespace Bomblin {
class PartyGameUIManager;
}

namespace Bomblin::Landing {

// Runs a metagame: its own views above the landing's, and the minigames, each in a scene beside the party's.
class BaseMetaGameViewManager : public ViewManager {
public:
    // Set before it starts
    Ref<ViewManager> presenter; // the landing's manager; a demo has none
    Ref<PartyMetaGameTile> tile;
    Ref<InputDispatcher> eventSystem;

    AsyncMessageBroker<> restartMetaGame; // asks for a fresh manager of the same tile

protected:
    struct MiniGameResult {
        bool hasEnded = false; // else it was left before
        bool isEndedByStopButton = false;
        std::array<int, playerCount> scores {};
    };

    // Switches the party's scene off, plays the minigame until it is left, and comes back. `prepare` changes
    // its screens before they start. No result if it could not be played, which is logged.
    Task<std::optional<MiniGameResult>> PlayMiniGameScene(
        std::shared_ptr<ActivityBase> miniGame, std::function<void(PartyGameUIManager&)> prepare);

    void SetPresenterActive(bool isActive) const;

    // Gives the screen back to the landing. The manager goes at the end of the frame. False if it had left
    // already, or plays a minigame.
    bool Leave();
};

} // namespace Bomblin::Landing
