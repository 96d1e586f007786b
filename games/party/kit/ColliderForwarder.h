#pragma once // not used by the application yet

#include "engine/physics/Collider.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"

#include <functional>

namespace Bomblin {

// Hands what the collider on its object meets to somebody on another object.
class ColliderForwarder : public Component {
public:
    // Either may be missing.
    std::function<void(const Contact&)> onCollisionEnter;
    std::function<void(const Ref<Collider>&)> onTriggerEnter;

protected:
    void OnCreated() override {
        Collider& collider = *object().Find<Collider>();
        collider.contactBegan.Subscribe(*this, [this](const Contact& contact) {
            if (onCollisionEnter)
                onCollisionEnter(contact);
        });
        collider.triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) {
            if (onTriggerEnter)
                onTriggerEnter(other);
        });
    }
};

} // namespace Bomblin
