#include "engine/audio/AudioSource.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioVoice.h"
#include "engine/core/Time.h"

#include <algorithm>
#include <cmath>

AudioSource::~AudioSource() { Stop(); }

void AudioSource::OnEnabled() {
    if (playsWhenEnabled)
        Play();
}

void AudioSource::OnDisabled() { Stop(); }

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip) {
    if (clip == clip_)
        return;
    StopClip();
    startTime_ = 0;
    clip_ = std::move(clip);
}

void AudioSource::SetVolume(float volume) {
    fade_.End();
    ApplyVolume(volume);
}

void AudioSource::ApplyVolume(float volume) {
    volume_ = std::clamp(volume, 0.0f, 1.0f);
    if (voice_)
        voice_->volume = volume_;
}

void AudioSource::SetLooping(bool isLooping) {
    isLooping_ = isLooping;
    if (voice_)
        voice_->isLooping = isLooping;
}

void AudioSource::SetPitch(float pitch) {
    pitch_ = std::max(pitch, 0.01f);
    if (voice_)
        voice_->speed = pitch_;
}

void AudioSource::SetPitchShift(float factor) {
    pitchShift_ = factor;
    if (voice_)
        voice_->pitchShift = factor;
}

bool AudioSource::CanPlay() const { return IsEnabled() && object().IsActiveInScene(); }

void AudioSource::Play() {
    if (voice_ && voice_->isPaused)
        Resume();
    else
        Start({});
}

void AudioSource::PlayAt(double mixerSeconds) { Start(mixerSeconds); }

void AudioSource::Start(std::optional<double> mixerSeconds) {
    StopClip();
    const double from = std::exchange(startTime_, 0);
    if (!clip_ || !CanPlay())
        return;
    voice_ = std::make_shared<AudioVoice>();
    voice_->clip = clip_;
    voice_->firstSample = std::llround(from * AudioMixer::sampleRate);
    voice_->startSeconds = mixerSeconds;
    voice_->volume = volume_;
    voice_->speed = pitch_;
    voice_->pitchShift = pitchShift_;
    voice_->isLooping = isLooping_;
    Mixer().Add(voice_);
}

void AudioSource::Pause() {
    Mixer().CatchUp();
    if (voice_)
        voice_->isPaused = true;
    for (const std::shared_ptr<AudioVoice>& effect : effects_)
        effect->isPaused = true;
}

void AudioSource::Resume() {
    Mixer().CatchUp();
    if (voice_)
        voice_->isPaused = false;
    for (const std::shared_ptr<AudioVoice>& effect : effects_)
        effect->isPaused = false;
}

void AudioSource::Stop() {
    StopClip();
    startTime_ = 0;
    for (const std::shared_ptr<AudioVoice>& effect : effects_)
        effect->isStopped = true;
    effects_.clear();
}

void AudioSource::StopClip() {
    if (voice_)
        voice_->isStopped = true;
    voice_.reset();
}

void AudioSource::PlayOnce(std::shared_ptr<AudioClip> effect, float volume) {
    if (!effect || !CanPlay())
        return;
    std::erase_if(effects_, [](const auto& earlier) { return earlier->HasEnded(); });
    auto voice = std::make_shared<AudioVoice>();
    voice->clip = std::move(effect);
    voice->volume = volume_ * volume;
    voice->speed = pitch_;
    Mixer().Add(voice);
    effects_.push_back(std::move(voice));
}

static bool IsSounding(const AudioVoice& voice) { return !voice.HasEnded() && !voice.isPaused; }

bool AudioSource::IsPlaying() const {
    Mixer().CatchUp();
    return (voice_ && IsSounding(*voice_))
        || std::any_of(
            effects_.begin(), effects_.end(), [](const auto& effect) { return IsSounding(*effect); });
}

double AudioSource::time() const {
    Mixer().CatchUp();
    return voice_ && !voice_->HasEnded() ? Mixer().TimeOf(*voice_) : startTime_;
}

void AudioSource::SetTime(double seconds) {
    const bool wasPaused = voice_ && voice_->isPaused;
    startTime_ = std::max(seconds, 0.0);
    if (!voice_ || voice_->HasEnded())
        return;
    Start({});
    voice_->isPaused = wasPaused;
}

Task<void> AudioSource::FadeTo(float volume, float seconds) {
    fade_ = Lifetime();
    return Fade(volume, seconds, fade_);
}

Task<void> AudioSource::FadeOut(float seconds) {
    fade_ = Lifetime();
    return FadeAndStop(seconds, fade_);
}

Task<void> AudioSource::Fade(float goal, float seconds, CancellationToken) {
    const float from = volume_;
    const double start = Now().realSeconds();
    for (double share = 0; share < 1;) {
        co_await NextFrame();
        share = seconds > 0 ? std::min((Now().realSeconds() - start) / seconds, 1.0) : 1;
        ApplyVolume(from + (goal - from) * float(share));
    }
}

Task<void> AudioSource::FadeAndStop(float seconds, CancellationToken fade) {
    const float volume = volume_;
    co_await Fade(0, seconds, fade);
    Stop();
    volume_ = volume;
}

static void PlayAtSide(float side, std::shared_ptr<AudioClip> clip, float volume) {
    if (!clip)
        return;
    auto voice = std::make_shared<AudioVoice>();
    voice->clip = std::move(clip);
    voice->volume = volume;
    voice->balance = side;
    Mixer().Add(std::move(voice));
}

void PlaySound(std::shared_ptr<AudioClip> clip, float volume) { PlayAtSide(0, std::move(clip), volume); }

void PlaySoundAt(const glm::vec3& point, std::shared_ptr<AudioClip> clip, float volume) {
    static constexpr float strength = 0.6f; // both ears hear everything
    const Ref<AudioListener> listener = AudioListener::Current();
    PlayAtSide(listener ? listener->SideOf(point) * strength : 0, std::move(clip), volume);
}
