/*
 * After a step that reaches the end, resets the path and lets it move again if autorestart is set.
 */
#include "games/jump/bunnyhop/platforms/ZUPathMovement.h"

namespace BunnyHop {

void ZUPathMovement::Step(float seconds) {
    PathMovement::Step(seconds);
    if (!autorestart || !isEndReached())
        return;

    if (restartRemoveInitialDelay)
        points.front().delay = 0;
    ResetPath();
    canMove = true;
}

} // namespace BunnyHop
