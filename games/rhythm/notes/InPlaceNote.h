#pragma once

#include "engine/async/Event.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/NoteEvent.h"

namespace Rhythm {

// A note that grows in its ring, and is caught by a hand that is there in the moments after its time.
class InPlaceNote : public Note {
public:
    static constexpr const char* fadeInClip = "inPlaceNoteFadeIn";
    static constexpr const char* fadeOutClip = "inPlaceNoteFadeOut";
    static constexpr const char* fadeOutTrigger = "fadeOut";

    // Set by the template
    Ref<Animator> noteAnimator;
    float hitTimeWindow = 0.4f;

    Event<NoteEvent> Hit;
    Event<NoteEvent> Missed;
    Event<> HitTimePassed;

    float fadeInDuration() const { return noteAnimator->clip(fadeInClip).seconds; }
    float fadeOutDuration() const { return noteAnimator->clip(fadeOutClip).seconds; }
    bool ShouldExplode() const { return IsPressed(); }
    bool AbleToHit() const { return passHitTime_ > 0 && passHitTime_ < hitTimeWindow; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    bool hitTimePassed_ = false;
    bool isJudged_ = false;
    double passHitTime_ = 0;
};

} // namespace Rhythm
