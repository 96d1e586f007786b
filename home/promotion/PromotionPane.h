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

// Two tiles below the games, whose content comes from a document on the web. Ten quick taps on its title go
// over to the staging document for an hour, or back.
class PromotionPane : public Component {
public:
    // Set by the template
    std::string configUrl;
    std::string stagingConfigUrl;
    Ref<ScrollView> scrollRect; // may be missing
    Ref<SceneObject> content;   // what is hidden while there is nothing to show; without one, the pane itself
    Ref<Label> title;           // grey while it shows the staging document; may be missing
    Ref<PromotionTile> leftPromotionTile;
    Ref<PromotionTile> rightPromotionTile;
    bool hasOwnContent = true; // for the time without a document; else a tile is not seen then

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
    Task<void> ReadConfig(std::string url);
    void PlayVideos();

    int remainingTapToUseStagingConfig_ = 0;
    DateTime lastDebugTap_;
};

// At the end of the list that a scroll view shows.
PromotionPane& AddPromotionPane(ScrollView& list, float spacing);
