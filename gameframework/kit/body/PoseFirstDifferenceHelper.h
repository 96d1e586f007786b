#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"
#include "pose/body/PlayerPose.h"

class PoseDetection;

namespace Helper {

struct PoseFirstDifferenceConfig {
    std::vector<int> nodes;
    bool fullBody = false; // all nodes in their stead, and only when all are seen
    int playerIndex = 0;
};

// Measures how far a player has moved from one pose to the next, in inches.
class PoseFirstDifferenceHelper : public Component {
public:
    std::function<void(float)> didCalculateFirstDifference;

    // Finds the game's core, and follows its poses from now on.
    void Initialize(PoseFirstDifferenceConfig config);
    void HandlePoseDetection(const PoseDetection& detection);

private:
    PoseFirstDifferenceConfig config_;
    std::optional<PlayerPose> previousPose_;
};

} // namespace Helper
