/*
 * Sets how much of a star is filled, either at once through SetFill or by playing an effect
 * sequence. One sequence serves both filling and emptying, so the direction is set before each
 * play.
 */
#include "games/jump/bunnyhop/stars/StarController.h"

#include "engine/motion/EffectStep.h"

namespace BunnyHop {

static void Play(EffectSequence& feedbacks, PlayDirection direction) {
    feedbacks.direction = direction;
    feedbacks.Play();
}

void StarController::SetFill(float amount) {
    foregroundStar->fillAmount = amount;
    // The glow has no half state: it is on for a full star only.
    if (glow)
        glow->fillAmount = amount == 1 ? 1 : 0;
}

void StarController::FillUpHalfStar(bool animate) {
    if (animate)
        Play(*halfStarFeedbacks, PlayDirection::Forwards);
    else
        SetFill(0.5f);
}

void StarController::FillUpFullStar(bool animate) {
    if (animate)
        Play(*fullStarFeedbacks, PlayDirection::Forwards);
    else
        SetFill(1);
}

void StarController::ClearStar(bool animate) {
    // Plays back the sequence that matches the present fill. The exact comparisons work because
    // 0.5 and 1 have exact float values; with any other fill, such as 0, nothing plays.
    if (!animate)
        SetFill(0);
    else if (currentFillAmount() == 0.5f)
        Play(*halfStarFeedbacks, PlayDirection::Backwards);
    else if (currentFillAmount() == 1)
        Play(*fullStarFeedbacks, PlayDirection::Backwards);
}

} // namespace BunnyHop
