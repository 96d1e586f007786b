#pragma once

#include "engine/core/DateTime.h"

#include <string>

class Dribble;

namespace DribbleDrill {

// The bounces of one game, by the hand that made them.
struct DribbleSession {
    DateTime startTime;
    double sessionDuration = 0; // seconds
    double calories = 0;
    bool endedCompletely = false;

    int leftDribbleCount = 0;
    int rightDribbleCount = 0;
    int leftToRightCrossoverCount = 0;
    int rightToLeftCrossoverCount = 0;
    int noTypeDribbleCount = 0;

    void updateWithDribbleDetection(const Dribble& detection);

    int totalDribbleCount() const;
    int totalCrossoverCount() const { return leftToRightCrossoverCount + rightToLeftCrossoverCount; }
    int aggregatedCrossoverCount() const { return totalCrossoverCount(); }
    void SetAggregatedCrossoverCount(int count); // half of them in each direction

    double speed() const;            // bounces a second
    std::string speedString() const; // "1.5/s"
};

} // namespace DribbleDrill
