/*
 * Puts its object on one node or hand of a player with each pose detection that shows it. The
 * handler stores when that last happened, and OnFrame hides the object once this is too long ago.
 */
#include "pose/followers/InGamePoseNodeFollower.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/followers/DetectorGameWorldUtils.h"

void InGamePoseNodeFollower::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
    if (hideOnStart)
        object().SetActive(false);
}

void InGamePoseNodeFollower::HandlePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    const std::optional<glm::vec3> point =
        player ? InGamePoseUtils::GetNodePt3d(*player->pose, type, nodeIndex, handIndex) : std::nullopt;
    // Place and time stay as they were, so a short gap leaves the object where it was last seen.
    if (!point)
        return;
    glm::vec3 position = DetectorGameWorldUtils::VideoFrameSpaceToWorldSpace3d(
        *frameRectTransform, *point, detection.frameSize, zOffset);
    if (!useZ)
        position.z = 0;
    object().SetActive(true);
    transform().SetPosition(position);
    lastValidNodeTime_ = Now().realSeconds();
}

void InGamePoseNodeFollower::OnFrame() {
    // Without a first point there is no time to compare, so until then only hideOnStart hides the
    // object.
    if (lastValidNodeTime_ && *lastValidNodeTime_ < Now().realSeconds() - nodeExpiryTime)
        object().SetActive(false);
}
