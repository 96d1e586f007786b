/*
 * Spares callers the filling in of a PropertyStep when they build an effect sequence.
 */
#pragma once

#include "engine/motion/Easing.h"
#include "engine/motion/EffectSequence.h"
#include "engine/motion/EffectStep.h"
#include "engine/motion/Property.h"

// Adds a step that moves something: `AddMotion(feedbacks, LocalScaleOf(title), glm::vec3(0), glm::vec3(1),
// 0.3f)`.
template <class T>
void AddMotion(EffectSequence& feedbacks, const Property<T>& property, T from, T to, float seconds,
    EasingFunction easing = Easing::Linear) {
    // The values are captured by reference, so the lambda has to run before AddMotion returns. T
    // must be the same for the property and both ends.
    feedbacks.Add<PropertyStep<T>>([&](PropertyStep<T>& step) {
        step.property = property;
        step.from = from;
        step.to = to;
        step.seconds = seconds;
        step.easing = easing;
    });
}
