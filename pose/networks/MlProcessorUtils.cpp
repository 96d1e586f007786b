/*
 * Turns a processor type into options for making a network, with the thread number taken from the
 * shared settings at that moment. Later changes to the settings don't reach options already
 * returned.
 */
#include "pose/networks/MlProcessorUtils.h"

#include "engine/core/ProcessValue.h"

#include <thread>

namespace MlProcessorUtils {

static ProcessValue<Settings> currentSettings;

Settings& settings() { return *currentSettings; }

// A setting of 0 or less means the usual number.
static int ThreadsOr(int usual) {
    const int chosen = settings().networkThreads;
    return chosen > 0 ? chosen : usual;
}

NetworkOptions InitializeInterpreterOptions(ProcessorType type) {
    const int threads = ThreadsOr(NetworkOptions().threads);
    switch (type) {
    case ProcessorType::GPU:
        return {.processor = NetworkProcessor::Graphics, .threads = threads};
    case ProcessorType::NNAPI:
        return {.processor = NetworkProcessor::Accelerator, .threads = threads};
    // Here the usual number is that of the hardware's threads, which the standard library may
    // report as 0 if unknown.
    case ProcessorType::CPU:
        return {.processor = NetworkProcessor::Cores,
            .threads = ThreadsOr(int(std::thread::hardware_concurrency()))};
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
