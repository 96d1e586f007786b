#pragma once

#include "engine/nn/Network.h"
#include "pose/networks/ProcessorType.h"

namespace MlProcessorUtils {

// For all networks that are made from now on, but the small one that finds the ball.
struct Settings {
    // One is steadier where the machine is very busy. 0 is the usual number, or all that the machine has
    // where a network is meant for them.
    int networkThreads = 0;
};
Settings& settings();

// Settings name processors by their place in this list.
inline constexpr std::array processorTypes {ProcessorType::GPU, ProcessorType::NNAPI, ProcessorType::CPU};

NetworkOptions InitializeInterpreterOptions(ProcessorType type);
std::string ProcessorTypeString(ProcessorType type); // empty for an unknown one

} // namespace MlProcessorUtils
