#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/kit/body/CustomLabel.h"

#include <glm/glm.hpp>

// An object that stands where a point of a player's body is seen.
class PoseFollowerNode : public Component {
public:
    Ref<CustomLabel> customLabel; // on the same object
    glm::vec2 normalizedPosition {0};
    float poseScale = 0; // 1: half a body fills the height of the picture

    CustomLabel::Key customLabelKey() const { return customLabel->GetLabelAtIndex(0); }

protected:
    void OnStart() override;
};
