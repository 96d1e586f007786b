/*
 * Remembers the camera's angles at the start and computes a new vertical one whenever the screen's
 * size changes.
 */
#include "foundation/ui/scaling/PerspectiveCameraAspectRatioFitter.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

// The angle whose half has a tangent that is so many times as large.
static float Widened(float degrees, float factor) {
    return glm::degrees(2 * std::atan(std::tan(glm::radians(degrees) / 2) * factor));
}

void PerspectiveCameraAspectRatioFitter::OnStart() {
    Camera& camera = *object().Find<Camera>();
    camera.leastAspect = 0;
    // Kept because OnFrame overwrites the camera's own value. With 60 degrees and 16 : 9 the
    // horizontal angle is about 91.5.
    targetVerticalFieldOfView_ = camera.fieldOfView;
    targetHorizontalFieldOfView_ = Widened(targetVerticalFieldOfView_, aspectRatio);
}

void PerspectiveCameraAspectRatioFitter::OnFrame() {
    const glm::ivec2 screenSize = Screen::Current().size();
    // The remembered size starts at zero, so the first frame computes the angle too.
    if (std::exchange(previousScreenSize_, screenSize) != screenSize)
        object().Find<Camera>()->fieldOfView = ComputeFieldOfView();
}

float PerspectiveCameraAspectRatioFitter::ComputeFieldOfView() const {
    const glm::vec2 screenSize = Screen::Current().size();
    const float screenAspect = screenSize.x / screenSize.y;
    // At 1024 x 768, 91.5 degrees across need about 75.2 upright.
    return aspectRatio <= screenAspect ? targetVerticalFieldOfView_
                                       : Widened(targetHorizontalFieldOfView_, 1 / screenAspect);
}
