#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Surface.h"
#include "engine/scene/SceneObject.h"

#include <optional>

enum class Projection { Orthographic, Perspective };

struct Ray {
    glm::vec3 origin {0};
    glm::vec3 direction {0, 0, 1}; // of length 1
};

// Draws the scene as seen from its transform, looking along the transform's forward direction (+z).
// Screen points are pixels with y up; of a camera with a target, pixels of the target.
class Camera : public Component {
public:
    // The first active camera that draws to the screen.
    static Ref<Camera> Main();

    Projection projection = Projection::Orthographic;
    float halfHeight = 1;   // orthographic: world units from the middle to the upper edge
    float fieldOfView = 60; // perspective: degrees from the lower to the upper edge
    float nearest = 0.01f;  // perspective: what is nearer or farther than this isn't seen
    float farthest = 1000;
    // On a picture that is narrower for its height, one sees more above and below, never less at the sides.
    float leastAspect = 16.0f / 9;

    int order = 0;                           // higher ones draw later, over the others
    std::optional<Color> background = black; // none keeps what the cameras before it drew
    Layers layers = allLayers;
    std::shared_ptr<RenderTarget> target; // none is the screen

    // Draws the scene once, at once, whatever the camera's own target.
    void DrawInto(RenderTarget& into) const;
    // The same for whoever owns the surface, who may still move the picture on it.
    void Draw(const Surface& surface, const glm::mat4& shift = glm::mat4(1)) const;

    glm::vec2 pictureSize() const; // in pixels
    float aspect() const;
    Rect visibleArea() const; // orthographic and not turned: in world units

    // At that distance from the camera, measured forward.
    glm::vec3 ToWorld(glm::vec2 screenPoint, float distance = 0) const;
    glm::vec2 ToScreen(const glm::vec3& worldPoint) const;
    Ray RayThrough(glm::vec2 screenPoint) const;

    glm::mat4 viewMatrix() const;
    glm::mat4 projectionMatrix(float aspect) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void CopyTo(SceneObject& copy) const override;

private:
    float HalfHeightAt(float distance, float pictureAspect) const; // of what is seen
};
