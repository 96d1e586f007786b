#pragma once

#include "pose/networks/ProcessorType.h"

#include <string>

// How fast one pose model runs on this device.
struct PoseDetectionTestResult {
    std::string modelName;
    double averageFPS = 0;
    ProcessorType processorType = ProcessorType::GPU;
};
