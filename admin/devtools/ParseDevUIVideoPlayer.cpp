#include "admin/devtools/ParseDevUIVideoPlayer.h"

#include "engine/ui/UIImage.h"
#include "engine/video/VideoPlayer.h"

void ParseDevUIVideoPlayer::OnCreated() {
    if (!videoPlayer)
        return;
    videoPlayer->finished.Subscribe(*this, [this] { OnComplete(); });
    videoPlayer->failed.Subscribe(*this, [this](const std::string&) { OnComplete(); });
}

void ParseDevUIVideoPlayer::PlayOrStopVideo(
    const std::string& url, std::function<void(VideoPlayer&)> onComplete) {
    if (!videoPlayer) {
        Log(LogLevel::Error, "Unable to player video due to missing components.");
        return;
    }
    if (videoPlayer->IsOpen()) {
        OnComplete();
        return;
    }
    onComplete_ = std::move(onComplete);
    videoPlayer->Open(url);
    display->picture = videoPlayer->texture();
}

void ParseDevUIVideoPlayer::OnComplete() {
    videoPlayer->Close();
    display->picture = {};
    if (onComplete_)
        onComplete_(*videoPlayer);
}
