#pragma once

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>

namespace Rhythm {

// The flash with which a set-up ends.
class SetupReadyEffectController : public Component {
public:
    static constexpr const char* playTrigger = "Play";

    // Set by the scene
    Ref<AudioSource> audioSource;
    std::shared_ptr<AudioClip> audioClip;
    Ref<Animator> animator;
    float animationDuration = 1.5f;

    Task<void> Play();
};

} // namespace Rhythm
