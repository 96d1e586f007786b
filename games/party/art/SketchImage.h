#pragma once

#include "engine/render/Drawing.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Place.h"
#include "games/party/art/Sketch.h"

namespace Bomblin {

// A sketch on a screen, with its origin at the pivot of the element.
class SketchImage : public Graphic {
public:
    SketchImage() { takesInput = false; }

    Sketch sketch;

    void Draw(Drawing& drawing, const glm::mat4& transform) override { sketch.Draw(drawing, transform); }
};

inline SketchImage& AddSketchImage(ElementParent parent, Sketch sketch, const Place& place = Center()) {
    SketchImage& image = AddGroup(parent, {.place = place, .name = "Sketch"}).object().Add<SketchImage>();
    image.sketch = std::move(sketch);
    return image;
}

} // namespace Bomblin
