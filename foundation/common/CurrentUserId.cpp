/*
 * Hands out one shared string by reference, so callers read and set the same id.
 */
#include "foundation/common/CurrentUserId.h"

#include "engine/core/ProcessValue.h"

static ProcessValue<std::string> currentUserId;

std::string& CurrentUserId() { return *currentUserId; }
