/*
 * Makes a screen canvas for the scene's camera, fixed to the default reference resolution.
 */
#include "gameframework/kit/hud/HudCanvas.h"

#include "engine/ui/Canvas.h"

Canvas& AddHudCanvas(ElementParent parent, int order) {
    Canvas& canvas = AddScreen(parent, {.name = "Hud", .order = order});
    canvas.space = CanvasSpace::Camera;
    canvas.fixedSize = CanvasOptions().referenceResolution;
    return canvas;
}
