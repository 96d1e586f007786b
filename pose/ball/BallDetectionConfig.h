#pragma once

#include "pose/networks/ProcessorChoice.h"

#include <string>

// Which network looks for the ball, and what runs it. Counts for detectors that are built afterwards.
class BallDetectionConfig : public ProcessorChoice {
public:
    std::string modelName = "ball_detector";
};
