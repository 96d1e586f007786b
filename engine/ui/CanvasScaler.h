#pragma once

#include "engine/scene/Component.h"

#include <glm/glm.hpp>
#include <optional>

class Canvas;

enum class ScaleMode {
    ConstantPixelSize,
    ScaleWithScreenSize,  // as if the screen had the reference resolution
    ConstantPhysicalSize, // equally large on every screen
};

// Chooses the scale factor of the canvas on the same object, anew in every frame.
class CanvasScaler : public Component {
public:
    ScaleMode mode = ScaleMode::ScaleWithScreenSize;
    float scaleFactor = 1; // for constant pixel size
    float referencePixelsPerUnit = 100;

    glm::vec2 referenceResolution {1920, 1080};
    // 0: the screen is always the reference width, 1: the height. None fits both ways: all of the reference
    // resolution is on the screen, and what the screen has beyond that shape is added.
    std::optional<float> matchWidthOrHeight;

    float fallbackScreenDpi = 96;
    float defaultSpriteDpi = 96;

    void Apply();

protected:
    void OnEnabled() override;

    // Called when the component is enabled, and when the screen has changed.
    virtual void HandleConstantPhysicalSize();

    Canvas& canvas() const;

private:
    glm::vec3 handledScreen_ {0}; // its size and density when the physical size was last worked out
};
