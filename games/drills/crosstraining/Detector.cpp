/*
 * Judges frame by frame whether the player hits the area. Update measures the pose in world
 * coordinates, first sideways and then, only for a player inside the column, by the height of the
 * feet or the nose. What it finds is kept for the next frame, which needs it to choose the
 * sideways margin and to see which way the body moves. The frames must therefore arrive in order,
 * and one without a player clears that memory.
 */
#include "games/drills/crosstraining/Detector.h"

#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "pose/body/PoseDetection.h"

namespace BodyAreaHitDetector {

using Game::ActivityRules::TargetBodyPosture;
using HitQualityExtensions::IsPerfect;

static float ForPosture(TargetBodyPosture posture, float jump, float squat, float pushUp) {
    switch (posture) {
    case TargetBodyPosture::Jump:
        return jump;
    case TargetBodyPosture::Squat:
        return squat;
    case TargetBodyPosture::Pushup:
        return pushUp;
    }
    // Reached only by a value outside the enum, since every named posture has returned by now.
    throw std::invalid_argument("There is no such posture");
}

float Config::LateralMargin() const {
    return hitArea.width()
        * ForPosture(posture, lateralMarginForJump, lateralMarginForSquat, lateralMarginForPushUp);
}

// For an area 0.4 wide, the chest enters within 0.1 of the middle and may then drift up to 0.2.
// The gap keeps a player at the edge from flickering in and out.
float Config::LateralMarginDebounced() const {
    return LateralMargin()
        + hitArea.width()
        * ForPosture(posture, lateralMarginForJumpDebouncing, lateralMarginForSquatDebouncing,
            lateralMarginForPushUpDebouncing);
}

glm::vec2 Detector::InWorld(glm::vec2 pixel, glm::vec2 frameSize) const {
    return CoordinateConverter::RectSpaceToWorldSpace(*config.videoFrameTransform, pixel, frameSize);
}

std::vector<glm::vec2> Detector::PlacesOf(Nodes nodes, glm::vec2 frameSize) const {
    std::vector<glm::vec2> places;
    for (const PoseNode* node : nodes)
        if (node->isDetected)
            places.push_back(InWorld(node->ToVector2(), frameSize));
    return places;
}

// Empty before the first frame as well as after a frame without a hit.
std::optional<HitResult> Detector::LatestHitResult() const {
    return lastDetection_ ? lastDetection_->hitResult : std::nullopt;
}

void Detector::Update(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    if (!player || !player->pose->Chest().isDetected) {
        // An empty detection replaces the old one, so the next frame has to enter by the narrow
        // margin and has no earlier height to compare with.
        lastDetection_.emplace();
        return;
    }
    Detection found = Measure(*player->pose, detection.frameSize);
    if (found.alignmentQuality)
        found.hitResult = TestHeight(found);
    // This comes after TestHeight, which has to read the flag as earlier frames left it. Someone
    // who arrives in the column already in the air thus gets no perfectDirection, and a frame with
    // a hit leaves the flag as it was.
    if (!found.hitResult)
        hasAlignedLaterallyWithoutHit_ = found.alignmentQuality.has_value();
    lastDetection_ = found;
}

Detection Detector::Measure(const Pose& pose, glm::vec2 frameSize) const {
    Detection found {.alignmentQuality = LateralAlignmentTest(pose, frameSize)};
    if (pose.Nose().isDetected)
        found.noseY = InWorld(pose.Nose().ToVector2(), frameSize).y;
    // The first ankle is compared with itself, later ones with the lowest so far. If both are
    // seen, both feet have to leave the floor; if none is, ankleY stays empty and no jump can
    // count.
    for (const glm::vec2& ankle : PlacesOf(pose.AnkleList(), frameSize))
        found.ankleY = std::min(ankle.y, found.ankleY.value_or(ankle.y));
    return found;
}

// ---- Sideways --------------------------------------------------------------------------------------

std::optional<AlignmentQuality> Detector::LateralAlignmentTest(const Pose& pose, glm::vec2 frameSize) const {
    // Still the previous frame's alignment, because Update stores the new detection only at its
    // end.
    const float margin =
        HasLateralAlignmentQuality() ? config.LateralMarginDebounced() : config.LateralMargin();
    if (!pose.Chest().isDetected || !IsRealistic(pose, frameSize))
        return {};
    // Two opposite corners inside the area mean that the whole box is inside. That is perfect at
    // once, without a look at the chest's distance or the hips.
    const Rect& area = config.hitArea;
    if (const std::optional<cv::Rect2d>& box = pose.rawBox; box
        && area.Contains(InWorld({box->x, box->y}, frameSize))
        && area.Contains(InWorld({box->br().x, box->br().y}, frameSize)))
        return AlignmentQuality::Perfect;

    if (std::abs(InWorld(pose.Chest().ToVector2(), frameSize).x - area.center().x) >= margin)
        return {};
    const std::vector<glm::vec2> hips = PlacesOf(pose.HipList(), frameSize);
    // This is also true of an empty list, so the return below has to ask for at least one hip.
    // With none seen, the alignment is only good.
    const bool areHipsInside = std::all_of(hips.begin(), hips.end(),
        [&](const glm::vec2& hip) { return IsInRangeInclusive(area.min.x, area.max.x, hip.x); });
    return !hips.empty() && areHipsInside ? AlignmentQuality::Perfect : AlignmentQuality::Good;
}

// The knees of a squat and the chest of a push-up are seen, and above the floor.
bool Detector::IsRealistic(const Pose& pose, glm::vec2 frameSize) const {
    if (!Config::rejectUnrealisticPoses || config.posture == TargetBodyPosture::Jump)
        return true;
    const std::optional<float> row = config.posture == TargetBodyPosture::Squat
        ? DetectedNodesMinY(pose.KneeList())
        : DetectedNodesMinY(std::array {&pose.Chest()});
    // No detected node means no row, and the pose is refused. For a squat, the higher knee alone
    // decides.
    return row && InWorld({0, *row}, frameSize).y > config.hitArea.min.y;
}

std::optional<float> Detector::DetectedNodesMinY(Nodes nodes) {
    std::optional<float> smallest;
    for (const PoseNode* node : nodes)
        if (node->isDetected)
            smallest = std::min(float(node->y), smallest.value_or(float(node->y)));
    return smallest;
}

bool Detector::IsInRangeInclusive(double lowerBound, double upperBound, double value) {
    return lowerBound <= value && value <= upperBound;
}

// ---- Up and down -----------------------------------------------------------------------------------

std::optional<HitResult> Detector::TestHeight(const Detection& detection) const {
    const Rect& area = config.hitArea;
    const bool isJump = config.posture == TargetBodyPosture::Jump;
    const std::optional<float> height = isJump ? detection.ankleY : detection.noseY;
    if (!height)
        return {};
    const float sinkingMargin =
        config.posture == TargetBodyPosture::Squat ? config.squatHeightMargin : config.pushUpHeightMargin;
    const Detection before = lastDetection_.value_or(Detection());
    // A jump compares the feet with the lower edge, the other postures compare the nose with the
    // upper one. The previous height is missing after a lost player, which rules out a near hit.
    const std::optional<AlignmentQuality> quality = isJump
        ? VerticalAlignmentTest(*height, before.ankleY, area.min.y, config.jumpHeightMargin, false)
        : VerticalAlignmentTest(*height, before.noseY, area.max.y, sinkingMargin, true);
    if (!quality)
        return {};
    return HitResult {.point = {area.center().x, *height},
        .perfectHeight = IsPerfect(quality),
        .perfectLateralAlignment = IsPerfect(detection.alignmentQuality),
        .perfectDirection = hasAlignedLaterallyWithoutHit_};
}

std::optional<AlignmentQuality> Detector::VerticalAlignmentTest(float currentPosition,
    std::optional<float> previousPosition, float greaterThan, float margin, bool inverted) {
    // Inverting flips the whole comparison, so a height exactly at the limit counts downwards but
    // not upwards.
    const auto isBeyond = [inverted](float value, float limit) { return (value > limit) != inverted; };
    if (isBeyond(currentPosition, greaterThan))
        return AlignmentQuality::Perfect;
    // Upwards with a limit of 0.3 and a margin of 0.05, feet that go from 0.27 to 0.29 are good.
    // From 0.29 to 0.27 they are falling and count for nothing.
    if (previousPosition && isBeyond(currentPosition, *previousPosition)
        && isBeyond(*previousPosition, greaterThan - margin))
        return AlignmentQuality::Good;
    return {};
}

} // namespace BodyAreaHitDetector
