#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace BunnyHop {

// Moves its object, with the level below it, so that the highest player stays within a band; and slowly by
// itself, if the level asks for that.
class PlatformScroller : public Component {
public:
    // Set by the scene
    std::vector<Ref<SceneObject>> players; // one at least
    float scrollUpBoundary = -1;           // heights in the world; a negative one is switched off
    float scrollDownBoundary = -1;

    bool autoScroll = false;
    float autoScrollPosition = 0; // the player must be above this
    float autoScrollVelocity = -0.1f;

    void ResetPosition() { transform().SetPosition(initialPosition_); }

protected:
    void OnCreated() override { initialPosition_ = transform().position(); }
    void OnPhysicsStep() override;
    void OnLateFrame() override;

private:
    float TopPlayerHeight() const;
    void MoveUp(float way);

    glm::vec3 initialPosition_ {0};
};

} // namespace BunnyHop
