#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/platformer/CharacterController.h"

namespace Platformer {

// Throws a character upwards who touches the trigger on its object.
class JumperPad : public Component {
public:
    // Set by the scene
    float launchHeight = 1;
    bool canBeActivatedFromBelow = false;
    Ref<EffectSequence> launchFeedbacks; // may be missing

protected:
    void OnStart() override;

    // Whom a touch launches; may be none.
    virtual Ref<CharacterController> FindTarget(const Collider& other) const;

private:
    void HandleTouch(const Ref<Collider>& other);
};

} // namespace Platformer
