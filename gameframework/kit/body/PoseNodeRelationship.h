#pragma once

#include "engine/scene/SceneObject.h"

// Whether one node is above another: a hand above the head.
class PoseNodeRelationship : public Component {
public:
    enum class Comparison { HigherThan = 1, LowerThan = 2 };

    Ref<SceneObject> poseTarget1;
    Ref<SceneObject> poseTarget2;
    Comparison compare = Comparison::HigherThan;

    bool Satisfied() const {
        const float way = poseTarget1->transform().position().y - poseTarget2->transform().position().y;
        return compare == Comparison::HigherThan ? way > 0 : way < 0;
    }
};
