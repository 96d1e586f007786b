/*
 * Passes the detector's beats on to the virtual OnBeat; audioBeatDetector is read once, at
 * creation.
 */
#include "games/rhythm/beat/AudioBeatBasedChanger.h"

#include "engine/scene/SceneObject.h"

namespace Rhythm {

void AudioBeatBasedChanger::OnCreated() {
    audioBeatDetector->OnBeat.Subscribe(*this, [this] { OnBeat(); });
}

bool AudioBeatBasedChanger::IsActiveAndEnabled() const { return IsEnabled() && object().IsActiveInScene(); }

} // namespace Rhythm
