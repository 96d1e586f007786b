#include "games/rhythm/notes/LaneNote.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace Rhythm {

static constexpr float slowestSpeed = 0.5f;

void LaneNote::OnStart() {
    if (deadDelayAfterPassingBar < hitTimeWindow + hitTimeWindowBufferBeforeDie)
        Log(LogLevel::Warning, "deadDelayAfterPassingBar is too small to support hitTimeWindow");
}

void LaneNote::OnFrame() {
    const float seconds = Now().frameSeconds();
    if (barPassed_)
        passBarTime_ += seconds;
    if (passBarTime_ > hitTimeWindow && !isJudged_)
        Missed.Raise(Judge(false));
    if (passBarTime_ >= deadDelayAfterPassingBar)
        object().Destroy();

    transform().SetLocalPosition(transform().localPosition() + direction * speed * seconds);
    movedDistance_ += speed * seconds;

    if (AbleToHit() && ShouldHit())
        HandleHit();
    if (!barPassed_ && FinishedMoving())
        HandleBarPassed();
}

NoteEvent LaneNote::Judge(bool isHit) {
    isJudged_ = true;
    return {noteItem, isHit, playTime(), isAssociatedWithHoldNote};
}

void LaneNote::HandleHit() {
    toggleState->TurnOff(); // one stroke hits one note
    Hit.Raise(Judge(true));
    if (hideOnHit)
        renderingRoot->SetActive(false);
}

void LaneNote::HandleBarPassed() {
    barPassed_ = true;
    if (hideOnPassBar)
        renderingRoot->SetActive(false);
    BarPassed.Raise();

    if (useCustomAnimation) {
        customAnimator->SetTrigger(fadeOutTrigger);
        Forget(Brake(CustomExitAnimationLength(), {}));
    } else if (useDefaultFadeOutAnimation && noteSkin) {
        Forget(Brake(defaultFadeOutDuration, noteSkin));
    }
}

float LaneNote::CustomExitAnimationLength() const { return customAnimator->states.at(0).clip.seconds; }

Task<void> LaneNote::Brake(float seconds, Ref<SpriteRenderer> fadingSkin) {
    const double start = Now().gameSeconds();
    while (Now().gameSeconds() < start + seconds) {
        speed = std::max(speed / defaultFadeOutFactor, slowestSpeed);
        if (fadingSkin)
            fadingSkin->color.alpha = 1 - float(Now().gameSeconds() - start) / seconds;
        co_await NextFrame();
    }
}

} // namespace Rhythm
