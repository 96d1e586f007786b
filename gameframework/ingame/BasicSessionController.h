#pragma once

#include "engine/scene/Ref.h"
#include "foundation/session/SessionController.h"

class ScoreController;

// Saves sessions with one score.
class BasicSessionController : public SessionController {
public:
    Ref<ScoreController> scoreController; // otherwise the first object tagged "ScoreController" has it

    void EndSession(const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) override;

private:
    float FinalScore() const;
};
