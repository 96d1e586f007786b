#include "games/jump/platformer/CharacterController.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

#include <cmath>

namespace Platformer {

// Rays begin this far inside the body, so that they find what it already touches.
constexpr float skin = 0.02f;

Layers SolidLayer() { return LayerNamed("Platforms"); }
Layers OneWayLayer() { return LayerNamed("OneWayPlatforms"); }

Ref<CharacterController> CharacterController::GroundedOn(const Ref<Collider>& collider) {
    const Ref<CharacterController> controller = collider->object().Find<CharacterController>();
    return controller && controller->IsGrounded() ? controller : Ref<CharacterController>();
}

void CharacterController::Launch(float height) {
    velocity.y = std::sqrt(2 * gravity * height);
    standingOn_ = {};
}

void CharacterController::DisableCollisionsWithOneWayPlatforms(float seconds) {
    oneWayOffUntil_ = Now().gameSeconds() + seconds;
}

void CharacterController::OnFrame() {
    if (Now().frameSeconds() == 0)
        return;
    const bool wasGrounded = IsGrounded();
    glm::vec2 feet = transform().position();
    Step(Now().frameSeconds(), feet);
    transform().SetPosition({feet, transform().position().z});
    if (IsGrounded() && !wasGrounded)
        landed.Raise();
}

void CharacterController::Step(float seconds, glm::vec2& feet) {
    const RayCaster rays(Triggers::Ignored);
    // Below the ground in the scene, we have moved with it already.
    const bool isToBeCarried = standingOn_ && !object().IsWithin(standingOn_->object());
    const glm::vec2 carried =
        isToBeCarried ? glm::vec2(standingOn_->transform().position()) - groundPosition_ : glm::vec2(0);
    feet.y += carried.y;
    feet.x += RoomAside(rays, feet, carried.x + velocity.x * seconds);

    // The mean of both velocities is exact under constant gravity: a jump is as high at every frame rate.
    const float before = velocity.y;
    velocity.y = std::max(before - gravity * seconds, -highestFallSpeed);
    const float way = (before + velocity.y) / 2 * seconds;
    Rise(rays, feet, std::max(way, 0.0f));
    if (way <= 0)
        Fall(rays, feet, -way);
    else
        standingOn_ = {};
}

// How much of a way to the right, or to the left if it is negative, is free.
float CharacterController::RoomAside(const RayCaster& rays, glm::vec2 feet, float way) const {
    const float direction = way < 0 ? -1 : 1;
    float room = std::abs(way);
    for (const float height : {2 * skin, size.y / 2, size.y - 2 * skin}) {
        const glm::vec2 from = feet + glm::vec2(0, height);
        if (const auto hit =
                rays.Cast(from, from + glm::vec2(direction * (size.x / 2 + room), 0), SolidLayer()))
            room = std::max(0.0f, hit->distance - size.x / 2);
    }
    return direction * room;
}

// The nearest hit of three rays across the width of the body.
std::optional<RayHit> CharacterController::CastVertically(
    const RayCaster& rays, glm::vec2 from, float way, Layers layers) const {
    const float edge = size.x / 2 - skin;
    std::optional<RayHit> nearest;
    for (const float aside : {0.0f, -edge, edge}) {
        const auto hit = rays.Cast(from + glm::vec2(aside, 0), from + glm::vec2(aside, way), layers);
        if (hit && (!nearest || hit->distance < nearest->distance))
            nearest = hit;
    }
    return nearest;
}

void CharacterController::Rise(const RayCaster& rays, glm::vec2& feet, float way) {
    const float halfHeight = size.y / 2;
    const auto ceiling =
        CastVertically(rays, feet + glm::vec2(0, halfHeight), halfHeight + way, SolidLayer());
    isCollidingAbove_ = ceiling.has_value();
    if (!ceiling) {
        feet.y += way;
        return;
    }
    feet.y = std::max(feet.y, ceiling->point.y - size.y);
    velocity.y = std::min(velocity.y, 0.0f);
}

void CharacterController::Fall(const RayCaster& rays, glm::vec2& feet, float way) {
    const Layers layers = Now().gameSeconds() < oneWayOffUntil_ ? SolidLayer() : SolidLayer() | OneWayLayer();
    const float grip = IsGrounded() ? skin : 0; // keeps us on a floor that sinks
    const auto floor = CastVertically(rays, feet + glm::vec2(0, skin), -(skin + way + grip), layers);
    if (!floor) {
        standingOn_ = {};
        feet.y -= way;
        return;
    }
    feet.y = floor->point.y;
    velocity.y = 0;
    standingOn_ = floor->collider;
    groundPosition_ = standingOn_->transform().position();
}

} // namespace Platformer
