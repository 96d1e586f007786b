#pragma once

#include "engine/audio/AudioTap.h"
#include "engine/scene/Ref.h"
#include "engine/video/MediaSink.h"

#include <functional>
#include <vector>

class Camera;

// Nanoseconds since its start, for the time stamps of one recording. May be asked on any thread.
class RecordingClock {
public:
    RecordingClock();
    std::int64_t nanoseconds() const;

private:
    double start_;
};

// Draws cameras, one over the other, into pictures for a film, as long as it lives. Of every
// `skippedFrames + 1` frames the first is taken. Nothing waits for the graphics card.
class CameraRecorder {
public:
    CameraRecorder(std::shared_ptr<MediaSink> sink, std::shared_ptr<const RecordingClock> clock,
        std::vector<Ref<Camera>> cameras, int skippedFrames = 0);
    ~CameraRecorder();

private:
    class Work;
    std::unique_ptr<Work> work_;
};

// Takes what is heard into a film, as long as it lives.
class SoundRecorder {
public:
    SoundRecorder(std::shared_ptr<MediaSink> sink, std::shared_ptr<const RecordingClock> clock);

private:
    AudioTap tap_;
};
