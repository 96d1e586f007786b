#pragma once

#include "engine/scene/Ref.h"
#include "foundation/session/Session.h"
#include "foundation/session/SessionController.h"
#include "games/party/scores/JambooPartyScoreController.h"

#include <memory>
#include <string>

namespace Bomblin {

// Saves a minigame as a battle: one session with the scores of both players.
class JambooPartyGameSessionController : public SessionController {
public:
    // Set by the scene
    Ref<JambooPartyScoreController> leftScoreController;
    Ref<JambooPartyScoreController> rightScoreController;
    std::string overrideLeftPlayerName;
    std::string overrideRightPlayerName;

    const Ref<JambooPartyScoreController>& GetScoreController(int playerIndex) const {
        return playerIndex == 0 ? leftScoreController : rightScoreController;
    }

    // Throws if a score controller is missing.
    void EndSession(const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) override;
};

} // namespace Bomblin
