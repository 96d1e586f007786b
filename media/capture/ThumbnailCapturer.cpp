/*
 * Keeps the latest picture of the main camera and writes it to a file on request. Published
 * requests end in Capture, which fills thumbnail_, or in Save, which empties it. One counter lets
 * a save wait for running captures, the other tells the outside that a save is running.
 */
#include "media/capture/ThumbnailCapturer.h"

#include "engine/async/Waits.h"
#include "engine/render/Camera.h"
#include "foundation/Logger.h"
#include "foundation/common/ImageUtils.h"
#include "foundation/settings/GameDataStore.h"

void ThumbnailCapturer::OnStart() {
    // When switched off, nothing is subscribed and published requests have no effect.
    if (!GameDataStore::instance().enableThumbnailCapturer)
        return;
    doThumbnailCapture.Subscribe(*this, WhileBusy::Wait, [this] { return ThumbnailCapture(Size::p240); });
    doThumbnailCaptureWithSize.Subscribe(
        *this, WhileBusy::Wait, [this](Size size) { return ThumbnailCapture(size); });
    doRawThumbnailCapture.Subscribe(*this, WhileBusy::Wait, [this] { return RawThumbnailCapture(); });
    doRawThumbnailCaptureWithSize.Subscribe(
        *this, WhileBusy::Wait, [this](Size size) { return RawThumbnailCaptureWithSize(size); });
    doThumbnailSave.Subscribe(
        *this, WhileBusy::Wait, [this](const std::string& path) { return SaveThumbnailToLocalPath(path); });
    doThumbnailSaveDefaultToRawThumbnail.Subscribe(
        *this, WhileBusy::Wait, [this](const std::string& path, Size size) {
            return SaveThumbnailToLocalPathDefaultingToRawCapture(path, size);
        });
}

Task<void> ThumbnailCapturer::ThumbnailCapture(Size size) {
    return Capture(size, SceneCapturer::ExcludedLayer());
}
Task<void> ThumbnailCapturer::RawThumbnailCaptureWithSize(Size size) { return Capture(size, 0); }

Task<void> ThumbnailCapturer::SaveThumbnailToLocalPath(std::string thumbnailOutputPath) {
    return Save(std::move(thumbnailOutputPath), Size::p240, SceneCapturer::ExcludedLayer());
}

Task<void> ThumbnailCapturer::SaveThumbnailToLocalPathDefaultingToRawCapture(
    std::string thumbnailOutputPath, Size size) {
    return Save(std::move(thumbnailOutputPath), size, 0);
}

Task<void> ThumbnailCapturer::Capture(Size size, Layers hiddenLayers) {
    ++capturesUnderWay_;
    const Task<Image> capture = SceneCapturer::CaptureAsync(
        Camera::Main(), size, AspectRatioUtils::AspectRatio::SixteenToNine, hiddenLayers);
    // Waits for the end without passing on a failure yet, so that the count goes down either way.
    // If it stayed up, later saves would wait for good.
    co_await Outcome(capture);
    --capturesUnderWay_;
    // A failed capture ends here and leaves the previous picture in place.
    thumbnail_ = capture.result();
}

Task<void> ThumbnailCapturer::Save(std::string path, Size sizeIfMissing, Layers hiddenLayersIfMissing) {
    ++savesUnderWay_;
    const Task<void> saving = SaveLastOne(std::move(path), sizeIfMissing, hiddenLayersIfMissing);
    co_await Outcome(saving);
    --savesUnderWay_;
    // Passes on a failure of the save, now that the count is right again.
    saving.result();
}

Task<void> ThumbnailCapturer::SaveLastOne(
    std::string path, Size sizeIfMissing, Layers hiddenLayersIfMissing) {
    if (capturesUnderWay_ > 0) {
        Logger::Log("Waiting existing thumbnail capture task to finish.");
        // Captures may overlap, so this waits for the last of them.
        co_await Until([this] { return capturesUnderWay_ == 0; });
    }
    if (!thumbnail_) {
        Logger::Log("No pre-captured thumbnail, creating one now ...");
        co_await Capture(sizeIfMissing, hiddenLayersIfMissing);
    }
    if (path.empty()) {
        Logger::LogError("Thumbnail output path is not set.");
        co_return;
    }
    // Taken out before the writing starts: a capture that ends meanwhile fills thumbnail_ for the
    // next save, and without one the next save takes a fresh picture.
    Image picture = *std::exchange(thumbnail_, std::nullopt);
    co_await ImageUtils::SaveAsync(std::move(picture), path);
    savedTextureToLocalPath.Publish(path);
}
