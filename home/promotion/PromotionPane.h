#pragma once

#include "engine/async/Task.h"
#include "engine/core/DateTime.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "home/promotion/PromotionConfig.h"

#include <optional>

class ElementParent;
class Label;
class PromotionTile;
class ScrollView;

// Two tiles below the games, whose content comes from a document on the web. It is seen only once it has one.
// Ten quick taps on its title go over to the staging document for an hour, or back.
class PromotionPane : public Component {
public:
    // Set by the template
    std::string configUrl;
    std::string stagingConfigUrl;
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> content;
    Ref<Label> title; // grey while it shows the staging document
    Ref<PromotionTile> leftPromotionTile;
    Ref<PromotionTile> rightPromotionTile;

    bool isVisible = false; // it has been scrolled into view
    bool useStagingConfig = false;
    std::optional<PromotionConfig> config;
    std::optional<PromotionConfig> lastConfig; // stored by an earlier run

    void UpdateTiles(const std::string& locale);
    void CheckVisibility();
    void OnTapDebugButton();
    Task<std::string> DownloadConfig(std::string url);

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    Task<void> Load();
    void PlayVideos();

    int remainingTapToUseStagingConfig_ = 0;
    DateTime lastDebugTap_;
};

// At the end of the list that a scroll view shows.
PromotionPane& AddPromotionPane(ScrollView& list, float spacing);
