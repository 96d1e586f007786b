#pragma once

#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace Bomblin {

// Sets the trigger "onHit" whenever the collider on its object meets something.
class CollisionBasedAnimationTriggers : public Component {
public:
    // Set by the scene
    std::vector<Ref<Animator>> animators;
    bool listenToTriggers = false; // also what passes through

protected:
    void OnCreated() override {
        Collider& collider = *object().Find<Collider>();
        collider.contactBegan.Subscribe(*this, [this](const Contact&) { SignalHit(); });
        collider.triggerEntered.Subscribe(*this, [this](const Ref<Collider>&) {
            if (listenToTriggers)
                SignalHit();
        });
    }

private:
    void SignalHit() const {
        for (const Ref<Animator>& animator : animators)
            animator->SetTrigger("onHit");
    }
};

} // namespace Bomblin
