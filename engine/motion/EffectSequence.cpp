#include "engine/motion/EffectSequence.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

// The delayed calls of the component keep the times, so all ends with it.
static const std::string steps = "steps";

void EffectSequence::Play(float intensity) { PlayAt(transform().position(), intensity); }

void EffectSequence::PlayAt(const glm::vec3& position, float intensity) {
    Stop();
    isPlaying_ = true;
    for (const std::unique_ptr<EffectStep>& step : steps_) {
        if (!step->isEnabled)
            continue;
        const auto play = [=, this, &step = *step, direction = direction] {
            step.Play({object(), position, intensity, direction});
        };
        const float start = StartOf(*step);
        if (start > 0)
            CallAfter(start, play, steps);
        else
            RunGuarded(play);
    }
    const auto complete = [this] {
        isPlaying_ = false;
        completed.Raise();
    };
    CallAfter(totalSeconds(), complete, steps);
}

void EffectSequence::Stop() {
    CancelCalls(steps);
    isPlaying_ = false;
    for (const std::unique_ptr<EffectStep>& step : steps_)
        step->Stop();
}

float EffectSequence::totalSeconds() const {
    float total = 0;
    for (const std::unique_ptr<EffectStep>& step : steps_)
        if (step->isEnabled)
            total = std::max(total, step->delay + step->seconds);
    return total;
}

float EffectSequence::StartOf(const EffectStep& step) const {
    return direction == PlayDirection::Forwards ? step.delay : totalSeconds() - step.delay - step.seconds;
}
