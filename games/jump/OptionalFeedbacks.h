#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/scene/Ref.h"

// For feedbacks that a template may leave out.

inline void PlayIfPresent(const Ref<EffectSequence>& feedbacks) {
    if (feedbacks)
        feedbacks->Play();
}

inline void StopIfPresent(const Ref<EffectSequence>& feedbacks) {
    if (feedbacks)
        feedbacks->Stop();
}
