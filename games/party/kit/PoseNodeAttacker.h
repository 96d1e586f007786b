#pragma once

#include "engine/scene/SceneObject.h"

class PoseDetection;

namespace Bomblin {

// Something that is sent against a point of a player's body.
class PoseNodeAttacker : public Component {
public:
    virtual void PoseDetected(const PoseDetection& poseDetection) = 0;
};

struct ScoreChangedEvent {
    int playerIndex = 0;
    int scoreDelta = 0;
    glm::vec3 position {0};
};

} // namespace Bomblin
