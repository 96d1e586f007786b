#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"

#include <string_view>

namespace Bomblin::Landing {

// Plays in a loop whenever its object is active.
inline AudioSource& AddMusic(SceneObject& object, std::string_view name) {
    return object.Add<AudioSource>([name](AudioSource& source) {
        source.SetClip(Sound(name));
        source.SetLooping(true);
        source.playsWhenEnabled = true;
    });
}

} // namespace Bomblin::Landing
