/*
 * Keeps the visible parts of a home screen tile in step with its data: level and tags with the
 * language, the download and delete buttons with what is missing of its package. On start it
 * subscribes to the language and looks for a download already under way. Each report of a download
 * goes to the progress display first and then to the buttons.
 */
#include "foundation/tiles/GameTile.h"

#include "engine/async/Waits.h"
#include "engine/content/ContentPackages.h"
#include "engine/text/Localization.h"
#include "engine/text/NumberText.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/content/AddressablesUtils.h"
#include "foundation/text/TableNameMethods.h"
#include "foundation/tiles/GameTileAddressableUIContainer.h"

#include <algorithm>

// The reference points into the tile, so it holds only as long as the tile and its list of games
// stay unchanged.
const std::shared_ptr<ActivityBase>& GameTile::primaryGame() const {
    return localPrimaryGame ? localPrimaryGame : games.at(0);
}

Json GameTile::analyticsProperties() const {
    return {{"game_id", GameIdMethods::StringValue(primaryGame()->id)}, {"game_name", primaryGame()->name},
        {"game_multi_game_tile", games.size() > 1}, {"is_teaser", state == State::ComingSoon}};
}

void GameTile::OnStart() {
    if (levelText)
        Texts().locale.Subscribe(*this, [this](const std::string&) {
            UpdateLevelText();
            UpdateMetadataText();
        });
    if (downloadButton) {
        UpdateMetadataSectionButtons();
        Forget(ShowEarlierDownload());
    }
}

// ---- Details -----------------------------------------------------------------------------------------

void GameTile::ShowMetadata(bool isShown) {
    const float stripHeight = isShown ? metaDataContainer->size().y : 0;
    metaDataContainer->object().SetActive(isShown);
    // The lower edge of the content rises by the height of the strip, so the title and the
    // progress stand above it. When hidden, the edge goes back to 0.
    content->SetOffsetMin({0, stripHeight});
    art->transform().SetLocalScale(glm::vec3(isShown ? 0.86f : 1));
}

static std::string KeyOf(GameTile::Level level) {
    switch (level) {
    case GameTile::Level::Beginner:
        return "metadata_difficulty_beginner";
    case GameTile::Level::Intermediate:
        return "metadata_difficulty_intermediate";
    case GameTile::Level::Advanced:
        return "metadata_difficulty_advance";
    }
    throw std::out_of_range("level");
}

static std::string KeyOf(GameTile::MetadataTag tag) {
    switch (tag) {
    case GameTile::MetadataTag::WideSpace:
        return "metadata_tag_wide_space";
    case GameTile::MetadataTag::SmallSpace:
        return "metadata_tag_small_space";
    case GameTile::MetadataTag::MiniGame:
        return "metadata_tag_mini_game";
    }
    // An unknown tag gives an empty key instead of throwing as a level does, and
    // UpdateMetadataText then leaves it out.
    return {};
}

void GameTile::UpdateLevelText() {
    std::string text = TableNameMethods::GetTableString(KeyOf(level));
    // Only the bytes a to z change. The bytes of longer UTF-8 letters lie outside that range, so
    // Chinese text passes through whole.
    std::transform(text.begin(), text.end(), text.begin(),
        [](char letter) { return letter >= 'a' && letter <= 'z' ? char(letter - 'a' + 'A') : letter; });
    levelText->SetText(text);
}

void GameTile::UpdateMetadataText() {
    std::string text;
    for (const MetadataTag tag : metadataTags) {
        const std::string key = KeyOf(tag);
        const std::string tagText = key.empty() ? key : TableNameMethods::GetTableString(key);
        // The dot is set only between two texts that are not empty, so an unknown tag leaves no
        // double dot behind.
        text += (text.empty() || tagText.empty() ? "" : " • ") + tagText;
    }
    metadataText->SetText(text);
}

// ---- Downloads ---------------------------------------------------------------------------------------

void GameTile::UpdateDownloadButtonText() {
    if (!isAddressable())
        return;
    const double megabytes = AddressablesUtils::Megabytes(Packages().MissingBytes(gameSceneName));
    downloadButton->label->SetText(GroupedText(megabytes, 0) + " MB");
}

void GameTile::UpdateMetadataSectionButtons(const PackageDownload* download) {
    const bool isRunning = download && download->status == DownloadStatus::Running;
    // A failed or finished download counts as not running, so the choice is made anew from the
    // missing bytes: more than 0 offers the download, 0 the deletion.
    const bool hasChoice = addressableType == AddressableType::Remote && !isRunning;
    const bool isMissing = hasChoice && Packages().MissingBytes(gameSceneName) > 0;
    downloadButton->object().SetActive(isMissing);
    deleteButton->object().SetActive(hasChoice && !isMissing);
    UpdateDownloadButtonText();
}

void GameTile::UpdateWithDownloadHandle(const PackageDownload& download) {
    addressableUIContainer->UpdateWithDownloadHandle(download);
    UpdateMetadataSectionButtons(&download);
}

// One that went on while the player was in a game reports to a tile that is no more.
Task<void> GameTile::ShowEarlierDownload() {
    while (const auto download = AddressableSceneLoader::shared().FindDownload(gameSceneName)) {
        // The status is read after the wait, so the last round can still report how the download
        // ended.
        co_await NextFrame();
        UpdateWithDownloadHandle(*download);
    }
}
