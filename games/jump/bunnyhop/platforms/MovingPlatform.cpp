/*
 * Fits the path to the level's scale once at the start, then only switches the path's canMove on
 * and off; the path component does the travelling.
 */
#include "games/jump/bunnyhop/platforms/MovingPlatform.h"

#include "engine/scene/SceneObject.h"
#include "games/jump/OptionalFeedbacks.h"
#include "games/jump/bunnyhop/platforms/PlatformTouch.h"

namespace BunnyHop {

void MovingPlatform::OnStart() {
    // A level that is scaled keeps its shape and its timing.
    const glm::vec2 scale = transform().scale();
    // At scale 2 a leg of 3 units becomes 6 and is covered at twice the speed, so it takes as long
    // as before. The speed follows x alone, so this holds where x and y scale alike.
    for (auto& point : pathMovement->points)
        point.offset *= scale;
    pathMovement->speed *= scale.x;
    pathMovement->ForgetOrigin();
    pathMovement->ResetPath();

    pathMovement->canMove = false;
    if (activation == MovingPlatformActivation::Automatic)
        StartMoving();
    SubscribeToTouches(*this, trigger, [this] { HandleTouch(); });
}

void MovingPlatform::HandleTouch() {
    // Touches repeat while somebody stands here; the canMove check keeps the effects from starting
    // anew each time.
    if (!pathMovement->canMove && activation == MovingPlatformActivation::OnTouch)
        StartMoving();
    onTouch.Raise();
}

void MovingPlatform::StartMoving() {
    pathMovement->canMove = true;
    PlayIfPresent(movementFeedbacks);
}

void MovingPlatform::StopMoving() {
    pathMovement->canMove = false;
    StopIfPresent(movementFeedbacks);
}

} // namespace BunnyHop
