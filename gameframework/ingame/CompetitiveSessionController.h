#pragma once

#include "engine/scene/Ref.h"
#include "foundation/session/SessionController.h"

class ScoreController;

// Saves sessions of two players who play against each other.
class CompetitiveSessionController : public SessionController {
public:
    // Set by the scene
    Ref<ScoreController> leftScoreController;
    Ref<ScoreController> rightScoreController;
    std::string overrideLeftPlayerName;
    std::string overrideRightPlayerName;
    bool leftIsLocal = false;

    // Throws if a score is missing.
    void EndSession(const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) override;
};
