#pragma once

#include "engine/scene/Component.h"

#include <glm/glm.hpp>

class PoseBox;

// Two players stand side by side, and each has a half of the picture. This leads from one half to the other.
class TwoPlayerAreaTransform : public Component {
public:
    enum class TransformType { None, FromLeftToRight, FromRightToLeft };

    // Set by the scene
    TransformType poseTransform = TransformType::None;
    TransformType targetTransform = TransformType::None;

    // `areaWidth` is that of the whole picture.
    glm::vec3 TransformPosePosition(const PoseBox* poseBox, float areaWidth) const; // 0 without a valid box
    glm::vec3 TransformPosePosition(const glm::vec3& position, float areaWidth) const;
    glm::vec3 TransformTargetPosition(const glm::vec3& targetPos, float areaWidth) const;
};
