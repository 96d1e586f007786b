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
    if (!hitTimePassed_) {
        hitTimePassed_ = playTime() >= noteItem.startTimestamp;
        if (hitTimePassed_) {
            HitTimePassed.Raise();
            noteAnimator->SetTrigger(fadeOutTrigger);
        }
        return;
    }

    passHitTime_ += Now().frameSeconds();
    if (AbleToHit() && ShouldExplode()) { // the switch stays on: a resting hand catches a row of notes
        isJudged_ = true;
        Hit.Raise({noteItem, true, playTime()});
        object().Destroy();
    }
    if (!isJudged_ && passHitTime_ >= hitTimeWindow) {
        isJudged_ = true;
        Missed.Raise({noteItem, false, playTime()});
    }
    if (passHitTime_ >= std::max(fadeOutDuration(), hitTimeWindow))
        object().Destroy();
}

} // namespace Rhythm
