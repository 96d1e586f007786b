/*
 * Turns captured poses into one normalized point that others can read at any time. A capture looks
 * up the chosen body point and, if it finds one, stores it with the time; the frame update drops
 * the stored point once that time is too old. Captures arrive through a subscription that lasts
 * while the component is enabled.
 */
#include "games/pong/input/VidirIrorPoseNodeFollower.h"

#include "engine/core/Time.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/OpenCVUtils.h"

namespace VidirIror {

void VidirIrorPoseNodeFollower::OnEnabled() {
    // OnDisabled ends this lifetime, so enabling again needs a fresh one to subscribe with.
    poses_ = Lifetime();
    arGameCore->didCapturePose.Subscribe(
        poses_, [this](const PoseDetection& detection) { CapturePoseDetection(detection); });
}

void VidirIrorPoseNodeFollower::OnFrame() {
    if (Now().realSeconds() - lastValidNodeTime_ > nodeExpiryTime)
        position_.reset();
}

void VidirIrorPoseNodeFollower::CapturePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    const std::optional<glm::vec2> point = player ? FindPoint(*player->pose) : std::nullopt;
    // A miss leaves the old position in place until OnFrame expires it, which bridges short gaps
    // in the detection.
    if (!point)
        return;
    // Pixel y grows downwards, hence the flip: in a 1280x720 frame, (960, 180) becomes (0.75,
    // 0.25) and then (0.25, 0.25).
    position_ = (*point / detection.frameSize - 0.5f) * glm::vec2(1, -1);
    lastValidNodeTime_ = Now().realSeconds();
}

std::optional<glm::vec2> VidirIrorPoseNodeFollower::FindPoint(const Pose& pose) const {
    using enum PoseNodeType;
    if (type == Chest)
        return pose.Chest().isDetected ? std::optional(pose.Chest().ToVector2()) : std::nullopt;

    const bool isRight = type == RightHand || type == RightElbowHandExtended;
    const std::optional<cv::Rect2d>& box = isRight ? pose.RightHandBox() : pose.LeftHandBox();
    if (!box)
        return std::nullopt;
    const glm::vec2 hand = OpenCVUtils::ToVector2(OpenCVUtils::Center(*box));
    if (type == RightHand || type == LeftHand)
        return hand;
    const PoseNode& elbow = isRight ? pose.RightElbow() : pose.LeftElbow();
    // A ratio above 1 goes past the hand: with the elbow at x 100, the hand at 200 and a ratio of
    // 1.5, the result is 250.
    return elbow.isDetected ? std::optional(glm::mix(elbow.ToVector2(), hand, extensionRatio)) : std::nullopt;
}

} // namespace VidirIror
