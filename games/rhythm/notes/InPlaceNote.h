#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/notes/JudgedNote.h"

namespace Rhythm {

// A note that grows in its ring, and is caught by a hand that is there in the moments after its time.
class InPlaceNote : public JudgedNote {
public:
    static constexpr const char* fadeInClip = "inPlaceNoteFadeIn";
    static constexpr const char* fadeOutClip = "inPlaceNoteFadeOut";
    static constexpr const char* fadeOutTrigger = "fadeOut";

    // Set by the template
    Ref<Animator> noteAnimator;

    Event<> HitTimePassed;

    float fadeInDuration() const { return noteAnimator->clip(fadeInClip).seconds; }
    float fadeOutDuration() const { return noteAnimator->clip(fadeOutClip).seconds; }
    bool ShouldExplode() const { return IsPressed(); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    bool hitTimePassed_ = false;
};

} // namespace Rhythm
