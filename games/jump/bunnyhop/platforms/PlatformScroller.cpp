/*
 * Shifts the object by a steady drift in physics steps, and late in the frame by whatever brings
 * the highest player back to a boundary. That correction counts on the players moving along with
 * the object.
 */
#include "games/jump/bunnyhop/platforms/PlatformScroller.h"

#include "engine/core/Time.h"
#include "engine/scene/Ref.h"

namespace BunnyHop {

float PlatformScroller::TopPlayerHeight() const {
    // Throws if there are no players.
    float height = players.at(0)->transform().position().y;
    for (const Ref<SceneObject>& player : players)
        height = std::max(height, player->transform().position().y);
    return height;
}

void PlatformScroller::MoveUp(float way) {
    transform().SetPosition(transform().position() + glm::vec3(0, way, 0));
}

void PlatformScroller::OnPhysicsStep() {
    if (autoScroll && autoScrollVelocity != 0 && TopPlayerHeight() > autoScrollPosition)
        MoveUp(autoScrollVelocity * Time::physicsStepSeconds);
}

void PlatformScroller::OnLateFrame() {
    // A player at 7 with the boundary at 5 moves the object by -2.
    if (scrollUpBoundary >= 0 && TopPlayerHeight() > scrollUpBoundary)
        MoveUp(scrollUpBoundary - TopPlayerHeight());
    // The height is read again, as the line above may have moved the object.
    if (scrollDownBoundary >= 0 && TopPlayerHeight() < scrollDownBoundary)
        MoveUp(scrollDownBoundary - TopPlayerHeight());
}

} // namespace BunnyHop
