#include "engine/audio/AudioVoice.h"

#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>

static constexpr double rate = AudioMixer::sampleRate;

void AudioVoice::MixInto(float* output, std::size_t count, double seconds, Blocking blocking) {
    const bool isSilenced = isPaused || isStopped;
    if (isSilenced && left_ == 0 && right_ == 0) {
        hasEnded_ = isStopped.load();
        timeRate_ = 0;
        return;
    }
    if (!reader || hasEnded_)
        return;

    blocking_ = blocking;
    timeAt_ = seconds + double(count) / rate;
    if (!hasBegun_) {
        const std::size_t silent = Begin(count, seconds);
        output += silent * 2;
        count -= silent;
    }
    if (!hasBegun_ || !SkipMissed(count))
        return;

    std::array<float, longestBlock * 2> samples;
    const std::size_t produced = Produce(samples.data(), count);
    Add(samples.data(), produced, output, count);
    time_ = PlayedSamples() / rate;
    timeRate_ = produced == count ? speed.load() : 0;
    hasEnded_ = hasRunDry_ && (produced < count || PlayedSamples() >= double(roundLength_));
}

// How many samples of the block pass before the first one sounds.
std::size_t AudioVoice::Begin(std::size_t count, double seconds) {
    const double lead = startSeconds ? std::round((*startSeconds - seconds) * rate) : 0;
    if (lead >= double(count))
        return count;
    hasBegun_ = true;
    missed_ = std::size_t(std::max(-lead, 0.0));
    fetched_ = firstSample;
    return std::size_t(std::max(lead, 0.0));
}

bool AudioVoice::SkipMissed(std::size_t count) {
    std::array<float, longestBlock * 2> unheard;
    while (missed_ > 0) {
        const std::size_t skipped = Produce(unheard.data(), std::min(missed_, longestBlock));
        missed_ -= skipped;
        if (skipped == 0) {
            missed_ += count;
            return false;
        }
    }
    return true;
}

std::size_t AudioVoice::Produce(float* samples, std::size_t count) {
    const float shift = pitchShift;
    isStretched_ |= shift != 1;
    return resampler_.Read(samples, count, double(speed) * shift, [this](float* next, std::size_t wanted) {
        if (!isStretched_)
            return Fetch(next, wanted);
        return stretch_.Read(next, wanted, 1 / double(pitchShift),
            [this](float* raw, std::size_t rawWanted) { return Fetch(raw, rawWanted); });
    });
}

std::size_t AudioVoice::Fetch(float* samples, std::size_t count) {
    std::size_t done = 0;
    while (done < count && !hasRunDry_) {
        const SampleReader::Part part = reader->Read(samples + done * 2, count - done, blocking_);
        done += part.count;
        fetched_ += std::int64_t(part.count);
        if (part.endsLoop)
            EndRound();
        else if (part.count == 0)
            break;
    }
    const std::size_t silence = hasRunDry_ ? std::min(count - done, silenceLeft_) : 0;
    std::fill_n(samples + done * 2, silence * 2, 0.0f);
    silenceLeft_ -= silence;
    fetched_ += std::int64_t(silence);
    return done + silence;
}

void AudioVoice::EndRound() {
    const bool isRoundEmpty = fetched_ == 0;
    if (isLooping && !(isRoundEmpty && wasRoundEmpty_)) {
        roundLength_ = fetched_;
        fetched_ = 0;
        isRepeating_ = true;
    } else {
        roundLength_ = fetched_;
        hasRunDry_ = true;
        silenceLeft_ = isStretched_ ? std::size_t(rate / 10) : 2;
    }
    wasRoundEmpty_ = isRoundEmpty;
}

void AudioVoice::Add(const float* samples, std::size_t produced, float* output, std::size_t count) {
    const float level = isPaused || isStopped ? 0 : volume.load();
    const float leftGoal = level * std::min(1 - balance, 1.0f);
    const float rightGoal = level * std::min(1 + balance, 1.0f);
    const bool isBeginning = time_ == 0 && firstSample == 0; // is heard from its very first sample
    if (isBeginning) {
        left_ = leftGoal;
        right_ = rightGoal;
    }
    const float leftStep = (leftGoal - left_) / float(count);
    const float rightStep = (rightGoal - right_) / float(count);
    for (std::size_t i = 0; i < produced; ++i) {
        output[i * 2] += samples[i * 2] * (left_ + leftStep * float(i));
        output[i * 2 + 1] += samples[i * 2 + 1] * (right_ + rightStep * float(i));
    }
    left_ = leftGoal;
    right_ = rightGoal;
}

double AudioVoice::PlayedSamples() const {
    const double held = resampler_.heldSamples();
    const double played =
        double(fetched_) - (isStretched_ ? held / pitchShift + stretch_.heldSamples() : held);
    return played < 0 ? played + double(roundLength_) : played; // still in the round before
}

double AudioVoice::TimeAt(double mixerSeconds) const {
    if (!hasBegun_)
        return double(firstSample) / rate;
    const double time = time_ - (timeAt_ - mixerSeconds) * timeRate_;
    const double length = double(roundLength_) / rate;
    return time < 0 && isRepeating_ ? std::max(time + length, 0.0) : time;
}
