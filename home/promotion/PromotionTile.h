#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "home/promotion/PromotionConfig.h"

class Label;
class UIImage;
class VideoPlayer;

// Tells of one game elsewhere, with a picture or a video. It loads them whenever it becomes active.
class PromotionTile : public Component {
public:
    // Set by the template. Pictures, mark and player may be missing.
    Ref<UIImage> gameImage; // covers the video until that plays
    Ref<UIImage> videoImage;
    Ref<UIImage> icon;
    Ref<Label> gameTitleLabel;
    Ref<Label> descriptionLabel;
    Ref<SceneObject> comingSoonLabel;
    Ref<VideoPlayer> mediaPlayer;

    // Set by the pane
    PromotionTileConfig config;
    std::string lastVideoUrl; // in the document before

    void UpdateLabels(const std::string& title, const std::string& description);
    void PlayVideo();
    void OnTap();

    // Fetches the new video and drops the last one. True if the new one is in the cache, or on its way there.
    static bool UpdateCache(const std::string& lastVideoUrl, const std::string& newVideoUrl);
    void OpenRemoteVideo(const std::string& url);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    bool HasVideo() const { return mediaPlayer && config.isVideo && !config.videoUrl.empty(); }
    void ShowVideo(bool isShown);
    Task<void> LoadPicture(Ref<UIImage> image, std::string address);
};
