/*
 * Writes an image on a worker, then returns to the main thread to log it.
 */
#include "media/capture/ImageUtils.h"

#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"

#include <fmt/format.h>

namespace ImageUtils {

Task<void> SaveAsync(Image image, std::filesystem::path path) {
    Stopwatch stopwatch;
    stopwatch.Start();
    // The coroutine owns image and path, so the caller's may go meanwhile.
    co_await OnWorker();
    image.Save(path);
    co_await OnMainThread();
    Log(LogLevel::Line,
        fmt::format("ImageUtils: Saved texture to {} in {}ms", path.string(), stopwatch.milliseconds()));
}

} // namespace ImageUtils
