/*
 * Fills a promotion tile from its config: it loads the pictures, hands the video to the cache and
 * swaps picture and video as the player reports. Enabling the tile starts the loads, so config and
 * lastVideoUrl must be set before it becomes active. A video opens paused and runs once PlayVideo
 * is called; the player's started event then brings the video image forward, and its failed event
 * brings the picture back.
 */
#include "home/promotion/PromotionTile.h"

#include "engine/net/Http.h"
#include "engine/net/HttpAddress.h"
#include "engine/render/Image.h"
#include "engine/render/Texture.h"
#include "engine/ui/Elements.h"
#include "engine/video/VideoCache.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/Logger.h"
#include "foundation/common/ImageUtils.h"
#include "home/WebAddresses.h"

void PromotionTile::OnCreated() {
    if (!mediaPlayer)
        return;
    mediaPlayer->started.Subscribe(*this, [this] { ShowVideo(true); });
    mediaPlayer->failed.Subscribe(*this, [this](const std::string& reason) {
        Logger::LogError("Failed load video: " + reason);
        ShowVideo(false);
    });
}

void PromotionTile::OnEnabled() {
    if (comingSoonLabel)
        comingSoonLabel->SetActive(config.isComingSoon);
    // Nobody waits for the result; LoadPicture catches and logs its own errors.
    Forget(LoadPicture(icon, config.iconUrl));
    // A video that is cached or on its way there is left for PlayVideo to open.
    if (HasVideo() && !UpdateCache(lastVideoUrl, config.videoUrl))
        OpenRemoteVideo(config.videoUrl);
    Forget(LoadPicture(gameImage, config.imageUrl));
}

void PromotionTile::UpdateLabels(const std::string& title, const std::string& description) {
    gameTitleLabel->SetText(title);
    descriptionLabel->SetText(description);
}

void PromotionTile::OnTap() {
    if (IsWebAddress(config.appUrl))
        OpenAddress(config.appUrl);
}

// ---- Pictures ----------------------------------------------------------------------------------------

static Task<Image> DownloadPicture(std::string address, CancellationToken token) {
    constexpr std::uint64_t largestFile = 16 << 20;
    constexpr int longestSide = 1280;
    const HttpResponse response = co_await SendHttp(
        {.address = address, .redirects = HttpRedirects::Follow, .sizeLimit = largestFile}, token);
    response.ThrowUnlessSucceeded();
    // Decoding and shrinking happen on a worker, as a large picture would hold up the frame. The
    // bytes below point into the response, which lives in the coroutine until it returns.
    co_await OnWorker();
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(response.body.data());
    co_return ImageUtils::ShrunkTo(Image::Decode({bytes, response.body.size()}), longestSide);
}

// The address is taken by value because the coroutine goes on after its caller has returned. When
// a download fails, the image stays as it was.
Task<void> PromotionTile::LoadPicture(Ref<UIImage> image, std::string address) {
    if (!image || address.empty())
        co_return;
    try {
        const Image picture = co_await DownloadPicture(address, *this);
        image->picture = std::make_shared<Texture>(picture, Mipmaps::Made);
        image->SetEnabled(true);
    } catch (const std::exception& error) {
        Log(LogLevel::Warning, error.what());
    }
}

// ---- The video ---------------------------------------------------------------------------------------

bool PromotionTile::UpdateCache(const std::string& lastVideoUrl, const std::string& newVideoUrl) {
    VideoCache& cache = VideoCache::Current();
    if (!newVideoUrl.empty())
        cache.Add(newVideoUrl);
    // An unchanged address stays cached. Going from "/first.mp4" to "/second.mp4" adds the second
    // and removes the first.
    if (!lastVideoUrl.empty() && lastVideoUrl != newVideoUrl)
        cache.Remove(lastVideoUrl);
    const CacheState state = cache.StateOf(newVideoUrl);
    return state == CacheState::Caching || state == CacheState::Cached;
}

void PromotionTile::OpenRemoteVideo(const std::string& url) {
    if (!IsWebAddress(url)) {
        Logger::LogError("Failed load video: \"" + url + "\" is no web address");
        return;
    }
    if (mediaPlayer->IsOpen() && mediaPlayer->source == url)
        return;
    Logger::Log("Open video at " + url);
    mediaPlayer->Open(url, VideoStart::Paused);
}

void PromotionTile::PlayVideo() {
    if (!HasVideo())
        return;
    if (!mediaPlayer->IsOpen()) {
        Log(LogLevel::Line, "Cache avaliable, OpenMedia and Play");
        OpenRemoteVideo(config.videoUrl);
    }
    mediaPlayer->SetLooping(true);
    mediaPlayer->SetMuted(true);
    mediaPlayer->Play();
}

// Shows either the video or the picture, never both, as long as the tile has both images.
void PromotionTile::ShowVideo(bool isShown) {
    if (videoImage) {
        videoImage->picture = mediaPlayer->texture();
        videoImage->object().SetActive(isShown);
    }
    if (gameImage)
        gameImage->object().SetActive(!isShown);
}
