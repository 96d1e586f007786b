/*
 * Raises OnBeat from one of two sources. beatProviderType is checked at every signal and frame, so
 * it can be switched while running.
 */
#include "games/rhythm/beat/AudioBeatDetector.h"

#include "engine/audio/BeatListener.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "games/rhythm/beatmap/MusicInfo.h"

#include <memory>

namespace Rhythm {

void AudioBeatDetector::OnCreated() {
    if (!audioEventListener)
        return;
    audioEventListener->beat.Subscribe(*this, [this] {
        if (beatProviderType == BeatProviderType::AudioVisualizerLib)
            OnBeat.Raise();
    });
}

void AudioBeatDetector::SetMusicInfo(std::shared_ptr<const MusicInfo> info) {
    musicInfo_ = std::move(info);
    if (beatProviderType == BeatProviderType::MusicInfo && musicInfo_ && musicInfo_->musicBpm == 0)
        Log(LogLevel::Warning, "No bpm for this song");
}

void AudioBeatDetector::OnFrame() {
    if (beatProviderType != BeatProviderType::MusicInfo || !musicInfo_)
        return;
    const double now = Now().physicsSeconds();
    const bool hasTempo = musicInfo_->musicBpm > 0;
    // The first frame with a song beats at once, even without a tempo. Later beats need one: 120
    // bpm gives 60 / 120 = 0.5 seconds.
    if (lastBeatTime_ && !(hasTempo && now >= *lastBeatTime_ + 60.0 / musicInfo_->musicBpm))
        return;
    // Counts from this frame, so a long frame gives one beat and none are made up.
    lastBeatTime_ = now;
    OnBeat.Raise();
}

} // namespace Rhythm
