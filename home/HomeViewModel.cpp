/*
 * Decides what a tap on a tile leads to. The constructor subscribes to the model's own
 * onTapActivityTile, and each tap runs HandleTap as a separate task. A tap ends in a mere log line
 * while the tile is downloading, in a download if bytes are missing, or else in
 * shouldEnterActivityDetail.
 */
#include "home/HomeViewModel.h"

#include "foundation/Logger.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/tiles/GameTileAddressableUIContainer.h"

HomeViewModel::HomeViewModel(int scrollViewSpacing) : testScrollViewSpacing(scrollViewSpacing) {
    onTapActivityTile.Subscribe(*this, [this](const Ref<GameTile>& tile) { Forget(HandleTap(tile)); });
}

Task<void> HomeViewModel::HandleTap(Ref<GameTile> tile) {
    co_await NextPhysicsStep(); // until everybody knows which tile was tapped last
    if (tile->addressableUIContainer && tile->addressableUIContainer->isDownloading())
        Logger::Log("Downloading " + tile->gameSceneName);
    else if (tile->isAddressable() && Packages().MissingBytes(tile->gameSceneName) > 0)
        co_await DownloadAndEnter(tile);
    else
        shouldEnterActivityDetail.Publish(tile);
}

// The loader has logged what went wrong, and the tile shows it.
Task<void> HomeViewModel::DownloadAndEnter(Ref<GameTile> tile) {
    // Holds its own reference and checks it at each report, as the tile may be gone before the
    // download ends.
    const auto showOnTile = [tile](const PackageDownload& download) {
        if (tile)
            tile->UpdateWithDownloadHandle(download);
    };
    try {
        co_await AddressableSceneLoader::shared().DownloadSceneIfNeeded(tile->gameSceneName, showOnTile);
        // Reached only if the download didn't throw, so a failed one doesn't enter the game.
        shouldEnterActivityDetail.Publish(tile);
    } catch (const AddressableSceneLoader::NotEnoughSpaceException&) {
        onNotEnoughSpaceToDownload.Publish(tile);
    } catch (const std::exception&) {
    }
}
