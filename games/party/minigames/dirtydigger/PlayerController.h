#pragma once

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameConfig.h"

#include <memory>
#include <optional>

namespace Bomblin::DirtyDigger {

// Lets the body on its object jump, but not too often.
class PlayerController : public Component {
public:
    // Set by the scene
    std::shared_ptr<const DirtyDiggerGameConfig> config = std::make_shared<DirtyDiggerGameConfig>();
    bool enableDebug = false; // the key J works without a rule

    // False if it is too early.
    bool Jump() {
        if (lastJumpTime_ && Now().gameSeconds() - *lastJumpTime_ < config->jumpCooldown)
            return false;
        lastJumpTime_ = Now().gameSeconds();
        object().Find<RigidBody>()->AddImpulse({0, config->jumpForceMultiplier});
        return true;
    }

protected:
    void OnFrame() override {
        if (enableDebug && WentDown(Key::J))
            Jump();
    }

private:
    std::optional<double> lastJumpTime_;
};

} // namespace Bomblin::DirtyDigger
