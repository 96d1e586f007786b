#pragma once

#include "engine/async/Event.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Ref.h"

#include <optional>

namespace Platformer {

// What a character stands on and runs into is on one of these layers.
Layers SolidLayer();
Layers OneWayLayer(); // solid only for what comes from above

// Moves a character by casting rays, not by the solver: it stops exactly at floors, walls and ceilings, never
// bounces, and is carried by what it stands on. The object's origin is the middle of its feet.
class CharacterController : public Component {
public:
    // Set by the scene
    glm::vec2 size {0.2f, 0.3f};
    float gravity = 8;
    float highestFallSpeed = 5;

    glm::vec2 velocity {0};
    Event<> landed;

    bool IsGrounded() const { return bool(standingOn_); }
    bool IsCollidingAbove() const { return isCollidingAbove_; }
    const Ref<Collider>& standingOn() const { return standingOn_; }

    // Leaves the ground upwards, just fast enough to rise by so much.
    void Launch(float height);
    void DetachFromMovingPlatform() { standingOn_ = {}; }
    void DisableCollisionsWithOneWayPlatforms(float seconds);

    // That of the collider's object if it stands on something, else none.
    static Ref<CharacterController> GroundedOn(const Ref<Collider>& collider);

protected:
    void OnFrame() override;

private:
    void Step(float seconds, glm::vec2& feet);
    float RoomAside(const RayCaster& rays, glm::vec2 feet, float way) const;
    std::optional<RayHit> CastVertically(
        const RayCaster& rays, glm::vec2 from, float way, Layers layers) const;
    void Rise(const RayCaster& rays, glm::vec2& feet, float way);
    void Fall(const RayCaster& rays, glm::vec2& feet, float way);

    Ref<Collider> standingOn_;
    glm::vec2 groundPosition_ {0}; // where that was when we last moved
    bool isCollidingAbove_ = false;
    double oneWayOffUntil_ = 0; // game seconds
};

} // namespace Platformer
