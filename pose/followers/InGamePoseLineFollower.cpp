/*
 * Rebuilds the points of a line renderer from checkPoints, in their order, with each pose
 * detection that has the player. The points are in world space, so OnCreated sets the renderer to
 * that first.
 */
#include "pose/followers/InGamePoseLineFollower.h"

#include "engine/render/components/LineRenderer.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/followers/DetectorGameWorldUtils.h"

void InGamePoseLineFollower::OnCreated() {
    lineRenderer->space = PointSpace::World;
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void InGamePoseLineFollower::HandlePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player)
        return;
    // This comes after the check for the player, so a detection without one leaves the last line
    // standing.
    lineRenderer->points.clear();
    for (const auto& [type, nodeIndex, handIndex] : checkPoints) {
        const std::optional<glm::vec3> point =
            InGamePoseUtils::GetNodePt3d(*player->pose, type, nodeIndex, handIndex);
        // The points added so far stay: if the third of five is missing, the line has two.
        if (!point)
            return;
        glm::vec3& position =
            lineRenderer->points.emplace_back(DetectorGameWorldUtils::VideoFrameSpaceToWorldSpace3d(
                *frameRectTransform, *point, detection.frameSize, zOffset));
        if (!useZ)
            position.z = 0;
    }
}
