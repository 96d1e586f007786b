/*
 * Sets the camera's half height from its aspect, so that the width in view stays at visibleWidth.
 */
#include "games/rhythm/play/CatchGameCameraSizeManager.h"

#include "engine/core/Log.h"

#include <fmt/format.h>

namespace Rhythm {

// An aspect of 812:375 gives 5, and the narrower 4:3 gives 8.12.
float CatchGameCameraSizeManager::ComputeIdealCameraSize() const {
    return visibleWidth / 2 / mainCamera->aspect();
}

void CatchGameCameraSizeManager::Fit() {
    const float size = ComputeIdealCameraSize();
    if (size == mainCamera->halfHeight)
        return;
    Log(LogLevel::Line, fmt::format("Set camera size to {}", size));
    mainCamera->halfHeight = size;
    mainCamera->leastAspect = 0; // the width is taken care of
}

} // namespace Rhythm
