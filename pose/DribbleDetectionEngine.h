#pragma once

#include "engine/async/Event.h"

namespace cv {
class Mat;
}
class Dribble;
class DribbleDetectionConfig;
class ObjectFlow;

// Finds dribbles in the way of the ball. For the main thread.
class DribbleDetectionEngine {
public:
    explicit DribbleDetectionEngine(const DribbleDetectionConfig* config);

    Event<Dribble> captureDribble;

    void Process(const std::map<int, std::shared_ptr<ObjectFlow>>& ballFlowById, double frameTime);

    void DrawOnDebugFrame(cv::Mat& debugFrame) const;
    std::vector<std::string> DebugLines() const;
};
