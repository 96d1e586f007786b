#include "engine/audio/AudioMixer.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioClock.h"
#include "engine/audio/AudioTap.h"
#include "engine/audio/AudioVoice.h"
#include "engine/audio/Limiter.h"
#include "engine/audio/SoundDevices.h"
#include "engine/audio/Spectrum.h"
#include "engine/core/Log.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>
#include <mutex>

AudioMixer& Mixer() { return World::Current().services.Get<AudioMixer>(); }

struct AudioMixer::State {
    void UpdateVoices();
    void GiveReader(AudioVoice& voice);
    void UpdateDevice();
    void BringFrames();
    void FillDevice(std::span<float> output, double steadySeconds);
    void Play(std::span<float> output, double realSeconds);
    void Mix(std::span<float> output, std::span<float> privateOutput);
    double seconds() const { return double(mixedSamples) / sampleRate; }
    double heardSeconds() const { return std::min(clock.AtRealTime(SteadySeconds()), seconds()); }

    // For the main thread.
    std::shared_ptr<SoundLine> loudspeakers;
    Blocking blocking = Blocking::No;
    double frameTimeOffset = 0;  // of the World's real time, from the mixer's clock without a device
    double steadyTimeOffset = 0; // of the World's real time, from the system's

    // For whichever thread mixes.
    std::mutex turn;
    bool isDeviceInTurn = false; // else the frames are; changed by the main thread
    std::vector<float> privateSound;

    // For both threads.
    std::mutex mutex;
    std::vector<std::shared_ptr<AudioVoice>> voices;
    std::int64_t mixedSamples = 0;
    float volume = 1;
    float reachedVolume = 1;
    Limiter limiter;
    RecentSound recent;
    AudioClock clock;
};

AudioMixer::AudioMixer() : state_(std::make_unique<State>()) {
    World& world = World::Current();
    if (world.time.source() == ClockSource::Frames)
        state_->blocking = Blocking::Yes;
    state_->frameTimeOffset = world.time.realSeconds();
    state_->steadyTimeOffset = world.time.realSeconds() - SteadySeconds();
    world.drawing.Subscribe(world.lifetime(), [this] {
        state_->UpdateDevice();
        state_->UpdateVoices();
        CatchUp();
    });
}

AudioMixer::~AudioMixer() {
    if (state_->loudspeakers)
        state_->loudspeakers->End();
}

void AudioMixer::OpenDevice() {
    state_->blocking = Blocking::No; // a sound card does not wait
    state_->loudspeakers = SoundDevices::Current().Open(SoundDirection::ToLoudspeakers,
        [state = state_.get()](
            std::span<float> output, double steadySeconds) { state->FillDevice(output, steadySeconds); });
}

float AudioMixer::volume() const {
    std::lock_guard lock(state_->mutex);
    return state_->volume;
}

void AudioMixer::SetVolume(float volume) {
    std::lock_guard lock(state_->mutex);
    state_->volume = std::clamp(volume, 0.0f, 1.0f);
}

double AudioMixer::seconds() {
    CatchUp();
    std::lock_guard lock(state_->mutex);
    return state_->isDeviceInTurn ? state_->heardSeconds() : state_->seconds();
}

std::vector<float> AudioMixer::Spectrum(int count) const {
    std::vector<float> samples;
    {
        std::lock_guard lock(state_->mutex);
        samples = state_->recent.Last(std::size_t(count) * 2);
    }
    return SpectrumOf(samples);
}

void AudioMixer::Add(std::shared_ptr<AudioVoice> voice) {
    CatchUp();
    state_->GiveReader(*voice);
    std::lock_guard lock(state_->mutex);
    state_->voices.push_back(std::move(voice));
}

double AudioMixer::TimeOf(const AudioVoice& voice) {
    const double now = seconds();
    std::lock_guard lock(state_->mutex);
    return voice.TimeAt(now);
}

void AudioMixer::CatchUp() {
    if (!state_->isDeviceInTurn)
        state_->BringFrames();
}

Blocking AudioMixer::blocking() const { return state_->blocking; }

