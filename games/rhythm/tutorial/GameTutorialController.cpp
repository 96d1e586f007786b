/*
 * Builds the script of a tutorial, sorts it by time and, frame by frame, runs the events that the
 * play clock has reached.
 */
#include "games/rhythm/tutorial/GameTutorialController.h"

#include "engine/async/Task.h"
#include "engine/core/Log.h"
#include "games/rhythm/tutorial/TutorialEvents.h"

namespace Rhythm {

static constexpr float startDelay = 1;

void GameTutorialController::TurnOn() {
    Log(LogLevel::Line, "Tutorial Controller is turned on.");
    root->SetActive(true);
}

void GameTutorialController::StartPlaying() {
    inMusicEvents_ = CreateInMusicEvents();
    // OnFrame stops at the first event still to come, so the order matters. Events with equal
    // times may swap places and must not depend on each other.
    std::sort(inMusicEvents_.begin(), inMusicEvents_.end(),
        [](const auto& one, const auto& other) { return one.happenTimestamp < other.happenTimestamp; });
    Forget(gameCoreController->StartPlaying(startDelay));
}

void GameTutorialController::OnFrame() {
    while (nextInMusicEventIndex_ < inMusicEvents_.size()) {
        const InMusicTutorialEvent& event = inMusicEvents_[nextInMusicEventIndex_];
        const double lateness = gameTimeController->currentPlayTime - event.happenTimestamp;
        if (lateness < 0)
            return;
        ++nextInMusicEventIndex_;
        // An event at 9 runs if found at 9.3, but is passed over at 9.5.
        if (lateness < EventExpireTimeThreshold)
            event.Happen();
    }
}

} // namespace Rhythm
