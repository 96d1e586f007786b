/*
 * Turns the state of a download into what a tile shows: a bar with a message while it runs, a
 * message alone when it has failed, nothing once it has succeeded.
 */
#include "foundation/tiles/GameTileAddressableUIContainer.h"

#include "engine/text/NumberText.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/content/AddressablesUtils.h"

#include <algorithm>

void GameTileAddressableUIContainer::UpdateWithDownloadHandle(const PackageDownload& download) {
    operationStatus_ = download.status;
    Show(download.status != DownloadStatus::Succeeded);
    progressBarGO->object().SetActive(download.status == DownloadStatus::Running);
    if (download.status == DownloadStatus::Running)
        ShowProgress(download);
    if (download.status == DownloadStatus::Failed)
        messageLabelGO->Follow(connectionErrorString);
}

void GameTileAddressableUIContainer::Show(bool isShown) {
    object().SetActive(isShown);
    if (veil)
        veil->SetActive(isShown);
}

void GameTileAddressableUIContainer::ShowProgress(const PackageDownload& download) {
    const double megabytes = AddressablesUtils::Megabytes(download.totalBytes);
    messageLabelGO->SetText(downloadingString.Text() + " (" + GroupedText(megabytes, 0) + "MB)");
    const glm::vec2 bar = progressBarGO->size();
    // The filled part is never narrower than the bar is high. In a bar of 486 by 26, 1 of 150 MB
    // would give 3.24, so 26 is taken.
    currentProgressGO->SetSize(Axis::Horizontal, std::max(bar.x * download.fraction(), bar.y));
}
