#pragma once

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>

namespace Rhythm {

// Plays a clip under a menu page. It fades in at every start, and out before its end, so that any piece of
// music loops smoothly.
class BackgroundMusicController : public Component {
public:
    // Set by the scene
    Ref<AudioSource> audioSource;
    float musicVolume = 0.5f;
    float musicFadeInDuration = 2; // also how long before the end the fade-out begins
    float musicFadeOutDuration = 2;
    std::shared_ptr<AudioClip> curClip;
    float curClipStartTime = 0;
    bool autoLooping = true;

    void StartRunning();
    Task<void> StopRunning(bool instantly, float duration);
    void SwitchToMusic(std::shared_ptr<AudioClip> clip, float startTime);
    void PlayCurClipIfRunning();
    Task<void> FadeOut(float duration); // then stops; the volume stays at 0 until the next start

protected:
    void OnFrame() override;
    void OnDestroyed() override { EndFade(); }

private:
    Task<void> FadeTo(float volume, float seconds); // whoever waits for the fade before ends with it
    void EndFade();
    Task<void> FadeOutAndLoop();

    bool isRunning_ = false;
    bool isAutoFadingOut_ = false;
    std::shared_ptr<Tween> fade_;
};

} // namespace Rhythm
