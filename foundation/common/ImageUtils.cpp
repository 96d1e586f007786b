/*
 * Shrinks pictures and writes them to disk as JPEG. Saving a texture first reads its pixels into
 * an image and then takes the same path as saving an image.
 */
#include "foundation/common/ImageUtils.h"

#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"

#include <fmt/format.h>

Task<void> ImageUtils::SaveAsync(Image image, std::filesystem::path filePath) {
    Stopwatch stopwatch;
    stopwatch.Start();
    // Encoding and writing happen on a worker, and the task comes back to the main thread only to
    // log.
    co_await OnWorker();
    const std::vector<std::uint8_t> bytes = image.EncodeJpeg();
    ReplaceFile(filePath, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});

    co_await OnMainThread();
    Log(LogLevel::Line,
        fmt::format("ImageUtils: Saved texture to {} in {}ms", filePath.string(), stopwatch.milliseconds()));
}

Task<void> ImageUtils::SaveTextureAsync(
    std::shared_ptr<Texture> texture, OutputType outputType, std::filesystem::path filePath) {
    if (outputType != OutputType::jpeg)
        throw std::invalid_argument("outputType");
    co_await SaveAsync(texture->Read(), filePath);
}

Image ImageUtils::ShrunkTo(Image image, int longestSide) {
    const float scale = float(longestSide) / float(std::max(image.size().x, image.size().y));
    if (scale >= 1)
        return image;
    // 4000 x 1000 shrunk to 1000 gives a scale of 0.25 and 1000 x 250. For 4000 x 2 the short side
    // would be cut to 0, so it is held at 1.
    return image.Resized(glm::max(glm::ivec2(glm::vec2(image.size()) * scale), 1));
}
