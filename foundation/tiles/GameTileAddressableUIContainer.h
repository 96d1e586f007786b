#pragma once

#include "engine/content/ContentPackages.h"
#include "engine/text/LocalizedString.h"

#include <optional>

class Label;
class UIRectangle;

// Shows on a tile how far its download is, or that it failed.
class GameTileAddressableUIContainer : public Component {
public:
    // Set by the template
    Ref<Label> messageLabelGO;
    Ref<UIRectangle> progressBarGO;
    Ref<UIRectangle> currentProgressGO; // the filled part
    Ref<SceneObject> veil;              // over the tile's art; may be missing
    LocalizedString downloadingString;
    LocalizedString connectionErrorString;

    void UpdateWithDownloadHandle(const PackageDownload& download);
    bool isDownloading() const { return operationStatus_ == DownloadStatus::Running; }

private:
    void Show(bool isShown);
    void ShowProgress(const PackageDownload& download);

    std::optional<DownloadStatus> operationStatus_; // the last one
};
