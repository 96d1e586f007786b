/*
 * Fits the canvas to the screen at creation and again on each frame.
 */
#include "foundation/ui/scaling/WholeScreenScaler.h"

#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasScaler.h"

void WholeScreenScaler::Fit() {
    const glm::vec2 screen(Screen::Current().size());
    const glm::vec2 wanted = screen.x < screen.y ? portrait : landscape;
    CanvasScaler& scaler = *object().Find<CanvasScaler>();
    scaler.referenceResolution = wanted;
    // Compares the two shapes without dividing: for 2400 x 1080, 2592000 is not below 2073600, so
    // it is 1.
    scaler.matchWidthOrHeight = screen.x * wanted.y < screen.y * wanted.x ? 0 : 1;
}
