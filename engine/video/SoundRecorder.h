#pragma once

#include "engine/audio/AudioTap.h"
#include "engine/video/MediaSink.h"
#include "engine/video/RecordingClock.h"

// Takes what is heard into a video, as long as it lives.
class SoundRecorder {
public:
    SoundRecorder(std::shared_ptr<MediaSink> sink, const RecordingClock& clock)
        : tap_([sink = std::move(sink), clock](std::span<const float> samples, double realSeconds) {
              sink->AddSamples(samples, clock.At(realSeconds));
          }) {}

private:
    AudioTap tap_;
};
