#pragma once

#include "engine/render/Drawing.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Ref.h"

class Camera;

namespace VidirIror {

// A part of the court that is made of long lines.
class CourtRenderer : public Renderer {
public:
    Ref<Camera> camera; // set by the scene

protected:
    // Between two local points, and equally wide all along, whatever their depth.
    void DrawLine(Drawing& drawing, glm::vec3 from, glm::vec3 to, float pixels, const Color& color) const;
    float PixelsPerUnitAt(glm::vec3 localPoint) const;
};

// A wall, the floor or the roof, with its share of the frames that run around the court.
class CourtWall : public CourtRenderer {
public:
    glm::vec3 across {0}; // from its middle to one long edge
    float halfLength = 0;
    float opacity = 1;
    bool hasLanes = false;

    void Draw(Drawing& drawing) override;
};

// A line around the court at its object's depth.
class CourtFrame : public CourtRenderer {
public:
    glm::vec2 size {0};
    Color color;
    float nearPixels = 11, farPixels = 11; // its width at the camera's end of the court, and at the other

    void Draw(Drawing& drawing) override;
};

} // namespace VidirIror
