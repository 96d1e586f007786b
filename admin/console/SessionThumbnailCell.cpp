#include "admin/console/SessionThumbnailCell.h"

#include "engine/async/Waits.h"
#include "engine/render/Image.h"
#include "engine/render/Texture.h"
#include "engine/ui/Elements.h"
#include "foundation/common/ImageUtils.h"
#include "media/files/SessionFileManager.h"

void SessionThumbnailCell::AddTo(SceneObject& cell, const std::string& localId) {
    UIImage& image = AddPicture(cell, {.place = Stretched(0, 3, 0, 3), .name = "Thumbnail"});
    image.SetEnabled(false);
    SessionThumbnailCell& thumbnail = image.object().Add<SessionThumbnailCell>();
    thumbnail.rawImage = image;
    if (SessionFiles::IsSessionId(localId))
        Forget(thumbnail.Load(localId));
}

static Task<Image> ReadThumbnail(std::filesystem::path file) {
    constexpr int longestSide = 150; // pixels of a cell on a large screen
    co_await OnWorker();
    co_return ImageUtils::ShrunkTo(Image::Load(file), longestSide);
}

Task<void> SessionThumbnailCell::Load(std::string localId) {
    constexpr float settleSeconds = 0.15f; // rows that are only scrolled past load nothing
    co_await Delay(settleSeconds);
    const std::optional<std::filesystem::path> file =
        co_await SessionFileManager::instance().GetSessionVideoThumbnail(
            localId, SceneRecorder::Quality::p720);
    if (!file)
        co_return;
    const Image image = co_await ReadThumbnail(*file);
    rawImage->picture = std::make_shared<Texture>(image); // without mipmaps: many cells load in one frame
    rawImage->SetEnabled(true);
}
