#pragma once // not used by the application yet

#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

namespace Bomblin::RocketWrangler {

struct RocketTargetConfig {
    Ref<SceneObject> target;
    float velocity = 0;
};

// Moves the body on its object straight at a target.
class RocketTargetBehaviour : public Component {
public:
    RocketTargetConfig config; // set by the scene

protected:
    void OnFrame() override {
        const glm::vec2 way = config.target->transform().position() - transform().position();
        object().Find<RigidBody>()->SetVelocity(
            way == glm::vec2(0) ? way : config.velocity * glm::normalize(way));
    }
};

} // namespace Bomblin::RocketWrangler
