#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "games/jump/platformer/Character.h"

namespace Platformer {

// Something that a character picks up by touching the trigger on its object. That works once.
class PickableItem : public Component {
public:
    // Set by the scene; both may be missing
    Ref<SceneObject> model; // is hidden when it is picked
    Ref<EffectSequence> pickFeedbacks;

    bool isPicked() const { return isPicked_; }

protected:
    void OnStart() override;
    virtual void Pick(Character& picker) = 0;

private:
    void HandleTouch(const Ref<Collider>& other);

    bool isPicked_ = false;
};

} // namespace Platformer
