#pragma once

#include "engine/async/Lifetime.h"
#include "engine/render/Camera.h"
#include "engine/video/MediaSink.h"
#include "engine/video/RecordingClock.h"

#include <vector>

// Takes what cameras see into a video, as long as it lives. They are drawn one over the other, in the
// given order. Of every `skippedFrames + 1` frames the first is taken. Nothing waits for the graphics card.
class CameraRecorder {
public:
    CameraRecorder(std::shared_ptr<MediaSink> sink, const RecordingClock& clock,
        std::vector<Ref<Camera>> cameras, int skippedFrames = 0);

private:
    void TakePicture();

    const std::shared_ptr<MediaSink> sink_;
    const RecordingClock clock_;
    const std::vector<Ref<Camera>> cameras_;
    const int skippedFrames_;
    int framesToSkip_ = 0;
    RenderTarget target_;
    Lifetime lifetime_;
};
