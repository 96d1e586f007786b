#pragma once

#include "foundation/catalogue/ActivityBase.h"

// The drills as everybody else knows them: `Drills().reaction`.
struct DrillActivities {
    DrillActivities();

    std::shared_ptr<ActivityBase> reaction;
};

DrillActivities& Drills();
