/*
 * Eases an object towards a turn or a sideways place that follows the player's chest. The
 * rotational controller stores the chest from each pose detection and uses it when its owner calls
 * UpdateView, so detections and frames may come at different rates. The lateral one reads the
 * place of a given object directly.
 */
#include "games/drills/melee/hall/PlayerViewController.h"

#include "engine/core/Rotation.h"
#include "engine/core/Time.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

namespace Game::SlayAttack {

// At 60 frames a second and a smoothness of 10 this is a sixth of the remaining way. The upper
// limit keeps a frame longer than 0.1 seconds from overshooting the target.
float PlayerViewController::ShareOfThisFrame() const {
    return std::clamp(Now().frameSeconds() * smoothness, 0.f, 1.f);
}

void RotationalPlayerViewController::OnCreated() {
    if (cvDetectionManager)
        cvDetectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void RotationalPlayerViewController::HandlePoseDetection(const PoseDetection& detection) {
    // Cleared first, so that without a detected chest the view rests where it is and does not
    // follow an old place.
    chestPosition_.reset();
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (object().IsActive() && player && player->pose->Chest().isDetected)
        chestPosition_ = GetWorldPositionForPoseNode(player->pose->Chest().ToVector2(), detection.frameSize);
}

// The whole bottom row counts as the middle.
glm::vec3 RotationalPlayerViewController::GetWorldPositionForPoseNode(
    glm::vec2 point, glm::vec2 frameSize) const {
    if (point.y == frameSize.y)
        return glm::vec3(0);
    const float scale = videoFrameTransform->size().y / frameSize.y;
    return scale * glm::vec3(point.x - frameSize.x / 2, frameSize.y - point.y, 0);
}

// With the default values, 0.3 to the right gives -30 degrees, and from 0.6 on it stays at -60.
float RotationalPlayerViewController::MovingDistance2Rotation(const glm::vec3& position) const {
    return -maxAngle * std::clamp(position.x / range / 2, -1.f, 1.f);
}

void RotationalPlayerViewController::UpdateView() {
    if (!active || !chestPosition_)
        return;
    const glm::quat target = RotationFromDegrees({0, MovingDistance2Rotation(*chestPosition_), 0});
    transform().SetRotation(glm::slerp(transform().rotation(), target, ShareOfThisFrame()));
}

glm::vec3 LateralPlayerViewController::TargetPosition(const glm::vec3& position) const {
    glm::vec3 target = transform().position();
    target.x = std::clamp(position.x * sensitivity, -maxDistance, maxDistance);
    return target;
}

void LateralPlayerViewController::UpdateView() {
    const glm::vec3 target = TargetPosition(chestPosition->transform().position());
    transform().SetPosition(glm::mix(transform().position(), target, ShareOfThisFrame()));
}

} // namespace Game::SlayAttack
