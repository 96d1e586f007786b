#pragma once

#include "engine/motion/Tween.h"

#include <string>

enum class PlayDirection { Forwards, Backwards };

struct EffectOccasion {
    SceneObject& object; // that of the sequence
    glm::vec3 position;
    float intensity = 1;
    PlayDirection direction = PlayDirection::Forwards;
};

// One of the effects of an EffectSequence. Derive from it for other kinds.
class EffectStep {
public:
    virtual ~EffectStep() = default;

    std::string label;
    bool isEnabled = true;
    float delay = 0;   // after the start of the sequence
    float seconds = 0; // until it counts as ended

    virtual void Play(const EffectOccasion& occasion) = 0;
    virtual void Stop() {}
};

// Calls anything: `step.call = [&](const EffectOccasion&) { ScreenEffects::Current().Shake(0.3f); }`
class CallStep : public EffectStep {
public:
    std::function<void(const EffectOccasion&)> call;

    void Play(const EffectOccasion& occasion) override { call(occasion); }
};

// Moves a property from one value to another.
template <class T> class PropertyStep : public EffectStep {
public:
    PropertyStep() { seconds = 0.5f; }

    Property<T> property;
    T from {};
    T to {};
    EasingFunction easing = Easing::OutQuadratic; // a curve may come back to the start

    void Play(const EffectOccasion& occasion) override {
        Stop();
        const bool isForwards = occasion.direction == PlayDirection::Forwards;
        property.set(isForwards ? from : to);
        tween_ = Animate(property, isForwards ? to : from, {.seconds = seconds, .easing = easing});
    }
    void Stop() override {
        if (tween_)
            tween_->Kill();
    }

private:
    std::shared_ptr<Tween> tween_;
};
