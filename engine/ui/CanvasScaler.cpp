/*
 * Works out how many pixels one unit of the canvas takes and hands that to the canvas, which then
 * fits itself anew. Physical size is worked out only when the pixels or the density differ from
 * the remembered ones; the other modes set the factor in every call.
 */
#include "engine/ui/CanvasScaler.h"

#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

#include <cmath>

Canvas& CanvasScaler::canvas() const { return *object().Find<Canvas>(); }

void CanvasScaler::OnEnabled() {
    handledScreen_ = {0, 0, 0};
    Apply();
}

static float ScaleTo(glm::vec2 pixels, glm::vec2 reference, std::optional<float> match) {
    const glm::vec2 factors = pixels / reference;
    if (!match)
        return std::min(factors.x, factors.y);
    // Between the two factors in steps of doubling: twice as wide and half as high is no change.
    const glm::vec2 doublings = glm::log2(factors);
    // With a match of 0.5, 3840 x 540 against 1920 x 1080 gives factors 2 and 0.5, doublings 1 and
    // -1, their middle 0, and so a scale of 1.
    return std::exp2(glm::mix(doublings.x, doublings.y, *match));
}

void CanvasScaler::Apply() {
    const glm::vec2 pixels = canvas().pixelSize();
    if (mode == ScaleMode::ConstantPhysicalSize) {
        const glm::vec3 screen(pixels, Screen::Current().dpi());
        if (screen != std::exchange(handledScreen_, screen))
            HandleConstantPhysicalSize();
        return;
    }
    // Forgotten, so that a later switch to physical size works the factor out again.
    handledScreen_ = {0, 0, 0};
    canvas().referencePixelsPerUnit = referencePixelsPerUnit;
    canvas().SetScaleFactor(mode == ScaleMode::ConstantPixelSize
            ? scaleFactor
            : ScaleTo(pixels, referenceResolution, matchWidthOrHeight));
}

void CanvasScaler::HandleConstantPhysicalSize() {
    const float screenDpi = Screen::Current().dpi();
    canvas().SetScaleFactor((screenDpi > 0 ? screenDpi : fallbackScreenDpi) / 96);
    canvas().referencePixelsPerUnit = referencePixelsPerUnit * 96 / defaultSpriteDpi;
}
