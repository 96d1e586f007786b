#pragma once

#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"

#include <string>
#include <vector>

namespace Rhythm {

// A clip that scales the animator's object.
AnimationClip ScaleClip(std::string name, const std::vector<TrackKey<float>>& keys);

// Fades a group, whichever object the animator is on.
AnimationTrack FadeTrack(Ref<GroupOpacity> group, const std::vector<TrackKey<float>>& keys);

// Pops up, stays for a while and shrinks away. Between two plays the object is scaled to nothing.
Animator& AddPopAnimator(SceneObject& object, const std::string& trigger, float seconds);

// Begins with the first clip. Each of the others starts, at any time, on the trigger of its name.
Animator& AddTriggeredAnimator(SceneObject& object, std::vector<AnimationClip> clips);

} // namespace Rhythm
