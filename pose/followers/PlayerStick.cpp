/*
 * Draws a straight piece of the line through two nodes of a player and, if there is an edge
 * collider, gives it the same two ends. Each detection updates both and switches the object by the
 * result, with no delay: one detection without the limb hides it.
 */
#include "pose/followers/PlayerStick.h"

#include "engine/physics/EdgeCollider.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/followers/DetectorGameWorldUtils.h"

void PlayerStick::OnStart() {
    lineRenderer->space = PointSpace::World;
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { object().SetActive(UpdateStick(detection)); });
}

bool PlayerStick::UpdateStick(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player)
        return false;
    const PoseNode& start = player->pose->nodes.at(startNodeIndex);
    const PoseNode& end = player->pose->nodes.at(endNodeIndex);
    if (!start.isDetected || !end.isDetected)
        return false;

    std::vector<glm::vec3> points;
    // Between nodes at x 100 and 200, ratios of 0.2 and 0.8 give a stick from 120 to 180.
    for (const float ratio : {startRatio, endRatio}) {
        glm::vec3& point = points.emplace_back(DetectorGameWorldUtils::VideoFrameSpaceToWorldSpace(
            *videoFrameRect, glm::mix(start.ToVector2(), end.ToVector2(), ratio), detection.frameSize));
        point.z = 0;
    }
    lineRenderer->points = points;
    if (edgeCollider2D) {
        // The line is drawn in world space, but the collider takes its points in its own, so they
        // are converted with its current transform.
        const Transform& place = edgeCollider2D->transform();
        edgeCollider2D->SetPoints({place.ToLocal(points[0]), place.ToLocal(points[1])});
    }
    return true;
}
