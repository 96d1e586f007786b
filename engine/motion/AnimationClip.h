#pragma once

#include "engine/motion/Easing.h"
#include "engine/motion/Mix.h"
#include "engine/motion/Property.h"

#include <memory>
#include <string>
#include <vector>

// What happens to an object over some seconds: values that change, and calls at fixed times. A clip belongs
// to no object; the Animator that plays it brings its own.
//
//     const AnimationClip jump {
//         .name = "Jump",
//         .seconds = 0.6f,
//         .tracks = {KeyTrack<float>([](SceneObject& bunny) { return PartOf(LocalPositionOf(bunny), 1); },
//             {{0, 0}, {0.3f, 2, Easing::OutQuadratic}, {0.6f, 0, Easing::InQuadratic}})},
//         .events = {{0.6f, [](SceneObject& bunny) { bunny.Find<Bunny>()->Land(); }}},
//     };

// Shows the values of a moment. `blend` grows from 0 to 1 while the clip takes over from another.
using ShownTrack = std::function<void(float seconds, float blend)>;
using AnimationTrack = std::function<ShownTrack(SceneObject&)>;

struct AnimationEvent {
    float seconds = 0;
    std::function<void(SceneObject&)> call;
};

struct AnimationClip {
    std::string name;
    float seconds = 1;
    bool isLooping = false;
    std::vector<AnimationTrack> tracks = {};
    std::vector<AnimationEvent> events = {}; // by time
};

template <class T> struct TrackKey {
    float seconds;
    T value;
    Easing easing = Easing::InOutSine; // on the way here
};

template <class T> T ValueAt(const std::vector<TrackKey<T>>& keys, float seconds) {
    std::size_t next = 0;
    while (next < keys.size() && keys[next].seconds <= seconds)
        ++next;
    if (next == 0 || next == keys.size())
        return next == 0 ? keys.front().value : keys.back().value;
    const TrackKey<T>& from = keys[next - 1];
    const TrackKey<T>& to = keys[next];
    const float time = (seconds - from.seconds) / (to.seconds - from.seconds);
    return MixOrSwitch(from.value, to.value, Ease(to.easing, time));
}

// A property that goes through these values. Pictures and other things without an in-between stay until the
// next key.
template <class T>
AnimationTrack KeyTrack(std::function<Property<T>(SceneObject&)> find, std::vector<TrackKey<T>> keys) {
    const auto shared = std::make_shared<const std::vector<TrackKey<T>>>(std::move(keys));
    return [find = std::move(find), shared](SceneObject& object) -> ShownTrack {
        const Property<T> property = find(object);
        return [property, shared, before = property.get()](float seconds, float blend) {
            if (!property.owner.HasEnded())
                property.set(MixOrSwitch(before, ValueAt(*shared, seconds), blend));
        };
    };
}
