#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/beatmap/MusicInfo.h"

#include <memory>

namespace Rhythm {

class GameTimeController;

// Loads and plays a song's music, and notices its end.
class MusicController : public Component {
public:
    enum class State { Playing, Idle, Paused };

    static constexpr double timeThresholdForNativeSourceToDetectEnd = 0.2;

    // Set by the scene
    Ref<AudioSource> audioSource;
    Ref<GameTimeController> timeController;

    Event<> AudioEnded; // once for each start

    void SetMusicInfo(MusicInfoPtr info); // begins to load it
    void StartPlayingWhenReady();
    void StartPlaying(); // always at the clock's start offset
    void Stop();
    void Pause();
    void ResetStates() { state_ = State::Idle; }

    bool IsPlaying() const { return state_ == State::Playing; }
    bool IsAudioClipReady() const { return audioClip_ != nullptr; }
    double CurrentPlayTime() const { return source().time(); }
    float CurrentMusicDuration() const;
    AudioSource& source() const; // the one that plays: `audioSource`, or the native player's

protected:
    void OnFrame() override { CheckAudioEnd(); }
    void OnDestroyed() override;

private:
    void LoadMusic();
    Task<void> LoadAudioClip(MusicInfoPtr info, CancellationToken);
    Task<void> WaitAndStart(CancellationToken);
    void CheckAudioEnd();
    bool HasMusicEnded() const;

    State state_ = State::Idle;
    MusicInfoPtr musicInfo_;
    std::shared_ptr<AudioClip> audioClip_;
    Lifetime loading_;
    Lifetime starting_;
};

} // namespace Rhythm
