/*
 * Translates a processor type into network options and into a readable name, each by a switch over
 * the three known types.
 */
#include "pose/MlProcessorUtils.h"

namespace MlProcessorUtils {

NetworkOptions InitializeInterpreterOptions(ProcessorType type) {
    switch (type) {
    case ProcessorType::GPU:
        return {.processor = NetworkProcessor::Graphics};
    case ProcessorType::NNAPI:
        return {.processor = NetworkProcessor::Accelerator};
    case ProcessorType::CPU:
        return {.processor = NetworkProcessor::Cores};
    }
    // Reached only by a value outside the three cases, which gets default options.
    return {};
}

std::string ProcessorTypeString(ProcessorType type) {
    switch (type) {
    case ProcessorType::GPU:
        return "GPU";
    case ProcessorType::NNAPI:
        return "NNAPI";
    case ProcessorType::CPU:
        return "CPU";
    }
    return {};
}

} // namespace MlProcessorUtils
