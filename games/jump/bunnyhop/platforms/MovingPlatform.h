#pragma once

#include "engine/async/Event.h"
#include "engine/motion/EffectSequence.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/bunnyhop/platforms/ZUPathMovement.h"

namespace BunnyHop {

enum class MovingPlatformActivation { Automatic, OnTouch, Manual };

// Travels along a path, and carries whoever stands on it.
class MovingPlatform : public Component {
public:
    // Set by the template
    Ref<EffectSequence> movementFeedbacks; // may be missing
    Ref<ZUPathMovement> pathMovement;
    Ref<Collider> trigger; // notices characters; else the object's own does
    MovingPlatformActivation activation = MovingPlatformActivation::Automatic;

    Event<> onTouch;

    void StartMoving();
    void StopMoving();

protected:
    void OnStart() override;

private:
    void HandleTouch();
};

} // namespace BunnyHop
