#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <functional>
#include <string>

class UIImage;
class VideoPlayer;

// Plays one video in the developer scene.
class ParseDevUIVideoPlayer : public Component {
public:
    // Set by the scene
    Ref<VideoPlayer> videoPlayer;
    Ref<UIImage> display;

    // While a video plays, this only stops it. Its handler is called when it ends, fails or is stopped.
    void PlayOrStopVideo(const std::string& url, std::function<void(VideoPlayer&)> onComplete);
    void OnComplete();

protected:
    void OnCreated() override;

private:
    std::function<void(VideoPlayer&)> onComplete_;
};
