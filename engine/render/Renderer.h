#pragma once

#include "engine/render/Viewer.h"
#include "engine/scene/SceneObject.h"

class Drawing;

enum class DrawnBy {
    Cameras, // in world units, by every camera that sees the object's layer
    Screen,  // after all cameras, in pixels, (0, 0) at the bottom left
};

// A component that can be seen. Those of higher order are drawn later, over the others; of equal ones those
// farther from the camera first, and then in the order in which they were created.
class Renderer : public Component {
public:
    Renderer();

    int order = 0;
    DrawnBy drawnBy = DrawnBy::Cameras;
    Blending blending = Blending::Normal;

    virtual void Draw(Drawing& drawing) = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    const unsigned number_; // counts all renderers as they are created

private:
    friend class RenderList;

    std::size_t index_ = 0; // in the list
};
