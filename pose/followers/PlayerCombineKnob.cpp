/*
 * Places and scales the knob at a weighted mixture of nodes; the base class calls this with each
 * detection and switches the piece by the answer.
 */
#include "pose/followers/PlayerCombineKnob.h"

#include "engine/scene/Transform.h"
#include "pose/body/PoseDetection.h"
#include "pose/followers/InGamePoseUtils.h"

bool PlayerCombineKnob::UpdateKnob(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    // Without a scale, a radius in inches would come out as 0 pixels.
    if (!player || player->pose->pixelsPerInch == 0)
        return false;
    const std::optional<glm::vec2> point = InGamePoseUtils::GetMixedPt(*player->pose, nodeIndexAndRatioList);
    if (!point)
        return false;
    transform().SetPosition(WorldPlaceOf(*point, detection));
    UpdateScale(*point, player->pose->pixelsPerInch, detection);
    return true;
}
