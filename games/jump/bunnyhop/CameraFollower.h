#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace BunnyHop {

// Moves the camera up and down, so that its target stays within a band.
class CameraFollower : public Component {
public:
    // Set by the scene
    Ref<SceneObject> target;
    glm::vec3 levelStartPosition {0};
    float scrollUpOffset = 0; // the edges of the band, from the camera's height; 0 switches one off
    float scrollDownOffset = 0;

    bool enabled = false;

    void ResetPosition() { transform().SetPosition(levelStartPosition); }

protected:
    void OnLateFrame() override;
};

} // namespace BunnyHop
