#include "engine/video/CameraRecorder.h"

#include "engine/core/World.h"
#include "engine/video/VideoPicture.h"

CameraRecorder::CameraRecorder(std::shared_ptr<MediaSink> sink, const RecordingClock& clock,
    std::vector<Ref<Camera>> cameras, int skippedFrames)
    : sink_(std::move(sink)),
      clock_(clock),
      cameras_(std::move(cameras)),
      skippedFrames_(skippedFrames),
      target_(sink_->pictureSize()) {
    World::Current().drawing.Subscribe(lifetime_, [this] {
        if (framesToSkip_-- == 0) {
            framesToSkip_ = skippedFrames_;
            TakePicture();
        }
    });
}

void CameraRecorder::TakePicture() {
    for (const Ref<Camera>& camera : cameras_)
        if (camera)
            camera->DrawInto(target_);
    target_.ReadLater([sink = sink_, time = clock_.nanoseconds()](Image image) {
        sink->AddPicture(std::make_shared<VideoPicture>(std::move(image)), time);
    });
}
