#pragma once

#include "engine/async/Event.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Ref.h"
#include "games/jump/platformer/CharacterController.h"

#include <functional>

namespace BunnyHop {

// Calls back in every physics step in which a character stands on something within a trigger.
inline void SubscribeToTouches(
    Collider& trigger, const CancellationToken& owner, std::function<void()> handler) {
    for (Event<Ref<Collider>>* touch : {&trigger.triggerEntered, &trigger.triggerStayed})
        touch->Subscribe(owner, [handler](const Ref<Collider>& other) {
            if (Platformer::CharacterController::GroundedOn(other))
                handler();
        });
}

} // namespace BunnyHop
