/*
 * Shifts the camera by just as much as its target has left the band: at height 2 with an upper
 * offset of 1, a target at 3.5 lifts it to 2.5.
 */
#include "games/jump/bunnyhop/CameraFollower.h"

namespace BunnyHop {

void CameraFollower::OnLateFrame() {
    if (!enabled)
        return;

    const float targetHeight = target->transform().position().y;
    glm::vec3 position = transform().position();
    if (scrollUpOffset != 0 && targetHeight > position.y + scrollUpOffset)
        position.y = targetHeight - scrollUpOffset;
    else if (scrollDownOffset != 0 && targetHeight < position.y + scrollDownOffset)
        position.y = targetHeight - scrollDownOffset;
    transform().SetPosition(position);
}

} // namespace BunnyHop
