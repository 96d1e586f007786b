#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRectangle.h"
#include "games/jump/detection/PoseNodeIndex.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/PoseDetection.h"

#include <vector>

namespace BunnyHop {

// Where a player stands, from left to right: the weighted mean of those groups of body points that are seen
// whole.
class PoseNodeHorizontalPositionTracker : public Component {
public:
    struct NodeConfig {
        std::vector<PoseNode> targetNodes;
        double weight = 1;

        std::vector<::PoseNode> AvailableNodes(const PlayerPose& player) const;
        bool AllNodesAvailable(const PlayerPose& player) const;
        double NodeAvgPositionX(const PlayerPose& player) const; // pixels
    };

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    int playerIndex = 0;
    std::vector<NodeConfig> nodeConfigs;
    Ref<UIRectangle> projectionRect;

    // They stay as they are while nobody is seen.
    double xPos = 0;           // across the rectangle, from its middle
    double normalizedXPos = 0; // from 0 at the left edge of the picture to 1

protected:
    void OnStart() override;

private:
    void Track(const PoseDetection& detection);
};

} // namespace BunnyHop
