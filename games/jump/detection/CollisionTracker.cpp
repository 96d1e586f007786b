/*
 * Turns the physics reports about its object's trigger into one observable flag.
 */
#include "games/jump/detection/CollisionTracker.h"

#include "engine/scene/SceneObject.h"

namespace BunnyHop {

void CollisionTracker::OnStart() {
    Collider& trigger = *object().Find<Collider>();
    // Stays are reported again and again, so the flag recovers if one of two tagged colliders
    // leaves.
    trigger.triggerStayed.Subscribe(*this, [this](const Ref<Collider>& other) { Note(other, true); });
    trigger.triggerExited.Subscribe(*this, [this](const Ref<Collider>& other) { Note(other, false); });
}

void CollisionTracker::Note(const Ref<Collider>& other, bool isColliding) {
    if (other && other->object().tag == tag)
        colliding.Set(isColliding);
}

} // namespace BunnyHop
