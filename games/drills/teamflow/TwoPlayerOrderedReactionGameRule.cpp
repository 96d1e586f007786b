/*
 * Decides what follows when a place on the board becomes free. In the default mode it waits until
 * the whole board is empty, books the round if its numbers were all hit, moves up a level when
 * enough rounds are done, and schedules the next round. In Survival it fills the free place at
 * once. Points collect in levelTotalScore_ through HandlePointsWon until a level change pays them
 * out or drops them.
 */
#include "games/drills/teamflow/TwoPlayerOrderedReactionGameRule.h"

#include "gameframework/kit/hud/LevelController.h"

namespace TeamFlow {

void TwoPlayerOrderedReactionGameRule::StartGame() {
    OrderedBoardRule::StartGame();
    if (levelController) {
        levelController->SetLevelUpSound(config->levelUpSfx);
        levelController->SetLevelDownSound(config->levelDownSfx);
    }
    PlayMusic(config->backgroundAudio);
}

void TwoPlayerOrderedReactionGameRule::EndGame() {
    StopMusic();
    OrderedBoardRule::EndGame();
}

bool TwoPlayerOrderedReactionGameRule::IsBoardEmpty() const {
    // A place in cooldown is not Empty, so it holds back the next round. A board without bonus
    // places passes the second test, as 0 equals 0.
    return SlotsIn(orderedTargetSlots_, Slot::State::Empty).size() == orderedTargetSlots_.size()
        && SlotsIn(bonusTargetSlots_, Slot::State::Empty).size() == bonusTargetSlots_.size();
}

void TwoPlayerOrderedReactionGameRule::HandleSlotAvailable(Slot& slot) {
    if (IsSurvival()) {
        if (IsBoardEmpty())
            FinishPlay();
        else
            PlaceNextNumber(slot);
        return;
    }
    if (!IsBoardEmpty())
        return;
    // A board can also be cleared before the last number was hit; then the round isn't counted,
    // but a new one is still scheduled.
    if (roundController_->IsRoundCompleted())
        HandleRoundCompleted();
    const bool followsBadHit = lastLevelChangeReason_ == LevelChangeReason::BadHit;
    // The level is read after a possible level-up, so the delay is that of the new level. With the
    // default settings it is 0.75 s, or 0.75 + 0.5 = 1.25 s after a wrong touch.
    ScheduleRoundStart(level().delayBeforeStart + (followsBadHit ? config->badHitAdditionalDelay : 0));
}

// At the top, every round pays the bonus of a level.
void TwoPlayerOrderedReactionGameRule::HandleRoundCompleted() {
    // Counted before the comparison: with three rounds to a level, the bar shows 1/3, then 2/3,
    // and the third round moves up.
    ++roundController_->numOfRounds;
    const bool isAtTheTop = levelController && levelController->IsMaxLevel();
    if (isAtTheTop || roundController_->IsLevelCompleted(level()))
        HandleLevelUp();
    else if (levelController)
        levelController->SetLevelProgress(float(roundController_->numOfRounds) * level().progressPerRound());
}

void TwoPlayerOrderedReactionGameRule::HandleLevelUp() {
    roundController_->numOfRounds = 0;
    if (levelController) {
        levelController->UpdateLevel(1);
        // Asked after UpdateLevel, so the bar is full on arriving at the top and empty on other
        // levels.
        levelController->SetLevelProgress(levelController->IsMaxLevel() ? 1 : 0);
    }
    // The sum must be paid before it is cleared, or the bonus would be 0.
    ScoreUpdate(levelTotalScore_, levelBonusLocation);
    levelTotalScore_ = 0;
    levelSet->GoToNextLevel();
    lastLevelChangeReason_ = LevelChangeReason::GoodHit;
}

void TwoPlayerOrderedReactionGameRule::HandleLevelDown(LevelChangeReason reason) {
    // Points from before the drop don't count towards a later bonus.
    levelTotalScore_ = 0;
    OrderedBoardRule::HandleLevelDown(reason);
}

} // namespace TeamFlow
