/*
 * Swaps the manager's picture source from the camera to a looping, silent video. The player and
 * its frame provider join the manager's own object, and the camera's provider is disabled but
 * stays where it is.
 */
#include "pose/debug/PlayVideoInsteadOfCamera.h"

#include "engine/video/VideoPlayer.h"
#include "pose/CvDetectionManager.h"
#include "pose/debug/DebugSettings.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/VideoFrameProvider.h"

void PlayVideoInsteadOfCamera(CvDetectionManager& detection, const std::string& url) {
    detection.cameraFrameProvider->SetEnabled(false);
    VideoPlayer& player = detection.object().Add<VideoPlayer>();
    player.source = url;
    player.SetLooping(true);
    player.SetMuted(true);
    detection.videoUrlFrameProvider = detection.object().Add<VideoFrameProvider>();
    detection.videoUrlFrameProvider->videoPlayer = player;
    detection.videoUrlFrameProvider->frameLoaderExtraRotation =
        DebugSettings::Current().frameLoaderExtraRotation;
}
