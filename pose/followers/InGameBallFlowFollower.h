#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

struct BallFlowDetection;
class CvDetectionManager;
class UIRectangle;

// Keeps its object on the ball, over the camera's picture, and hides it when that hasn't been seen for half a
// second.
class InGameBallFlowFollower : public Component {
public:
    static constexpr double kBallAliveDuration = 0.5; // seconds

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> frameRectTransform; // where the camera's picture is seen

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void CaptureBallDetection(const BallFlowDetection& ballFlowDetection);

    double lastValidItemFrameTime_ = -1;
};
