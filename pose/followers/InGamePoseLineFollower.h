#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "pose/followers/InGamePoseUtils.h"

class CvDetectionManager;
class LineRenderer;
class PoseDetection;
class UIRectangle;

// Draws a line along a player's body, up to the first point that isn't seen.
class InGamePoseLineFollower : public Component {
public:
    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> frameRectTransform; // where the camera's picture is seen
    Ref<LineRenderer> lineRenderer;
    int playerIndex = 0;
    std::vector<InGamePoseUtils::PoseLineCheckPoint> checkPoints;
    bool useZ = false; // otherwise everything lies in one plane
    float zOffset = 0;

protected:
    void OnCreated() override;

private:
    void HandlePoseDetection(const PoseDetection& detection);
};
