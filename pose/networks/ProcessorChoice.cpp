/*
 * Keeps the choice as an index into processorTypes, which wraps from 2 to 0. Reading the type
 * throws if the index is outside the list.
 */
#include "pose/networks/ProcessorChoice.h"

#include "pose/networks/MlProcessorUtils.h"

using MlProcessorUtils::processorTypes;

ProcessorType ProcessorChoice::CurrentProcessorType() const { return processorTypes.at(processorIndex); }

std::string ProcessorChoice::CurrentProcessorlName() const {
    return MlProcessorUtils::ProcessorTypeString(CurrentProcessorType());
}

void ProcessorChoice::SetProcessorToNext() {
    processorIndex = (processorIndex + 1) % int(processorTypes.size());
}
