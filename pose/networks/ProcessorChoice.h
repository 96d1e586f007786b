#pragma once

#include "pose/networks/ProcessorType.h"

#include <string>

// The setting of what runs a neural network. Whoever is built afterwards uses it.
class ProcessorChoice {
public:
    int processorIndex = 0; // in MlProcessorUtils::processorTypes

    ProcessorType CurrentProcessorType() const;
    std::string CurrentProcessorlName() const;
    void SetProcessorToNext();
};
