/*
 * Keeps score, clock and level for a drill with one player. CreateScoreAndClock has to run before
 * AddScore, and CreateLevel before rounds are reported. Cleared rounds fill the level bar until
 * the level is complete; a failed round drops the count and the bonus and goes down a level.
 */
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

void SoloDrillRule::HandleRoundCompletion(int roundsPerLevel) {
    // With 3 rounds per level, the bar shows 1/3, then 2/3, and the third round completes the
    // level.
    if (++clearedRounds_ < roundsPerLevel && !levelController_->IsMaxLevel())
        levelController_->SetLevelProgress(float(clearedRounds_) / float(roundsPerLevel));
    else
        HandleLevelCompletion();
}

void SoloDrillRule::HandleLevelCompletion() {
    static constexpr glm::vec3 bonusPlace(0, 0.3f, 0);
    clearedRounds_ = 0;
    ChangeLevel(1);
    // The exchange empties the bonus as it is paid, so it can't be paid twice.
    AddScore(std::exchange(levelBonus_, 0), bonusPlace);
}

void SoloDrillRule::HandleRoundFailure() {
    clearedRounds_ = 0;
    levelBonus_ = 0;
    ChangeLevel(-1);
}

void SoloDrillRule::ChangeLevel(int delta) {
    levelController_->UpdateLevel(delta);
    if (!isBarFullAtTop || !levelController_->IsMaxLevel())
        levelController_->SetLevelProgress(0);
}

float SoloDrillRule::PauseAfterRound(float longest, float reductionPerLevel) const {
    // With longest 2 and a reduction of 0.3, level 4 pauses for 0.8 seconds; from level 7 on the
    // pause is 0.
    return std::max(0.f, longest - reductionPerLevel * float(levelController_->level));
}
