#pragma once

#include "engine/scene/Component.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "media/capture/SceneCapturer.h"

#include <optional>
#include <string>

// Takes the picture by which a session is remembered. A game asks for it at its best moments; the last one
// counts, and is saved when the session ends. All requests are published:
//
//     capturer->doThumbnailSave.Publish(SessionFileManager::GetLocalSessionVideoThumbnailPath(...));
class ThumbnailCapturer : public Component {
public:
    using Size = SceneCapturer::Size;

    // Without what is on the layer "SceneCapturerExcluded"
    AsyncMessageBroker<> doThumbnailCapture; // of size p240
    AsyncMessageBroker<Size> doThumbnailCaptureWithSize;

    // All that the player sees
    AsyncMessageBroker<> doRawThumbnailCapture; // of size `thumbnailSize`
    AsyncMessageBroker<Size> doRawThumbnailCaptureWithSize;

    // Saves the last picture as a JPEG file. If there is none, it is taken now.
    AsyncMessageBroker<std::string> doThumbnailSave;
    AsyncMessageBroker<std::string, Size> doThumbnailSaveDefaultToRawThumbnail;
    AsyncMessageBroker<std::string> savedTextureToLocalPath;

    bool IsSaving() const { return savesUnderWay_ > 0; }

    Size thumbnailSize = Size::p240; // set by the scene

    // The same for whoever waits for them
    Task<void> ThumbnailCapture(Size size);
    Task<void> RawThumbnailCapture() { return RawThumbnailCaptureWithSize(thumbnailSize); }
    Task<void> RawThumbnailCaptureWithSize(Size size);
    Task<void> SaveThumbnailToLocalPath(std::string thumbnailOutputPath);
    Task<void> SaveThumbnailToLocalPathDefaultingToRawCapture(std::string thumbnailOutputPath, Size size);

protected:
    void OnStart() override;

private:
    Task<void> Capture(Size size, Layers hiddenLayers);
    Task<void> Save(std::string path, Size sizeIfMissing, Layers hiddenLayersIfMissing);
    Task<void> SaveLastOne(std::string path, Size sizeIfMissing, Layers hiddenLayersIfMissing);

    std::optional<Image> thumbnail_; // waits to be saved
    int capturesUnderWay_ = 0;
    int savesUnderWay_ = 0;
};
