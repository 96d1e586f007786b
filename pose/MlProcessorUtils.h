#pragma once

#include "engine/nn/Network.h"
#include "pose/ProcessorType.h"

namespace MlProcessorUtils {

// Settings name processors by their place in this list.
inline constexpr std::array processorTypes {ProcessorType::GPU, ProcessorType::NNAPI, ProcessorType::CPU};

NetworkOptions InitializeInterpreterOptions(ProcessorType type);
std::string ProcessorTypeString(ProcessorType type); // empty for an unknown one

} // namespace MlProcessorUtils
