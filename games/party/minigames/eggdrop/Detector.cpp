/*
 * Turns a stream of poses into single squat events. Update converts the nose to a world height and
 * tests it against one threshold: a low one while a squat is awaited, a high one while the player
 * is down. A hit flips the awaited side, so a squat held in view counts once.
 */
#include "games/party/minigames/eggdrop/Detector.h"

#include "engine/core/Time.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/PoseDetection.h"

namespace Bomblin::EggDrop {

constexpr float standingHeightMultiplierForSquatUp = 0.9f;
constexpr double resetToStandingAfterDelay = 1; // seconds in which the player was not seen

void Detector::Update(const PoseDetection& poseDetection) {
    hitResult_.reset();
    const PlayerPose* player = poseDetection.GetPlayerPose(config_.playerIndex);
    if (!player)
        return;

    const Pose& pose = *player->pose;
    Detection detection {.time = Now().gameSeconds()};
    if (pose.Chest().isDetected && pose.HipCenter() && pose.Nose().isDetected) {
        const glm::vec2 nose = CoordinateConverter::RectSpaceToWorldSpace(
            *config_.videoFrameTransform, pose.Nose().ToVector2(), poseDetection.frameSize);
        detection.noseY = nose.y;
        PerformVerticalHitDetection(detection, pose);
    }
    lastDetection_ = detection;
}

void Detector::PerformVerticalHitDetection(const Detection& detection, const Pose& pose) {
    // lastDetection_ is stored only when the player is found, so this gap is the time out of
    // sight. After a second of it a new squat counts, even if the last one never ended.
    const bool wasAway = detection.time - lastDetection_.time >= resetToStandingAfterDelay;
    const bool awaitsSquat = lastSquatPosition_ == SquatPosition::Up || wasAway;
    const Rect& standing = config_.standingHeightEstimate;
    // With a standing rectangle from 0 to 1.2, the way up ends at 1.08.
    const float threshold = awaitsSquat
        ? config_.hitArea.max.y
        : standing.min.y + standingHeightMultiplierForSquatUp * standing.height();
    const std::optional<AlignmentQuality> quality = VerticalAlignmentTest(
        *detection.noseY, lastDetection_.noseY, threshold, config_.squatHeightMargin, awaitsSquat);
    if (!quality)
        return;

    lastSquatPosition_ = awaitsSquat ? SquatPosition::Down : SquatPosition::Up;
    hitResult_ = {.point = (pose.LeftHip().ToVector2() + pose.RightHip().ToVector2()) / 2.f,
        .perfectHeight = BodyAreaHitDetector::HitQualityExtensions::IsPerfect(quality),
        .position = lastSquatPosition_};
}

std::optional<AlignmentQuality> Detector::VerticalAlignmentTest(
    float current, std::optional<float> previous, float threshold, float margin, bool isInverted) {
    if (isInverted ? current <= threshold : current > threshold)
        return AlignmentQuality::Perfect;
    // Heights grow upwards, so this holds while the nose rises. With a threshold of 1 and a margin
    // of 0.1, going from 0.92 to 0.95 is already Good.
    const bool isGoingDown = previous && *previous < current;
    if (!isInverted && isGoingDown && *previous > threshold - margin)
        return AlignmentQuality::Good;
    return std::nullopt;
}

} // namespace Bomblin::EggDrop
