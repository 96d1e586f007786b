/*
 * Damps the parent's world x and y separately in each late frame and takes z as it is, so the
 * drawn paddle lags sideways but not in depth.
 */
#include "games/pong/court/VidirIrorPaddleSmoothPositionManager.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

namespace VidirIror {

static constexpr float smoothingSeconds = 0.05f;
static constexpr float offTheCourt = 500;

void VidirIrorPaddleSmoothPositionManager::OnCreated() {
    xSmoothDamper_.smoothTime = ySmoothDamper_.smoothTime = smoothingSeconds;
}

void VidirIrorPaddleSmoothPositionManager::OnLateFrame() {
    const glm::vec3 parent = object().parent()->transform().position();
    // This far out the paddle is placed without damping and the dampers are reset, so that it does
    // not glide in from there when it returns.
    if (std::abs(parent.x) > offTheCourt) {
        xSmoothDamper_.Reset();
        ySmoothDamper_.Reset();
        transform().SetPosition(parent);
        return;
    }
    const float seconds = Now().frameSeconds();
    transform().SetPosition(
        {xSmoothDamper_.Update(parent.x, seconds), ySmoothDamper_.Update(parent.y, seconds), parent.z});
}

} // namespace VidirIror
