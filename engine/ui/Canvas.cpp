/*
 * Keeps a canvas listed with the interface while it is enabled, and makes a root canvas cover its
 * picture. The fitting takes a size in pixels from the screen or the viewing camera, divides it by
 * the scale factor to get the size in units, and puts the same factor into the transform. It runs
 * on creation and whenever the scale factor is set. Drawing is left to the element tree.
 */
#include "engine/ui/Canvas.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/ElementTree.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRectangle.h"

#include <tuple>

Event<>& Canvas::beforeRendering() { return Interface::Current().beforeRendering; }

void Canvas::OnCreated() {
    Interface::Current(); // lays out what is in us from now on
    FitToScreen();
}

void Canvas::OnEnabled() {
    Interface::Current().canvases.push_back(*this);
    Renderer::OnEnabled();
}

void Canvas::OnDisabled() {
    std::erase(Interface::Current().canvases, Ref<Canvas>(*this));
    Renderer::OnDisabled();
}

UIRectangle& Canvas::rectangle() const { return UIRectangle::On(object()); }

Canvas* Canvas::ParentCanvas() const {
    const Ref<Canvas> canvas = object().parent() ? object().parent()->FindInParents<Canvas>() : Ref<Canvas>();
    return canvas ? &*canvas : nullptr;
}

Canvas& Canvas::root() {
    Canvas* parent = ParentCanvas();
    return parent ? parent->root() : *this;
}

bool Canvas::IsBehind(const Canvas& other) const {
    // Tuples compare from left to right and false comes before true, so a canvas drawn by cameras
    // is behind one drawn by the screen, whatever their orders. Only equal orders get as far as
    // number_.
    const auto place = [](const Canvas& canvas) {
        return std::tuple(canvas.drawnBy == DrawnBy::Screen, canvas.order, canvas.number_);
    };
    return place(*this) < place(other);
}

Ref<Camera> Canvas::viewingCamera() const {
    if (space == CanvasSpace::Screen)
        return {};
    return camera ? camera : Camera::Main();
}

glm::vec2 Canvas::pixelSize() const {
    const Ref<Camera> viewing = viewingCamera();
    return viewing ? viewing->pictureSize() : glm::vec2(Screen::Current().size());
}

void Canvas::SetScaleFactor(float scaleFactor) {
    scaleFactor_ = scaleFactor;
    FitToScreen();
}

// A root canvas covers the whole picture; its scale turns units into pixels, or into what the camera sees
// as pixels.
void Canvas::FitToScreen() {
    // Comes before the early return because nested and world canvases need it too.
    drawnBy = root().space == CanvasSpace::Screen ? DrawnBy::Screen : DrawnBy::Cameras;
    if (space == CanvasSpace::World || !IsRoot())
        return;
    const glm::vec2 pixels = pixelSize();
    float worldUnitsPerPixel = 1;
    glm::vec3 center(pixels / 2.0f, 0);
    if (const Ref<Camera> viewing = viewingCamera()) {
        center = viewing->ToWorld(pixels / 2.0f, planeDistance);
        // Half the picture's diagonal, measured in the world and in pixels. For 600 x 800 pixels
        // the half is 500 long; if it spans 5 world units, a pixel is 0.01.
        worldUnitsPerPixel =
            glm::distance(viewing->ToWorld({0, 0}, planeDistance), center) / glm::length(pixels / 2.0f);
        transform().SetRotation(viewing->transform().rotation());
    }
    rectangle().SetSizeDelta(fixedSize.value_or(pixels / scaleFactor_));
    transform().SetLocalScale(glm::vec3(scaleFactor_ * worldUnitsPerPixel));
    transform().SetPosition(center);
}

void Canvas::Draw(Drawing& drawing) { DrawElements(*this, drawing); }
