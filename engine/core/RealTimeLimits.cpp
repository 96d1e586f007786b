#include "engine/core/RealTimeLimits.h"

#include <atomic>

static std::atomic<bool> hasRealTimeLimits = true;

bool HasRealTimeLimits() { return hasRealTimeLimits; }
void SetRealTimeLimits(bool hasLimits) { hasRealTimeLimits = hasLimits; }
