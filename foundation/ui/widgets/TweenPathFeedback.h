#pragma once // not used by the application yet

#include "engine/motion/EffectStep.h"
#include "engine/motion/TweenPath.h"

// A step of an EffectSequence that tells a movement along a path what to do.
class TweenPathFeedback : public EffectStep {
public:
    Ref<TweenPath> target;
    TweenCommand mode = TweenCommand::Play;

    void Play(const EffectOccasion&) override { target->Do(mode); }
};
