#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

namespace Bomblin::SlapFish {

// Carries what lies on its collider to the right.
class WaterFlow : public Component {
public:
    float speed = 0;

protected:
    void OnPhysicsStep() override { object().Find<Collider>()->surfaceSpeed = speed; }
};

} // namespace Bomblin::SlapFish
