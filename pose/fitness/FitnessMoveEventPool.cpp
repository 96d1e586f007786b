/*
 * Keeps recent events with the newest in front, so old ones can be dropped from the back and a
 * search can stop at the first that is too old. This needs events to be added in the order in
 * which they end. Ages count from the time last given to UpdateCurrentFrameTime.
 */
#include "pose/fitness/FitnessMoveEventPool.h"

#include <algorithm>

void FitnessMoveEventPool::AddEvent(FitnessMoveEvent event) {
    event.id = nextEventId_++;
    eventQueue_.push_front(std::move(event));
    while (!eventQueue_.empty() && eventQueue_.back().endFrameTime < curFrameTime_ - historyLength_)
        eventQueue_.pop_back();
}

std::vector<FitnessMoveEvent> FitnessMoveEventPool::GetEvents(
    double timeWindow, double minEndFrameTime) const {
    const auto tooOld =
        std::find_if(eventQueue_.begin(), eventQueue_.end(), [&](const FitnessMoveEvent& event) {
            // The small margin leaves out an event that ended at the given time itself, despite
            // rounding.
            return event.endFrameTime < curFrameTime_ - timeWindow
                || event.endFrameTime <= minEndFrameTime + 1e-9;
        });
    return {eventQueue_.begin(), tooOld};
}

void FitnessMoveEventPool::RemoveEvents(const std::vector<int>& eventIds) {
    std::erase_if(eventQueue_, [&](const FitnessMoveEvent& event) {
        return std::find(eventIds.begin(), eventIds.end(), event.id) != eventIds.end();
    });
}
