/*
 * Moves poses and targets sideways by half the picture's width, so that one player's half falls
 * onto the other's. Poses and targets have a direction each, and both go through Shifted, where
 * None leaves the place as it is.
 */
#include "games/drills/targets/TwoPlayerAreaTransform.h"

#include "gameframework/kit/body/PoseBox.h"

using TransformType = TwoPlayerAreaTransform::TransformType;

static glm::vec3 Shifted(const glm::vec3& position, TransformType type, float areaWidth) {
    const float direction = type == TransformType::FromLeftToRight ? 1
        : type == TransformType::FromRightToLeft                   ? -1
                                                                   : 0;
    // In a picture 4 wide, FromRightToLeft takes x = 1 to -1. Nothing checks that the place was in
    // the right half before.
    return position + glm::vec3(direction * areaWidth / 2, 0, 0);
}

glm::vec3 TwoPlayerAreaTransform::TransformPosePosition(const PoseBox* poseBox, float areaWidth) const {
    return poseBox && poseBox->IsValid() ? TransformPosePosition(poseBox->Position(), areaWidth)
                                         : glm::vec3(0);
}

glm::vec3 TwoPlayerAreaTransform::TransformPosePosition(const glm::vec3& position, float areaWidth) const {
    return Shifted(position, poseTransform, areaWidth);
}

glm::vec3 TwoPlayerAreaTransform::TransformTargetPosition(const glm::vec3& targetPos, float areaWidth) const {
    return Shifted(targetPos, targetTransform, areaWidth);
}
