#pragma once // not used by the application yet

#include "engine/motion/EffectStep.h"
#include "engine/motion/TweenAnimation.h"

// A step of an EffectSequence that tells an animation of the scene what to do.
class TweenAnimationFeedback : public EffectStep {
public:
    Ref<TweenAnimation> target;
    TweenCommand mode = TweenCommand::Play;

    void Play(const EffectOccasion&) override { target->Do(mode); }
};
