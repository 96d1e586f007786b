/*
 * Draws a sketch on a scene object at the object's own place, shrinking the sketch's pixels to
 * world units.
 */
#include "games/party/art/SketchRenderer.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Bomblin {

void SketchRenderer::Draw(Drawing& drawing) {
    const Drawing::Opacity faded(drawing, opacity);
    sketch.Draw(drawing, glm::scale(transform().worldMatrix(), glm::vec3(1 / pixelsPerUnit)));
}

SketchRenderer& AddSketch(SceneObject& parent, Sketch sketch, int order) {
    return parent.Add("Picture").Add<SketchRenderer>([&](SketchRenderer& renderer) {
        renderer.sketch = std::move(sketch);
        renderer.order = order;
    });
}

SketchRenderer& AddScenery(SceneObject& parent, Sketch sketch, int order) {
    SketchRenderer& renderer = AddSketch(parent, std::move(sketch), order);
    // The corner where SceneryX and SceneryY are both 0: x = -worldWidth / 2 gives 0, and so does
    // y = worldHeight.
    renderer.transform().SetLocalPosition({-worldWidth / 2, worldHeight, 0});
    return renderer;
}

} // namespace Bomblin
