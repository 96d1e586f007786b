/*
 * Keeps the score that the rule hands over, announces it through scoreUpdated and writes it on the
 * scoreboard; a change with a place also gets a text that floats up.
 */
#include "games/party/scores/JambooPartyScoreController.h"

#include "gameframework/kit/hud/Scoreboard.h"

namespace Bomblin {

void JambooPartyScoreController::SetScore(std::shared_ptr<const IScoreType> currentScore, bool updateUI) {
    currentScore_ = std::move(currentScore);
    // Listeners get 0 as the change, even if lastDelta() still holds an earlier one.
    scoreUpdated.Raise(score(), 0);
    if (updateUI)
        scoreboard->UpdateScore(currentScore_->stringValue(), false);
}

void JambooPartyScoreController::UpdateScore(
    std::shared_ptr<const IScoreType> currentScore, std::optional<glm::vec2> position) {
    currentScore_ = std::move(currentScore);
    scoreUpdated.Raise(score(), currentScore_->lastDelta());
    scoreboard->UpdateScore(currentScore_->stringValue(), false);
    if (position && currentScore_->shouldAnimateDelta() && scoreChangeTemplate)
        scoreChangeTemplate.InstantiateAt({*position, 0}).Show(*currentScore_);
}

} // namespace Bomblin
