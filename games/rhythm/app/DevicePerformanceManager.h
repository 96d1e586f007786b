#pragma once

#include "games/rhythm/app/Singleton.h"

namespace Rhythm {

enum class PerformanceTier { High, Low };

class DevicePerformanceManager : public Singleton<DevicePerformanceManager> {
public:
    PerformanceTier performanceTier = PerformanceTier::High; // set by the scene
};

} // namespace Rhythm
