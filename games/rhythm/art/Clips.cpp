/*
 * Builds animation clips and animators from short lists of keys. AddPopAnimator makes its clip
 * with ScaleClip and passes it to AddTriggeredAnimator, which wires clips to triggers.
 */
#include "games/rhythm/art/Clips.h"

#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/ui/Look.h"

namespace Rhythm {

// The keys must not be empty and must be in order of time, as the last one gives the clip's
// length. Depth keeps a scale of 1.
AnimationClip ScaleClip(std::string name, const std::vector<TrackKey<float>>& keys) {
    std::vector<TrackKey<glm::vec3>> scales;
    for (const TrackKey<float>& key : keys)
        scales.push_back({key.seconds, {key.value, key.value, 1}, key.easing});
    return {.name = std::move(name),
        .seconds = keys.back().seconds,
        .tracks = {KeyTrack<glm::vec3>(LocalScaleOf, scales)}};
}

AnimationTrack FadeTrack(Ref<GroupOpacity> group, const std::vector<TrackKey<float>>& keys) {
    return KeyTrack<float>([group](SceneObject&) { return PropertyOf(*group, &GroupOpacity::alpha); }, keys);
}

Animator& AddPopAnimator(SceneObject& object, const std::string& trigger, float seconds) {
    // The "hidden" clip has no tracks, so the object must be scaled to nothing here.
    object.transform().SetLocalScale({0, 0, 1});
    return AddTriggeredAnimator(object,
        {{.name = "hidden"},
            ScaleClip(trigger,
                {{0, 0.6f}, {Look::targetInSeconds, 1, Easing::OutBack},
                    {seconds - Look::targetOutSeconds, 1}, {seconds, 0, Easing::InCubic}})});
}

Animator& AddTriggeredAnimator(SceneObject& object, std::vector<AnimationClip> clips) {
    std::vector<AnimatorTransition> transitions;
    // Skips the first clip: no trigger leads back to it. The names are copied before the clips are
    // moved below.
    for (std::size_t i = 1; i < clips.size(); ++i)
        transitions.push_back({.to = clips[i].name, .conditions = {{clips[i].name}}});
    return object.Add<Animator>([&](Animator& animator) {
        for (AnimationClip& clip : clips)
            animator.states.push_back({std::move(clip), transitions});
    });
}

} // namespace Rhythm
