/*
 * Extends a battle session by two score counters and a mark for the local side, which it hands to
 * the base class through overrides.
 */
#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/ingame/BattleSessionController.h"

class ScoreController;

// For two players whose points ScoreControllers count.
class CompetitiveSessionController : public BattleSessionController {
public:
    // Set by the scene
    Ref<ScoreController> leftScoreController;
    Ref<ScoreController> rightScoreController;
    // Read when EndSession is called, so it has to be set by then; a later change doesn't reach
    // that session.
    bool leftIsLocal = false;

    void EndSession(const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) override;

protected:
    std::string_view name() const override { return "CompetitiveSessionController"; }
    std::optional<int> LeftScore() const override;
    std::optional<int> RightScore() const override;
};
