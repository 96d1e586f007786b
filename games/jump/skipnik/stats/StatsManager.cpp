/*
 * Holds the all-time jump count and time as observable values. Enabling it reads them from the
 * device, reports them and sends them to the backend, whose answer may bring a correction that is
 * added and saved. With the override set, the two initial values are used instead and that whole
 * path is skipped.
 */
#include "games/jump/skipnik/stats/StatsManager.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/SaveJumpRopeUserInfo.h"
#include "engine/async/Stream.h"
#include "engine/async/Task.h"
#include "engine/input/Keys.h"
#include "foundation/Logger.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/kit/DeveloperKeys.h"

#include <string>

namespace JumpRope {

void StatsManager::OnEnabled() {
    if (overrideWithInitialValues) {
        jumpCount.Set(initialCount);
        totalTime.Set(initialTotalTime);
    } else {
        LoadAllTimeStats();
    }
}

void StatsManager::LoadAllTimeStats() {
    const auto stored = PlayerPrefsStore::JumpRope::allTimeStats();
    jumpCount.Set(stored.jumpCount);
    totalTime.Set(stored.totalTime);
    Analytics::ReportJumpRopeStats(stored.jumpCount, stored.totalTime);
    // Not awaited: the stored totals are in use at once, and a correction may arrive at any later
    // moment.
    Forget(Synchronize());
}

Task<void> StatsManager::Synchronize() try {
    const auto answer = co_await First(
        ParseGraphQLManager::instance().SaveJumpRopeUserInfo(jumpCount.value(), totalTime.value()));
    if (answer.data)
        ApplyCorrection(answer.data->saveJumpRopeUserInfo.totalJumpCountDelta,
            answer.data->saveJumpRopeUserInfo.totalJumpTimeDelta);
} catch (const std::exception& error) { // offline, for example: the device's own totals remain
    Logger::Log("The jump totals were not synchronised: " + std::string(error.what()));
}

void StatsManager::ApplyCorrection(double countDelta, double timeDelta) {
    if (countDelta == 0 && timeDelta == 0)
        return;
    // With 100 stored, 20 jumped in a game and 5 added here, the total is 125; subtracting this 5
    // leaves the game its own 20.
    countCorrection_ += int(countDelta);
    timeCorrection_ += float(timeDelta);
    // The delta is added to the present value, not to the one that was sent, so jumps made while
    // waiting are kept. It is cut to a whole number just as in the correction above, and the two
    // stay in step.
    jumpCount.Set(jumpCount.value() + int(countDelta));
    totalTime.Set(totalTime.value() + float(timeDelta));
    SavePrefs();
    Analytics::ReportJumpRopeStats(jumpCount.value(), totalTime.value());
}

void StatsManager::SavePrefs() const {
    if (savesTotals)
        PlayerPrefsStore::JumpRope::SetAllTimeStats({jumpCount.value(), totalTime.value()});
}

void StatsManager::OnFrame() {
    if (!DeveloperKeys::Current().areOn || (!WentUp(Key::X) && !WentUp(Key::Z)))
        return;
    const int nextThreshold = gameConfig->GetNextUnlockPair(jumpCount.value()).second;
    // With four animals unlocked, Z sets the count to what the third one (index 2) requires, which
    // locks the fourth again. With one unlocked it does nothing, nor does X when the next
    // threshold is -1.
    const int unlocked = gameConfig->GetNumUnlockedCharacters(jumpCount.value());
    if (WentUp(Key::X) && nextThreshold != -1)
        jumpCount.Set(nextThreshold);
    else if (WentUp(Key::Z) && unlocked > 1)
        jumpCount.Set((*gameConfig)[unlocked - 2].requiredCount);
}

} // namespace JumpRope
