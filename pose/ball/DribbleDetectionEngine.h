#pragma once

#include "engine/async/Event.h"
#include "pose/ball/Dribble.h"
#include "pose/ball/DribbleDetectionConfig.h"
#include "pose/ball/ObjectTrackingUtils.h"

// Finds dribbles in the way of the ball. For the main thread.
class DribbleDetectionEngine {
public:
    explicit DribbleDetectionEngine(const DribbleDetectionConfig* config); // none: the ball must come low

    Event<Dribble> captureDribble; // when the ball falls again, or has come up for half a second

    void Process(const ObjectFlows& ballFlowById, double frameTime);

    void DrawOnDebugFrame(cv::Mat& debugFrame) const;
    std::vector<std::string> DebugLines() const;

private:
    DribbleDetectionConfig config_;
    std::map<int, Dribble> incompleteDribbleByFlowId_;
    std::optional<Dribble> lastDribble_;
    int dribbleCount_ = 0;
    int nextDribbleId_ = 0;
};
