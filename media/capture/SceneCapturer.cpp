/*
 * Draws a camera's view into a target of its own once the frame has ended, and reads the pixels
 * back without blocking. The coroutine sleeps until the reading is reported.
 */
#include "media/capture/SceneCapturer.h"

#include "engine/async/Completion.h"
#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/render/Camera.h"

#include <fmt/format.h>

#include <stdexcept>

namespace SceneCapturer {

static int RowsOf(Size size) {
    switch (size) {
    case Size::p240:
        return 240;
    case Size::p720:
        return 720;
    }
    throw std::invalid_argument(fmt::format("There is no size {}", int(size)));
}

static void DrawWithout(Layers hiddenLayers, Camera& camera, RenderTarget& target) {
    // The layers are put back right after the draw, or the camera would go on without the hidden
    // ones.
    const Layers layers = camera.layers;
    camera.layers &= ~hiddenLayers;
    camera.DrawInto(target);
    camera.layers = layers;
}

Task<Image> CaptureAsync(
    Ref<Camera> camera, Size size, AspectRatioUtils::AspectRatio aspectRatio, Layers hiddenLayers) {
    Stopwatch stopwatch;
    stopwatch.Start();
    // Done before the wait, so a wrong size fails first.
    const glm::ivec2 pictureSize = AspectRatioUtils::ComputeWidthAndHeight(RowsOf(size), aspectRatio, 1);
    co_await EndOfFrame();
    RenderTarget target(pictureSize);
    DrawWithout(hiddenLayers, *camera, target);
    Image image;
    const Completion<void> reading;
    // image can be captured by reference because the coroutine, which holds it and target, stays
    // suspended until reading succeeds.
    target.ReadLater([&image, reading](Image picture) {
        image = std::move(picture);
        reading.Succeed();
    });
    co_await reading.task();
    Log(LogLevel::Line, fmt::format("SceneCapturer: Captured scene in {}ms", stopwatch.milliseconds()));
    co_return image;
}

} // namespace SceneCapturer
