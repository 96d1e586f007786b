#include "engine/core/ProcessValue.h"

// Constant-initialised, so it is ready before the first value of any other file.
static ProcessValueBase* firstValue = nullptr;

ProcessValueBase::ProcessValueBase() : next_(std::exchange(firstValue, this)) {}

void ProcessValueBase::ResetAll() {
    for (ProcessValueBase* value = firstValue; value; value = value->next_)
        value->Reset();
}
