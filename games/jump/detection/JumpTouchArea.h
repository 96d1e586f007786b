#pragma once

#include "engine/async/Event.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace BunnyHop {

// A trigger that notices the player's chest coming in. Its object has a BoxCollider.
class JumpTouchArea : public Component {
public:
    // Set by the scene
    bool enableDetection = true;
    Ref<SceneObject> chest;

    Event<> onJumpDetected;
    Ref<BoxCollider> boxCollider2D;

protected:
    void OnStart() override;
};

} // namespace BunnyHop
