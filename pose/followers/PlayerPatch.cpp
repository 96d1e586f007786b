/*
 * Lays a piece over the body by an origin and the ends of two axes, each a weighted mixture of
 * nodes. With each detection, UpdatePatch turns these into world points, then into directions and
 * lengths, from which Rotate and Scale take what their strategies need. The handler switches the
 * object on at the first success and off when failures have lasted for turnOffTimeThreshold.
 */
#include "pose/followers/PlayerPatch.h"

#include "engine/core/PhysicsTime.h"
#include "engine/core/Rotation.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/followers/DetectorGameWorldUtils.h"
#include "pose/followers/InGamePoseUtils.h"

void PlayerPatch::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void PlayerPatch::HandlePoseDetection(const PoseDetection& detection) {
    // A failure within the threshold changes nothing, so the piece keeps its last place through
    // short gaps.
    if (UpdatePatch(detection)) {
        if (!isOn_)
            TurnOn(true);
        lastValidTime_ = Now().physicsSeconds();
    } else if (isOn_ && HasPhysicsRunFor(turnOffTimeThreshold, lastValidTime_)) {
        TurnOn(false);
    }
}

void PlayerPatch::TurnOn(bool isOn) {
    isOn_ = isOn;
    object().SetActive(isOn);
}

bool PlayerPatch::UpdatePatch(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player || player->pose->pixelsPerInch == 0)
        return false;
    const auto worldPointOf = [&](const std::vector<NodeIndexWithRatio>& definition) {
        const std::optional<glm::vec2> point = InGamePoseUtils::GetMixedPt(*player->pose, definition);
        return point ? std::optional(DetectorGameWorldUtils::VideoFrameSpaceToWorldSpace(
                   *videoFrameRect, *point, detection.frameSize))
                     : std::nullopt;
    };
    const std::optional<glm::vec3> origin = worldPointOf(originDefinition);
    if (!origin)
        return false;
    // An axis without a definition takes the standard direction and a length of 1, so it neither
    // turns nor stretches the piece.
    const auto axisTo = [&](const std::vector<NodeIndexWithRatio>& endDefinition,
                            const glm::vec3& standard) -> std::optional<Axis> {
        if (endDefinition.empty())
            return Axis {standard};
        const std::optional<glm::vec3> end = worldPointOf(endDefinition);
        // An end on the origin has no direction, and its length of 0 would be divided by below.
        if (!end || *end == *origin)
            return std::nullopt;
        // From (1, 1) to (4, 5) in one plane, the length is 5 and the direction (0.6, 0.8).
        const float length = glm::distance(*end, *origin);
        return Axis {(*end - *origin) / length, length};
    };
    const std::optional<Axis> x = axisTo(xEndDefinition, {1, 0, 0});
    const std::optional<Axis> y = axisTo(yEndDefinition, {0, 1, 0});
    // Both axes must be found, even one that the strategies don't use. The object is touched only
    // after this, so it is never left half updated.
    if (!x || !y)
        return false;
    transform().SetPosition(*origin);
    Rotate(*x, *y);
    Scale(*x, *y);
    return true;
}

void PlayerPatch::Rotate(const Axis& x, const Axis& y) {
    glm::vec3 up(0, 1, 0);
    // The cross product turns x by a quarter to get the upward direction: (1, 0, 0) gives (0, 1,
    // 0), and (0, 1, 0) gives (-1, 0, 0).
    if (rotateStrategy == RotateStrategy::RotateWithX)
        up = glm::cross(glm::vec3(0, 0, 1), x.direction);
    else if (rotateStrategy == RotateStrategy::RotateWithY)
        up = y.direction;
    transform().SetRotation(LookRotation({0, 0, 1}, up));
}

void PlayerPatch::Scale(const Axis& x, const Axis& y) {
    switch (scaleStrategy) {
    case ScaleStrategy::NoScale:
        return;
    // Width and height both take the one length, which keeps the proportions; only ScaleWithXY can
    // distort the piece.
    case ScaleStrategy::ScaleWithX:
        return transform().SetLocalScale({x.length, x.length, 1});
    case ScaleStrategy::ScaleWithY:
        return transform().SetLocalScale({y.length, y.length, 1});
    case ScaleStrategy::ScaleWithXY:
        return transform().SetLocalScale({x.length, y.length, 1});
    }
    throw std::out_of_range("scaleStrategy");
}
