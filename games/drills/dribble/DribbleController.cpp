/*
 * Counts the bounces that the detection manager reports and ends once enough have come.
 * StartCounter subscribes, HandleDribbleUpdate numbers each bounce, and UpdateDribbleCount shows
 * what remains, or runs EndCounter at zero. Bounces are still counted and announced after the end,
 * until Reset stops the listening.
 */
#include "games/drills/dribble/DribbleController.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "gameframework/kit/hud/Timer.h"
#include "pose/CvDetectionManager.h"
#include "pose/ball/Dribble.h"

namespace DribbleDrill {

constexpr int tickingCount = 5; // the last ones are heard
constexpr int skippedByKey = 5;
constexpr float endTextSeconds = 1;

void DribbleController::StartCounter(float dribbleCountTarget) {
    // Ends an earlier subscription while gameCore_ still points to the core that it was made with.
    Reset();
    countTarget_ = int(dribbleCountTarget);
    dribbleCount_ = 0;
    // Must be above zero, or the first bounce would be ignored. Even a target of 0 thus ends only
    // with a bounce.
    remainingDribble_ = std::numeric_limits<int>::max();
    state.Set(DribbleCounterState::Running);
    timer->object().SetActive(true);
    timer->UpdateTimer(std::to_string(countTarget_));
    if (beginTextLabel)
        beginTextLabel->SetActive(true);
    gameCore_ = World::Current().scenes.root().FindInChildren<ARGameCore>();
    if (gameCore_)
        gameCore_->detectionManager->captureDribbleDetection.Subscribe(
            *this, [this](const Dribble& dribble) { HandleDribbleUpdate(dribble); });
}

void DribbleController::Reset() {
    if (gameCore_)
        gameCore_->detectionManager->captureDribbleDetection.Unsubscribe(*this);
}

void DribbleController::HandleDribbleUpdate(const Dribble& dribble) {
    if (beginTextLabel)
        beginTextLabel->SetActive(false);
    isDribbling_ = true;
    lastValidItemFrameTime_ = dribble.startGoingUpTime;
    ++dribbleCount_;
    Forget(UpdateDribbleCount(dribbleCount_));
}

// The counter ends once, also if the count has jumped over its target.
Task<void> DribbleController::UpdateDribbleCount(int dribbleCount) {
    // The state stays Running while the end text shows, so it is the remaining count of 0 that
    // keeps another bounce from ending the counter twice.
    if (state.value() == DribbleCounterState::Running && remainingDribble_ > 0) {
        ShowRemaining(std::max(0, countTarget_ - dribbleCount));
        if (remainingDribble_ == 0)
            co_await EndCounter();
    }
    // For the bounce that ends the counter, this waits until EndCounter is done. The parameter
    // still holds that bounce's own number, though dribbleCount_ may have moved on.
    dribbleCountUpdated.Raise(dribbleCount);
    dribbleCountDidUpdate.Raise(*this, dribbleCount);
}

void DribbleController::ShowRemaining(int remaining) {
    remainingDribble_ = remaining;
    timer->UpdateTimer(std::to_string(remaining));
    if (remaining <= tickingCount && audioSource && fastTickEffect)
        audioSource->PlayOnce(fastTickEffect);
}

Task<void> DribbleController::EndCounter() {
    if (!endText.empty()) {
        timer->UpdateTimer(endText);
        co_await Delay(endTextSeconds);
    }
    timer->object().SetActive(false);
    state.Set(DribbleCounterState::Ended);
    if (counterDidEnded)
        counterDidEnded();
}

void DribbleController::OnFrame() {
    // The initial -1 means that no bounce has come yet.
    if (lastValidItemFrameTime_ > 0 && Now().realSeconds() - lastValidItemFrameTime_ > kDribbleAliveDuration)
        isDribbling_ = false;
    // The timer shows the skipped ones only with the next bounce.
    if (DeveloperKeyWentDown(Key::D))
        dribbleCount_ += skippedByKey;
}

} // namespace DribbleDrill
