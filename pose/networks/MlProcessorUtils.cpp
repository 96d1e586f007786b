#include "pose/networks/MlProcessorUtils.h"

#include "engine/core/ProcessValue.h"

namespace MlProcessorUtils {

static ProcessValue<Settings> currentSettings;

Settings& settings() { return *currentSettings; }

NetworkOptions InitializeInterpreterOptions(ProcessorType type) {
    const int threads = settings().networkThreads;
    switch (type) {
    case ProcessorType::GPU:
        return {.processor = NetworkProcessor::Graphics, .threads = threads};
    case ProcessorType::NNAPI:
        return {.processor = NetworkProcessor::Accelerator, .threads = threads};
    case ProcessorType::CPU:
        return {.processor = NetworkProcessor::Cores, .threads = threads};
    }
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
