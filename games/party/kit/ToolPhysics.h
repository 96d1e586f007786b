#pragma once

#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "games/party/kit/Bodies.h"

namespace Bomblin {

// Lets the tools of its scene pass through walls, bodies and each other, so that none gets stuck on its way
// after a hand.
class ToolPhysics : public Component {
protected:
    void OnCreated() override { SetToolsTouch(false); }
    void OnDestroyed() override { SetToolsTouch(true); }

private:
    static void SetToolsTouch(bool doTouch) {
        Physics::Current().SetLayersTouch(
            ToolLayer(), ToolLayer() | WallLayer() | LayerNamed("Pose"), doTouch);
    }
};

} // namespace Bomblin
