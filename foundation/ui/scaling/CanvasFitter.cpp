/*
 * While enabled, sets the canvas's scale before each rendering, and gives back a scale of 1 when
 * disabled.
 */
#include "foundation/ui/scaling/CanvasFitter.h"

#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

static glm::vec2 SizeOfDisplay(const Canvas& canvas) {
    if (canvas.targetDisplay > 0) {
        const std::vector<Display> displays = Screen::Current().displays();
        // A display that is not connected falls back to the canvas's own size.
        if (canvas.targetDisplay < int(displays.size()))
            return displays[std::size_t(canvas.targetDisplay)].size;
    }
    return canvas.pixelSize();
}

void CanvasFitter::OnEnabled() {
    // OnDisabled ended the old lifetime, so a new subscription needs a fresh one.
    rendering_ = Lifetime();
    Canvas::beforeRendering().Subscribe(rendering_, [this] { Handle(); });
}

void CanvasFitter::OnDisabled() {
    rendering_.End();
    object().Find<Canvas>()->SetScaleFactor(1);
}

void CanvasFitter::Handle() {
    Canvas& canvas = *object().Find<Canvas>();
    if (!canvas.IsRoot() || canvas.space == CanvasSpace::World)
        return;
    // 1600 x 900 gives 2 and 1.5; the smaller one keeps 800 x 600 units visible.
    const glm::vec2 scale = SizeOfDisplay(canvas) / referenceResolution;
    canvas.SetScaleFactor(std::min(scale.x, scale.y));
}
