/*
 * Plays a test sound at a steady period and measures how far the user's presses fall from it, to
 * compare three ways of playing. A start button makes a fresh run_, OnFrame clicks whenever the
 * period has passed, and a press adds its offset to the run's history and averages it.
 * AudioSourceCollection supplies sources for the scheduled way from a pool filled once at
 * creation.
 */
#include "games/rhythm/dev/SoundCalibrationController.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/interaction/PointerTarget.h"
#include "games/rhythm/audio/NativeAudioManager.h"
#include "pose/common/History.h"

#include <fmt/format.h>
#include <memory>

namespace Rhythm {

static constexpr double scheduleAhead = 1; // seconds

void AudioSourceCollection::OnCreated() {
    for (int i = 0; i < numOfAudioSources; ++i)
        audioSources_.push_back(object().Add("AudioSource").Add<AudioSource>());
}

Ref<AudioSource> AudioSourceCollection::FindAvailableAudioSource() const {
    // The first idle source wins; the empty result tells PlayScheduled to log an error and drop
    // the sound.
    for (const Ref<AudioSource>& source : audioSources_)
        if (!source->IsPlaying())
            return source;
    return {};
}

void AudioSourceCollection::PlayScheduled(std::shared_ptr<AudioClip> clip, double mixerSeconds) {
    const Ref<AudioSource> source = FindAvailableAudioSource();
    if (!source) {
        Log(LogLevel::Error, "We are running out of audio source.");
        return;
    }
    source->SetClip(std::move(clip));
    source->PlayAt(mixerSeconds);
}

void SoundCalibrationController::OnCreated() {
    startNormalButton->clicked.Subscribe(*this, [this] { StartCalibration(CalibrationMode::Normal); });
    startScheduledButton->clicked.Subscribe(*this, [this] { StartCalibration(CalibrationMode::Scheduled); });
    startNativeAudioButton->clicked.Subscribe(
        *this, [this] { StartCalibration(CalibrationMode::NativeAudio); });
    stopButton->clicked.Subscribe(*this, [this] { Reset(); });
    pressed.Subscribe(*this, [this](const PointerEvent&) { OnSoundHeard(); });
}

void SoundCalibrationController::StartCalibration(CalibrationMode mode) {
    run_ = Run {mode, History<float>(avgHistoryLength)};
}

void SoundCalibrationController::OnFrame() {
    const bool isClicking = run_ && run_->mode != CalibrationMode::None && loopPeriod > 0;
    // The first click comes at once. Later ones count from the request and not from the play time,
    // so the one-second lead of scheduled sounds does not stretch the period.
    if (isClicking && (run_->clickCount == 0 || Now().physicsSeconds() >= run_->lastRequestTime + loopPeriod))
        Click();
    displayText->SetText(fmt::format("cnt:{}\noffset:{}\navg:{}", run_ ? run_->clickCount : 0,
        run_ ? run_->lastOffset : 0, run_ ? run_->avgOffset : 0));
}

void SoundCalibrationController::Click() {
    ++run_->clickCount;
    run_->lastPlayTime = run_->lastRequestTime = Now().physicsSeconds();
    if (run_->mode == CalibrationMode::Scheduled) {
        // The same lead is added on two clocks: physics time for comparing presses, mixer time for
        // the playback.
        run_->lastPlayTime += scheduleAhead;
        audioSourceCollection->PlayScheduled(testSound, Mixer().seconds() + scheduleAhead);
    } else if (run_->mode == CalibrationMode::NativeAudio) {
        NativeAudioManager::Current().GetAnySoundEffectAudioSource().PlayOnce(testSound);
    } else {
        audioSource->PlayOnce(testSound);
    }
}

void SoundCalibrationController::OnSoundHeard() {
    if (!run_ || loopPeriod <= 0)
        return;
    const double now = Now().physicsSeconds();
    // With a period of 0.5, a press 0.6 seconds after the last play time gives 0.1 and one after
    // 0.4 gives -0.1. A scheduled play time may still lie ahead: a difference of -0.4 gives 0.1.
    run_->lastOffset = float(std::remainder(now - run_->lastPlayTime, loopPeriod)); // from the nearest click
    run_->offsets.Add(run_->lastOffset, now);
    run_->offsets.UpdateCurrentFrameTime(now);

    float sum = 0;
    for (const TimedItem<float>& tap : run_->offsets.ItemsFromNewToOld())
        sum += tap.item;
    run_->avgOffset = sum / float(run_->offsets.ItemsFromNewToOld().size());
}

} // namespace Rhythm
