/*
 * Waits for the note's time, then counts the seconds in which a hand can catch it. The frame that
 * reaches the time only raises HitTimePassed and starts the fade; counting and judging begin with
 * the next one.
 */
#include "games/rhythm/notes/InPlaceNote.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

namespace Rhythm {

void InPlaceNote::OnStart() {
    if (!noteAnimator)
        Log(LogLevel::Warning, "The note animator is missing. Add one to the note object.");
}

void InPlaceNote::OnFrame() {
    AnnounceSound();
    if (!hitTimePassed_) {
        hitTimePassed_ = playTime() >= noteItem.startTimestamp;
        if (hitTimePassed_) {
            HitTimePassed.Raise();
            noteAnimator->SetTrigger(fadeOutTrigger);
        }
        return;
    }

    secondsSinceDue_ += Now().frameSeconds();
    if (AbleToHit() && ShouldExplode()) { // the switch stays on: a resting hand catches a row of notes
        Judge(true);
        object().Destroy();
    }
    if (!isJudged_ && secondsSinceDue_ >= hitTimeWindow)
        Judge(false);
    // The longer of the two: with a fade of 0.25 s and a window of 0.4 s it stays 0.4 s, so a miss
    // is told before the note goes.
    if (secondsSinceDue_ >= std::max(fadeOutDuration(), hitTimeWindow))
        object().Destroy();
}

} // namespace Rhythm