// Whoever takes over goes on where the other one was.
void AudioMixer::State::UpdateDevice() {
    const bool isOpen = loudspeakers && loudspeakers->IsOpen();
    if (isOpen == isDeviceInTurn)
        return;
    if (isOpen)
        BringFrames();
    std::scoped_lock lock(turn, mutex);
    if (isOpen)
        clock.BlockBegins(seconds(), SteadySeconds());
    else
        frameTimeOffset = Now().realSeconds() - heardSeconds();
    isDeviceInTurn = isOpen;
}

// What takes long, or ends a thread, is no work for the sound card's thread.
void AudioMixer::State::UpdateVoices() {
    std::vector<std::shared_ptr<AudioVoice>> waiting;
    std::vector<std::shared_ptr<AudioVoice>> ended;
    {
        std::lock_guard lock(mutex);
        for (std::shared_ptr<AudioVoice>& voice : voices)
            if (voice->HasEnded())
                ended.push_back(std::move(voice));
            else if (!voice->reader)
                waiting.push_back(voice);
        std::erase(voices, nullptr);
    }
    for (const std::shared_ptr<AudioVoice>& voice : waiting)
        GiveReader(*voice);
}

void AudioMixer::State::GiveReader(AudioVoice& voice) {
    if (voice.reader)
        return;
    if (blocking == Blocking::Yes)
        voice.clip->Prepare();
    if (!voice.clip->IsReady())
        return;
    auto reader = AudioClip::NewReader(voice.clip, voice.firstSample);
    std::lock_guard lock(mutex);
    voice.reader = std::move(reader);
}

void AudioMixer::State::BringFrames() {
    const double passed = Now().realSeconds() - frameTimeOffset;
    std::int64_t missing = std::llround(passed * sampleRate) - mixedSamples;
    if (missing <= 0)
        return;
    UpdateVoices();
    if (voices.empty() && !AudioTap::IsAnyOpen()) {
        mixedSamples += missing;
        recent.Clear();
        return;
    }
    std::vector<float> samples;
    while (missing > 0) {
        const std::int64_t count = std::min<std::int64_t>(missing, sampleRate / 50);
        const double start = frameTimeOffset + seconds();
        samples.assign(std::size_t(count) * 2, 0);
        Play(samples, start);
        missing -= count;
    }
}

void AudioMixer::State::FillDevice(std::span<float> output, double steadySeconds) {
    std::lock_guard turnLock(turn);
    if (!isDeviceInTurn)
        return;
    double start;
    {
        std::lock_guard lock(mutex);
        clock.BlockBegins(seconds(), steadySeconds);
        start = clock.RealTimeOf(seconds()) + steadyTimeOffset;
    }
    Play(output, start);
}

// Private voices join the others after the recorders have had their share.
void AudioMixer::State::Play(std::span<float> output, double realSeconds) {
    privateSound.assign(output.size(), 0);
    Mix(output, privateSound);
    AudioTap::CallAll(AudioTap::Hears::Recordable, output, realSeconds);
    for (std::size_t i = 0; i < output.size(); ++i)
        output[i] = std::clamp(output[i] + privateSound[i], -1.0f, 1.0f);
    AudioTap::CallAll(AudioTap::Hears::Everything, output, realSeconds);
}

void AudioMixer::State::Mix(std::span<float> output, std::span<float> privateOutput) {
    std::lock_guard lock(mutex);
    while (!output.empty()) {
        const std::size_t count = std::min(output.size() / 2, AudioVoice::longestBlock);
        const std::span<float> block = output.first(count * 2);
        for (const std::shared_ptr<AudioVoice>& voice : voices)
            voice->MixInto(
                voice->isPrivate ? privateOutput.data() : block.data(), count, seconds(), blocking);

        const float step = (volume - reachedVolume) / float(count);
        for (std::size_t i = 0; i < block.size(); ++i) {
            const float gain = reachedVolume + step * float(i / 2);
            block[i] *= gain;
            privateOutput[i] *= gain;
        }
        reachedVolume = volume;
        limiter.Apply(block);

        recent.Add(block);
        mixedSamples += std::int64_t(count);
        output = output.subspan(count * 2);
        privateOutput = privateOutput.subspan(count * 2);
    }
}
