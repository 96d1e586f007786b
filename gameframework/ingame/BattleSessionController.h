#pragma once

#include "foundation/session/SessionController.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Saves a game of two players who play against each other as a battle: one session with both scores.
class BattleSessionController : public SessionController {
public:
    // Set by the scene
    std::string overrideLeftPlayerName;
    std::string overrideRightPlayerName;

    // Throws if a score is missing.
    void EndSession(const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) override;

protected:
    virtual std::string_view name() const = 0; // in the log
    virtual std::optional<int> LeftScore() const = 0;
    virtual std::optional<int> RightScore() const = 0;
};
