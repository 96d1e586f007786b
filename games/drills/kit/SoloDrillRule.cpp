#include "games/drills/kit/SoloDrillRule.h"

#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"

void SoloDrillRule::CreateScoreAndClock(int seconds) {
    scoreController_ = scoreControllerTemplate.Instantiate(object());
    timeController_ = timeControllerTemplate.Instantiate(object());
    StartClock(*timeController_, seconds);
}

void SoloDrillRule::CreateLevel(
    int maxLevel, std::shared_ptr<AudioClip> upSound, std::shared_ptr<AudioClip> downSound) {
    levelController_ = levelControllerTemplate.Instantiate(object());
    levelController_->SetMaxLevel(maxLevel);
    levelController_->SetLevel(0, false, false);
    levelController_->SetLevelProgress(0);
    levelController_->SetLevelUpSound(std::move(upSound));
    levelController_->SetLevelDownSound(std::move(downSound));
}

void SoloDrillRule::AddScore(int points, const glm::vec3& place) {
    scoreController_->UpdateScore(
        points, ScoreController::PopScoreConfig {popScoreTemplate, points, {place.x, place.y, 0}, {}});
}
