/*
 * Both ways to play end in Play, which passes over a missing clip.
 */
#include "foundation/ui/widgets/AudioClipPlayer.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

void AudioClipPlayer::Play(const std::shared_ptr<AudioClip>& clip) {
    if (clip)
        PlaySoundAt(transform().position(), clip);
}

void AudioClipPlayer::PlayDefaultClip() { Play(defaultClip); }

void AudioClipPlayer::PlayRandomClip() {
    if (clips.empty() || clips.back().weight <= 0)
        return;
    const int drawn = int(Rng().Below(std::size_t(clips.back().weight)));
    // The weights must rise for this search. With 1, 3 and 6, a drawn 0 finds the first, 1 and 2
    // the second, 3 to 5 the third.
    const auto chosen = std::upper_bound(clips.begin(), clips.end(), drawn,
        [](int number, const ClipConfig& config) { return number < config.weight; });
    Play(chosen->clip);
}
