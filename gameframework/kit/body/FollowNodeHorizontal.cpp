/*
 * Pushes the body each frame towards the side its node is on, then holds it within the edges.
 */
#include "gameframework/kit/body/FollowNodeHorizontal.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

constexpr float edge = 1.65f;

void FollowNodeHorizontal::OnStart() {
    transform().SetPosition({0, yPosition, 0});
    // Only the edges put the body back to yPosition, so gravity must not pull it down in between.
    rigidBody->gravityScale = 0;
}

bool FollowNodeHorizontal::GetInput(Key key) const {
    const float x = inputNode->transform().position().x;
    if (std::abs(x) < minXDisplacementThreshold)
        return false;
    return (key == Key::A && x < 0) || (key == Key::D && x > 0);
}

void FollowNodeHorizontal::OnFrame() {
    const float force = Now().frameSeconds() * xVelocity;
    if (GetInput(Key::A))
        rigidBody->AddForce({-force, 0});
    else if (GetInput(Key::D))
        rigidBody->AddForce({force, 0});
    StayInside();
}

void FollowNodeHorizontal::StayInside() {
    // The body's width counts: one that is 0.3 wide stops at 1.65 - 0.15 = 1.5 from the middle.
    const float half = collider->bounds().width() / 2;
    const float x = transform().position().x;
    if (std::abs(x) + half < edge)
        return;
    // Otherwise its speed would carry it outwards again.
    rigidBody->Stop();
    transform().SetPosition({std::copysign(edge - half, x), yPosition, 0});
}
