/*
 * Fills two promotion tiles from a downloaded document and starts their videos once the pane has
 * been scrolled into view. On creation it reads what an earlier run stored; on start it listens
 * for locale changes and scrolling, then loads. A good document is stored for the next run and
 * handed to the tiles, while a failed one leaves them as they were. Only after that does Load
 * decide which tiles are shown.
 */
#include "home/promotion/PromotionPane.h"

#include "engine/net/Http.h"
#include "engine/storage/JsonRecord.h"
#include "engine/storage/StoredSettings.h"
#include "engine/text/Localization.h"
#include "engine/ui/Elements.h"
#include "foundation/Logger.h"
#include "home/promotion/PromotionTile.h"

using namespace std::chrono_literals;

static constexpr const char* lastConfigKey = "promotionPaneLastConfig";
static constexpr const char* stagingKey = "promotionPaneUseStagingConfigUtil";
static constexpr float videoDelaySeconds = 2;
static constexpr int tapsForStaging = 10;

// Gives nothing both when no document is stored and when the stored one can no longer be read.
static std::optional<PromotionConfig> StoredConfig() {
    const std::string stored = Settings().Text(lastConfigKey);
    try {
        return stored.empty() ? std::nullopt : std::optional(PromotionConfig::Parse(stored));
    } catch (const std::exception&) {
        return std::nullopt; // it only tells which videos may go
    }
}

void PromotionPane::OnCreated() {
    if (!content)
        content = object();
    // Read before OnStart begins the download, because ReadConfig writes the new document under
    // the same key.
    lastConfig = StoredConfig();
    // The setting holds the time at which staging ends. Missing or unreadable text means the usual
    // document.
    const std::optional<DateTime> stagingEnd = DateTime::Parse(Settings().Text(stagingKey));
    useStagingConfig = stagingEnd && *stagingEnd > DateTime::UtcNow();
    if (useStagingConfig && title)
        title->color = {0.5f, 0.5f, 0.5f};
}

void PromotionPane::OnStart() {
    // A change of language needs no new download: the words are picked again from the config
    // already held.
    Texts().locale.Subscribe(*this, [this](const std::string& locale) { UpdateTiles(locale); });
    if (scrollRect)
        scrollRect->moved.Subscribe(*this, [this] { CheckVisibility(); });
    Forget(Load());
}

// ---- The document ------------------------------------------------------------------------------------

Task<std::string> PromotionPane::DownloadConfig(std::string url) {
    // 64 << 10 is 65536 bytes; this limits how much is accepted for the document.
    constexpr std::uint64_t largestDocument = 64 << 10;
    Logger::Log("Reading promotion config from " + url + " ...");
    const HttpResponse response = co_await SendHttp(
        {.address = url, .redirects = HttpRedirects::Follow, .sizeLimit = largestDocument}, *this);
    response.ThrowUnlessSucceeded();
    co_return response.body;
}

Task<void> PromotionPane::Load() {
    const std::string url = useStagingConfig ? stagingConfigUrl : configUrl;
    // Failures are caught inside ReadConfig, so the loop below runs either way. Without an address
    // nothing is downloaded, and tiles with content of their own can still appear.
    if (!url.empty())
        co_await ReadConfig(url);
    // A tile appears if it has content of its own or the document has words for the locale or in
    // English. One such tile is enough to show the whole content.
    for (const Ref<PromotionTile>& tile : {leftPromotionTile, rightPromotionTile})
        if (tile && (hasOwnContent || tile->config.FindText(Texts().locale.value()))) {
            content->SetActive(true);
            tile->object().SetActive(true);
        }
}

Task<void> PromotionPane::ReadConfig(std::string url) {
    try {
        config = PromotionConfig::Parse(co_await DownloadConfig(url));
    } catch (const std::exception& error) {
        Log(LogLevel::Warning,
            std::string("Failed to config promotion, fallback to default: ") + error.what());
        co_return;
    }
    // Reached only after a successful parse, so a broken download does not replace the last good
    // document.
    Settings().SetText(lastConfigKey, WriteJson(ToJson(*config)));
    UpdateTiles(Texts().locale.value());
}

static void UpdateTile(PromotionTile& tile, const PromotionTileConfig& config,
    const PromotionTileConfig& lastConfig, const std::string& locale) {
    tile.config = config;
    tile.lastVideoUrl = lastConfig.videoUrl;
    // Without fitting words the labels keep what they had.
    if (const LocalizedPromotionText* text = config.FindText(locale))
        tile.UpdateLabels(text->title, text->description);
}

void PromotionPane::UpdateTiles(const std::string& locale) {
    // Happens when the locale is announced before the document has arrived, or after loading
    // failed.
    if (!config)
        return;
    const PromotionConfig last = lastConfig.value_or(PromotionConfig());
    UpdateTile(*leftPromotionTile, config->left, last.left, locale);
    UpdateTile(*rightPromotionTile, config->right, last.right, locale);
}

// ---- The videos --------------------------------------------------------------------------------------

void PromotionPane::CheckVisibility() {
    constexpr int topLeft = 1;
    // The pane counts as seen once its top edge is above 0, the bottom of the screen: at -30 it is
    // still below, at 5 it is in view. Hidden content does not count.
    if (isVisible || !content->IsActive() || UIRectangle::On(object()).worldCorners()[topLeft].y <= 0)
        return;
    // Set before the delay, so further scrolling during those two seconds does not start a second
    // timer.
    isVisible = true;
    CallAfter(videoDelaySeconds, [this] { PlayVideos(); });
}

void PromotionPane::PlayVideos() {
    for (const Ref<PromotionTile>& tile : {leftPromotionTile, rightPromotionTile})
        if (tile && tile->object().IsActive())
            tile->PlayVideo();
}

// ---- Staging -----------------------------------------------------------------------------------------

void PromotionPane::OnTapDebugButton() {
    const DateTime now = DateTime::LocalNow();
    // A pause of more than a second starts the count again. The first tap then leaves 9, and the
    // tenth leaves 0 and switches. An eleventh quick tap leaves -1 and does nothing.
    if (now - lastDebugTap_ > 1s)
        remainingTapToUseStagingConfig_ = tapsForStaging;
    lastDebugTap_ = now;
    --remainingTapToUseStagingConfig_;
    if (remainingTapToUseStagingConfig_ != 0)
        return;
    // Only the stored setting changes here. useStagingConfig is read from it in OnCreated, so the
    // other document is used when a pane is next created.
    if (useStagingConfig)
        Settings().Delete(stagingKey);
    else
        Settings().SetText(stagingKey, (now + 1h).Text());
    object().SetActive(false);
}
