/*
 * Moves a note to the bar, then lets it be hit for a short time while it slides on and fades.
 * Reaching the bar starts the count of seconds on which hits, misses and removal depend. Until
 * then the step can follow the play clock; afterwards it depends on speed, which Brake lowers.
 */
#include "games/rhythm/notes/LaneNote.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace Rhythm {

static constexpr float slowestSpeed = 0.5f;

void LaneNote::OnStart() {
    // A note removed before its window has run out would never raise Missed.
    if (deadDelayAfterPassingBar < hitTimeWindow + hitTimeWindowBufferBeforeDie)
        Log(LogLevel::Warning, "deadDelayAfterPassingBar is too small to support hitTimeWindow");
}

void LaneNote::OnFrame() {
    AnnounceSound();
    if (barPassed_)
        secondsSinceDue_ += Now().frameSeconds();
    if (secondsSinceDue_ > hitTimeWindow && !isJudged_)
        Judge(false, isAssociatedWithHoldNote);
    if (secondsSinceDue_ >= deadDelayAfterPassingBar)
        object().Destroy();

    const float step = NextStep();
    transform().SetLocalPosition(transform().localPosition() + direction * step);
    movedDistance_ += step;

    // Can't succeed before the bar is passed, as secondsSinceDue_ is still 0.
    if (AbleToHit() && ShouldHit())
        HandleHit();
    if (!barPassed_ && FinishedMoving())
        HandleBarPassed();
}

float LaneNote::NextStep() const {
    if (!followsPlayClock || barPassed_)
        return speed * Now().frameSeconds();
    const float distanceLeft = speed * float(noteItem.startTimestamp - playTime());
    // The step that brings the moved distance in line with the clock: with 6 to go in all, 3 moved
    // and 1 s left at speed 2, it is 6 - 3 - 2 = 1.
    return targetMoveDistance - movedDistance_ - distanceLeft;
}

void LaneNote::HandleHit() {
    if (toggleState)
        toggleState->TurnOff(); // one stroke hits one note
    Judge(true, isAssociatedWithHoldNote);
    if (hideOnHit && renderingRoot)
        renderingRoot->SetActive(false);
}

void LaneNote::HandleBarPassed() {
    barPassed_ = true;
    if (followsPlayClock) // after a hiccup it would be far past the bar
        transform().SetLocalPosition(glm::vec3(0));
    if (hideOnPassBar && renderingRoot)
        renderingRoot->SetActive(false);
    BarPassed.Raise();

    if (useCustomAnimation) {
        customAnimator->SetTrigger(fadeOutTrigger);
        // No skin is passed, so Brake only slows the note and leaves its look to the animator.
        Forget(Brake(CustomExitAnimationLength(), {}));
    } else if (useDefaultFadeOutAnimation && noteSkin) {
        Forget(Brake(defaultFadeOutDuration, noteSkin));
    }
}

float LaneNote::CustomExitAnimationLength() const { return customAnimator->states.at(0).clip.seconds; }

Task<void> LaneNote::Brake(float seconds, Ref<SpriteRenderer> fadingSkin) {
    const double start = Now().gameSeconds();
    while (Now().gameSeconds() < start + seconds) {
        // Divides once per frame, not per second: by 1.3, a speed of 2 becomes 1.54, then 1.18,
        // down to 0.5.
        speed = std::max(speed / defaultFadeOutFactor, slowestSpeed);
        if (fadingSkin)
            fadingSkin->color.alpha = 1 - float(Now().gameSeconds() - start) / seconds;
        co_await NextFrame();
    }
}

} // namespace Rhythm
