#include "engine/ui/CanvasScaler.h"

#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

#include <cmath>

Canvas& CanvasScaler::canvas() const { return *object().Find<Canvas>(); }

void CanvasScaler::OnEnabled() {
    handledPixels_ = {0, 0};
    Apply();
}

static float ScaleTo(glm::vec2 pixels, glm::vec2 reference, float match) {
    // Between the two factors in steps of doubling: twice as wide and half as high is no change.
    const glm::vec2 doublings = glm::log2(pixels / reference);
    return std::exp2(glm::mix(doublings.x, doublings.y, match));
}

void CanvasScaler::Apply() {
    const glm::vec2 pixels = canvas().pixelSize();
    if (mode != ScaleMode::ConstantPhysicalSize)
        canvas().referencePixelsPerUnit = referencePixelsPerUnit;

    if (mode == ScaleMode::ConstantPixelSize)
        canvas().SetScaleFactor(scaleFactor);
    else if (mode == ScaleMode::ScaleWithScreenSize)
        canvas().SetScaleFactor(ScaleTo(pixels, referenceResolution, matchWidthOrHeight));
    else if (pixels != handledPixels_)
        HandleConstantPhysicalSize();
    handledPixels_ = pixels;
}

void CanvasScaler::HandleConstantPhysicalSize() {
    const float screenDpi = Screen::Current().dpi();
    canvas().SetScaleFactor((screenDpi > 0 ? screenDpi : fallbackScreenDpi) / 96);
    canvas().referencePixelsPerUnit = referencePixelsPerUnit * 96 / defaultSpriteDpi;
}
