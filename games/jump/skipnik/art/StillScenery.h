#pragma once

#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <memory>

namespace JumpRope {

// Scenery that stands still. It is drawn once for each size of the screen, and from then on that picture is
// shown: without a graphics card, its many shapes would take most of a frame.
class StillScenery : public Component {
public:
    // `viewpoint` is where the camera is from the parent, once that has come to rest. Until then the sky has
    // to go on above the picture.
    static StillScenery& AddTo(
        SceneObject& parent, Camera& camera, const glm::vec3& viewpoint, const Color& sky, int order);

    Ref<SceneObject> shapes; // to be filled; they are never seen themselves

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void Paint();

    Ref<Camera> camera_;
    Ref<Camera> painter_;
    Ref<SpriteRenderer> picture_;
    Ref<ShapeRenderer> skyAbove_;
    std::shared_ptr<RenderTarget> painted_;
};

} // namespace JumpRope
