/*
 * Ties a drill to the state of its game core: Playing calls StartGame and Ending calls EndGame. A
 * clock started here leads to FinishPlay, which sets Ending and so comes back to EndGame through
 * the same subscription.
 */
#include "games/drills/kit/DrillRule.h"

#include "engine/audio/AudioSource.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/hud/TimeController.h"

using GameState = ARGameCore::GameState;

// A subclass with its own OnStart has to call this one, or StartGame and EndGame are not reached.
void DrillRule::OnStart() {
    gameCore->state.Subscribe(*this, [this](GameState state) {
        if (state == GameState::Playing)
            StartGame();
        else if (state == GameState::Ending)
            EndGame();
    });
}

bool DrillRule::IsPlaying() const { return gameCore->state.value() == GameState::Playing; }

void DrillRule::FinishPlay() {
    // Keeps a second finish, say by clock and rule together, from setting Ending again.
    if (IsPlaying())
        gameCore->state.Set(GameState::Ending);
}

void DrillRule::StartClock(TimeController& clock, int seconds) {
    clock.object().SetActive(true);
    // Subscribed before the timer starts, so that no update is missed.
    clock.timeDidUpdate.Subscribe(*this, [this](const TimeController& timer, int) {
        if (timer.state == TimeController::TimeState::Ended)
            FinishPlay();
    });
    clock.StartTimer(seconds);
}

void DrillRule::PlayMusic(const std::shared_ptr<AudioClip>& music) const {
    const Ref<AudioSource>& source = gameCore->audioSourceManager->backgroundAudio;
    if (!source || !music)
        return;
    source->SetClip(music);
    source->SetLooping(true);
    source->Play();
}

void DrillRule::StopMusic() const {
    if (const Ref<AudioSource>& source = gameCore->audioSourceManager->backgroundAudio)
        source->Stop();
}

void DrillRule::PlayEffect(const std::shared_ptr<AudioClip>& effect) const {
    if (const Ref<AudioSource>& source = gameCore->audioSourceManager->soundEffect; source && effect)
        source->PlayOnce(effect);
}

glm::vec2 DrillRule::PictureSize() const {
    const UIRectangle& frame = *gameCore->videoFrameTransform;
    // A frame of 1920 x 1080 at a local scale of 0.01 gives 19.2 x 10.8.
    return frame.size() * glm::vec2(frame.transform().localScale());
}
