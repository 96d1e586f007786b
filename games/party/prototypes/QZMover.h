#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

namespace Bomblin {

// Slides to the right whenever its object is switched on. At the end it goes back, and switches that off.
class QZMover : public Component {
public:
    float moveSpeed = 0.01f; // a frame
    float moveDistance = 4;  // the x at which it ends

protected:
    void OnEnabled() override { startPosition_ = transform().position(); }

    void OnFrame() override {
        const glm::vec3 position = transform().position();
        if (position.x < moveDistance) {
            transform().SetPosition(position + glm::vec3(moveSpeed, 0, 0));
        } else {
            transform().SetPosition(startPosition_);
            object().SetActive(false);
        }
    }

private:
    glm::vec3 startPosition_ {0};
};

} // namespace Bomblin
