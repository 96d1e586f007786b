/*
 * Starts the video, then on each frame announces its texture and, made smaller by the FrameLoader,
 * its picture. OnStart has to come before OnFrame, which uses the loader and the timer unchecked.
 */
#include "pose/frames/VideoFrameProvider.h"

#include "engine/video/VideoPlayer.h"
#include "pose/frames/FrameProviderConfig.h"

bool VideoFrameProvider::HasVideo() const { return videoPlayer && !videoPlayer->source.empty(); }

void VideoFrameProvider::OnStart() {
    // Read once: a later change of the shared size does not reach the loader. The rotation is
    // shared and read anew for each frame.
    const glm::ivec2 size =
        frameProviderConfig ? frameProviderConfig->frameSize : FrameProviderConfig().frameSize;
    frameLoader_.emplace(
        FrameLoader::Settings {.targetSize = {size.x, size.y}, .extraRotation = frameLoaderExtraRotation});
    benchmarkTimer_.emplace("Video Frame", performanceLogs);
    if (videoPlayer)
        videoPlayer->Play();
}

void VideoFrameProvider::OnFrame() {
    if (!videoPlayer || !videoPlayer->IsPrepared() || !videoPlayer->IsPlaying())
        return;
    capturePreviewTexture.Raise(videoPlayer->texture(), false);

    benchmarkTimer_->Record("Load Frame");
    const Image picture = videoPlayer->CopyPicture();
    // The players have their texture by now; just the detectors go without a frame.
    if (picture.IsEmpty())
        return;
    const cv::Mat& processFrame = frameLoader_->LoadProcessFrame(picture);
    benchmarkTimer_->Finalize(200);
    captureProcessFrame.Raise(processFrame);
}
