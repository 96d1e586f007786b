/*
 * Counts frame time against a total, and passes on each change of the whole seconds that remain.
 * StartTimer sets the total and the state, OnFrame adds time while that is Running, and
 * UpdateRemainingTime shows the value, plays the tick and raises the events.
 */
#include "gameframework/kit/hud/TimeController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "gameframework/kit/hud/Timer.h"

#include <fmt/format.h>

constexpr int shortGame = 11; // seconds: below it, all of the game is a hurry

void TimeController::StartTimer(int duration) {
    totalTime_ = duration;
    state = TimeState::Running;
    UpdateRemainingTime();
}

void TimeController::OnFrame() {
    if (DeveloperKeyWentDown(Key::T))
        elapsed_ += 5;
    if (state != TimeState::Running)
        return;
    elapsed_ += Now().frameSeconds();
    UpdateRemainingTime();
}

void TimeController::UpdateRemainingTime() {
    // Elapsed time is rounded down: of 60 seconds, 60 remain until the first is over, and 0 is
    // reached only after all of them.
    const int remaining = std::max(0, totalTime_ - int(std::floor(elapsed_)));
    if (remaining == remainingTime_)
        return;
    remainingTime_ = remaining;
    if (timer)
        Show();
    if (remaining <= fastTiickPeriod && audioSource && fastTickEffect)
        audioSource->PlayOnce(fastTickEffect);
    // Set before the events, so that listeners already find Ended when they hear of 0.
    if (remaining == 0)
        state = TimeState::Ended;
    timeUpdated.Raise(remaining);
    timeDidUpdate.Raise(*this, remaining);
}

void TimeController::Show() const {
    // 75 seconds become 01:15.
    timer->UpdateTimer(fmt::format("{:02}:{:02}", remainingTime_ / 60, remainingTime_ % 60));
    if (totalTime_ < shortGame || (showHurryColor && remainingTime_ <= hurryPeriod))
        timer->UpdateBackgroundAndTextColor(colorWhenHurry, textColorWhenHurry);
}
