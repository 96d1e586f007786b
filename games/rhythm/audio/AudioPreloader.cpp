/*
 * Loads the referenced clip, waits for the outcome and hands the clip to the AudioSource that must
 * be on the same object. Without an entry, a handle or a clip it ends quietly.
 */
#include "games/rhythm/audio/AudioPreloader.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

#include <memory>

namespace Rhythm {

Task<void> AudioPreloader::Load() {
    if (audioRef)
        assetLoader_.LoadReference(audioRef);
    const AssetLoader::Entry entry = assetLoader_.FindReference(audioRef);
    if (!entry || !entry->handle)
        co_return;
    co_await Outcome(*entry->handle);
    const auto clip = entry->GetResult<std::shared_ptr<AudioClip>>();
    if (!clip)
        co_return;

    const Ref<AudioSource> source = object().Find<AudioSource>();
    source->SetClip(clip);
    // A source that is not to play now keeps its clip, and the references stay held; they are
    // released below only after playback has ended.
    if (!source->playsWhenEnabled || !source->IsEnabled() || !object().IsActiveInScene())
        co_return;
    source->PlayOnce(clip);
    while (source->IsPlaying())
        co_await NextFrame();
    assetLoader_.ReleaseAllReferences();
}

} // namespace Rhythm
