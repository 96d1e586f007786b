#pragma once

#include "engine/async/Event.h"
#include "engine/render/Renderer.h"

#include <glm/glm.hpp>
#include <optional>

class Camera;
class UIRectangle;

enum class CanvasSpace {
    Screen, // over everything that cameras draw; a world unit is a pixel here
    Camera, // fills what a camera sees, and is in its picture
    World,  // stands in the world like any other object, at its own size
};

// Draws the elements below it, parents before children, and gives them input. Of several, the one with the
// higher `order` is in front, and of equal ones the newer. One inside another only lifts its elements out of
// the order of the tree.
class Canvas : public Renderer {
public:
    CanvasSpace space = CanvasSpace::Screen;
    Ref<Camera> camera;                 // for the other two spaces; the main camera if there is none
    float planeDistance = 1;            // from the camera to a canvas in its space
    std::optional<glm::vec2> fixedSize; // in its units, in the middle of the picture; none fills the picture
    int targetDisplay = 0;
    float referencePixelsPerUnit = 100;

    // Screen pixels for one unit of the canvas. A CanvasScaler on the same object sets it.
    float scaleFactor() const { return scaleFactor_; }
    void SetScaleFactor(float scaleFactor);

    bool IsRoot() const { return !ParentCanvas(); } // not inside another canvas
    Canvas& root();
    bool IsBehind(const Canvas& other) const;
    glm::vec2 pixelSize() const;       // of the screen, or of the camera's picture
    Ref<Camera> viewingCamera() const; // none for the screen's own space
    UIRectangle& rectangle() const;

    // In every frame, before the canvases are laid out and drawn.
    static Event<>& beforeRendering();

    void FitToScreen();
    void Draw(Drawing& drawing) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Canvas* ParentCanvas() const;

    float scaleFactor_ = 1;
};
