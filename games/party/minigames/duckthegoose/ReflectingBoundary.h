#pragma once // not used by the application yet

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"

namespace Bomblin::DedoVuva {

// A wall that sends every body back the way it came.
class ReflectingBoundary : public Component {
protected:
    void OnCreated() override {
        object().Find<Collider>()->contactBegan.Subscribe(*this, [](const Contact& contact) {
            if (const Ref<RigidBody>& body = contact.other->body())
                body->SetVelocity(-contact.relativeVelocity);
        });
    }
};

} // namespace Bomblin::DedoVuva
