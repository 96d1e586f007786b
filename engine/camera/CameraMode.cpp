#include "engine/camera/CameraMode.h"

#include <linux/videodev2.h>

#include <cmath>
#include <tuple>

bool IsCompressed(const CameraMode& mode) {
    return mode.pixelFormat == V4L2_PIX_FMT_MJPEG || mode.pixelFormat == V4L2_PIX_FMT_JPEG;
}

static bool HasRatio(glm::ivec2 size, float ratio) {
    // 1366 x 768 and the like count as 16:9.
    return size.y > 0 && std::abs(float(size.x) / float(size.y) - ratio) < 0.01f;
}

bool HasUsableShape(glm::ivec2 size) { return HasRatio(size, 16 / 9.0f) || HasRatio(size, 4 / 3.0f); }

const CameraMode* ChooseMode(std::span<const CameraMode> modes) {
    const auto shortcomings = [](const CameraMode& mode) {
        return std::tuple(mode.pictureRate < 24, mode.size.y < 360, !HasRatio(mode.size, 16 / 9.0f),
            std::abs(mode.size.y - 720), IsCompressed(mode));
    };
    const CameraMode* best = nullptr;
    for (const CameraMode& mode : modes)
        if (HasUsableShape(mode.size) && (!best || shortcomings(mode) < shortcomings(*best)))
            best = &mode;
    return best;
}
