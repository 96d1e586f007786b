#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "pose/followers/InGamePoseUtils.h"

class CvDetectionManager;
class PoseDetection;
class UIRectangle;

// Keeps its object on a point of a player's body, over the camera's picture, and hides it when that hasn't
// been seen for half a second.
class InGamePoseNodeFollower : public Component {
public:
    static constexpr double nodeExpiryTime = 0.5; // seconds

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> frameRectTransform; // where the camera's picture is seen
    int playerIndex = 0;
    InGamePoseUtils::PoseNodeType type = InGamePoseUtils::PoseNodeType::Classic;
    int nodeIndex = 0;
    int handIndex = 0;
    bool useZ = false; // otherwise everything lies in one plane
    float zOffset = 0;
    bool hideOnStart = false;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandlePoseDetection(const PoseDetection& detection);

    std::optional<double> lastValidNodeTime_; // in real time
};
