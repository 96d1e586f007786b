/*
 * Places the knob on the line through two nodes, if wanted with a lag, and sizes it by the
 * player's scale in the picture.
 */
#include "pose/followers/PlayerKnob.h"

#include "engine/core/Smoothing.h"
#include "engine/scene/Transform.h"
#include "pose/body/PoseDetection.h"

bool PlayerKnob::UpdateKnob(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player || player->pose->pixelsPerInch == 0)
        return false;
    const PoseNode& start = player->pose->nodes.at(startNodeIndex);
    const PoseNode& end = player->pose->nodes.at(endNodeIndex);
    if (!start.isDetected || !end.isDetected)
        return false;
    // With nodes at x 100 and 200, a ratio of 0.25 gives 125 and one of 1.5 gives 250.
    const glm::vec2 point = glm::mix(start.ToVector2(), end.ToVector2(), knobRatio);
    glm::vec3 position = WorldPlaceOf(point, detection);
    // It starts from where the object is now, and the velocity must last from one call to the
    // next.
    if (smoothTime > 0)
        position = SmoothDamp(transform().position(), position, smoothDampVelocity_, smoothTime);
    transform().SetPosition(position);
    UpdateScale(point, player->pose->pixelsPerInch, detection);
    return true;
}
