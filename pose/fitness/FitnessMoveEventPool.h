#pragma once

#include "pose/fitness/FitnessMoveEvent.h"

#include <deque>
#include <vector>

// What the body did lately, until it counts as part of a move.
class FitnessMoveEventPool {
public:
    explicit FitnessMoveEventPool(double historyLength) : historyLength_(historyLength) {}

    void UpdateCurrentFrameTime(double frameTime) { curFrameTime_ = frameTime; }
    void AddEvent(FitnessMoveEvent event);

    // Those that have ended in the last so many seconds and after the given time, the newest first.
    std::vector<FitnessMoveEvent> GetEvents(double timeWindow, double minEndFrameTime = 0) const;
    std::vector<FitnessMoveEvent> GetAllEvents() const { return GetEvents(historyLength_); }
    void RemoveEvents(const std::vector<int>& eventIds);

private:
    double historyLength_; // seconds
    std::deque<FitnessMoveEvent> eventQueue_;
    double curFrameTime_ = 0;
    int nextEventId_ = 1;
};
