#pragma once

#include "engine/async/Event.h"
#include "engine/render/Renderer.h"

#include <glm/glm.hpp>

class Camera;
class UIRectangle;

enum class CanvasSpace {
    Screen, // over everything that cameras draw
    Camera, // fills what a camera sees, and is in its picture
    World,  // stands in the world like any other object, at its own size
};

// Draws the elements below it, parents before children, and gives them input. Of several, the one with the
// higher `order` is in front.
class Canvas : public Renderer {
public:
    CanvasSpace space = CanvasSpace::Screen;
    Ref<Camera> camera; // for the other two spaces; the main camera if there is none
    int targetDisplay = 0;
    float referencePixelsPerUnit = 100;

    // Screen pixels for one unit of the canvas. A CanvasScaler on the same object sets it.
    float scaleFactor() const { return scaleFactor_; }
    void SetScaleFactor(float scaleFactor);

    bool IsRoot() const;         // not inside another canvas
    glm::vec2 pixelSize() const; // of the screen, or of the camera's picture
    UIRectangle& rectangle() const;

    // In every frame, before the canvases are laid out and drawn.
    static Event<>& beforeRendering();

    void Draw(Drawing& drawing) override;

protected:
    void OnEnabled() override;

private:
    float scaleFactor_ = 1;
};
