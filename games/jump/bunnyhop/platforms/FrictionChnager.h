#pragma once // not used by the application yet

#include "engine/physics/Collider.h"
#include "engine/physics/CompositeCollider.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

namespace BunnyHop {

// Lets an animation or a script change the friction of the collider on the same object.
class FrictionChnager : public Component {
public:
    float friction = 0; // the collider's own at the start

protected:
    void OnStart() override {
        collider_ = object().Find<CompositeCollider>();
        if (!collider_)
            collider_ = object().Find<Collider>();
        friction = collider_->friction;
    }

    void OnFrame() override { collider_->friction = friction; }

private:
    Ref<Collider> collider_;
};

} // namespace BunnyHop
