/*
 * Takes a still from a video, scales it to a longest side of 240 pixels and saves it, logging the
 * time taken.
 */
#include "media/capture/AssetImageGenerator.h"

#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/video/VideoStill.h"
#include "foundation/common/ImageUtils.h"

#include <algorithm>
#include <fmt/format.h>

namespace AssetImageGenerator {

static Image Reduce(const Image& image, int largestSide) {
    const glm::vec2 size = image.size();
    // One factor for both sides keeps the proportion: 1280 by 720 becomes 240 by 135.
    return image.Resized(glm::ivec2(glm::round(size * float(largestSide) / std::max(size.x, size.y))));
}

Task<void> GenerateAsync(std::filesystem::path videoPath, std::filesystem::path filePath) {
    Stopwatch stopwatch;
    stopwatch.Start();
    const Task<Image> still = VideoStill(videoPath);
    // Outcome gives a status, so a failure is logged before result() is asked for the image.
    if (co_await Outcome(still) != TaskStatus::Succeeded)
        Log(LogLevel::Error, "Failed to generate asset image");
    co_await ImageUtils::SaveAsync(Reduce(still.result(), 240), filePath);
    Log(LogLevel::Line,
        fmt::format("AssetImageGenerator: Generated image in {}ms. Saved to: {}", stopwatch.milliseconds(),
            filePath.string()));
}

} // namespace AssetImageGenerator
