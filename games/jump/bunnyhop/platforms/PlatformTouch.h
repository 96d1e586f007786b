#pragma once

#include "engine/async/Event.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/jump/platformer/CharacterController.h"

#include <functional>

namespace BunnyHop {

// Calls back in every physics step in which a character stands on something within a trigger. Without one,
// the collider on the platform's object is it.
inline void SubscribeToTouches(
    Component& platform, const Ref<Collider>& trigger, std::function<void()> handler) {
    Collider& area = trigger ? *trigger : *platform.object().Find<Collider>();
    for (Event<Ref<Collider>>* touch : {&area.triggerEntered, &area.triggerStayed})
        touch->Subscribe(platform, [handler](const Ref<Collider>& other) {
            if (Platformer::CharacterController::GroundedOn(other))
                handler();
        });
}

} // namespace BunnyHop
