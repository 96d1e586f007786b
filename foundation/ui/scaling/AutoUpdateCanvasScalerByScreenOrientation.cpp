/*
 * Sets the CanvasScaler at the start and again after a turn, which is noticed by comparing
 * orientations on every frame. Between turns the scaler is not touched.
 */
#include "foundation/ui/scaling/AutoUpdateCanvasScalerByScreenOrientation.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasScaler.h"
#include "foundation/scenetools/ScreenOrientationUtil.h"

#include <fmt/format.h>

void AutoUpdateCanvasScalerByScreenOrientation::OnStart() {
    const glm::ivec2 size = Screen::Current().size();
    Log(LogLevel::Line, fmt::format("Screen.height {} Screen.width {}", size.y, size.x));
    UpdateCanvasScaler();
}

void AutoUpdateCanvasScalerByScreenOrientation::OnFrame() {
    if (ScreenOrientationUtil::orientation() != currentOrientation_)
        UpdateCanvasScaler();
}

void AutoUpdateCanvasScalerByScreenOrientation::UpdateCanvasScaler() {
    // Remembered first, so that OnFrame stays quiet until the next turn.
    currentOrientation_ = ScreenOrientationUtil::orientation();
    const bool isPortrait = currentOrientation_ == ScreenOrientation::Portrait;
    const Ref<CanvasScaler> scaler = object().Find<CanvasScaler>();
    // At 1080 x 1920 the scaler gets 375 x 812 and match 0; at 1920 x 1080 it gets 812 x 375 and
    // match 1.
    scaler->referenceResolution = isPortrait ? portraitReferenceResolution : landscapeReferenceResolution;
    scaler->matchWidthOrHeight = isPortrait ? portraitMatch : landscapeMatch;
}
