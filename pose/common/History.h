#pragma once

#include <cmath>
#include <deque>

template <class T> class TimedItem {
public:
    T item;
    double frameTime = 0; // seconds
};

// What happened in the last few seconds, the newest first.
template <class T> class History {
public:
    explicit History(double timeWindow) : timeWindow_(timeWindow) {}

    // Ignored unless it is later than the newest one.
    void Add(T item, double frameTime) {
        if (items_.empty() || frameTime > items_.front().frameTime)
            items_.push_front({std::move(item), frameTime});
    }

    void UpdateCurrentFrameTime(double frameTime) {
        curFrameTime_ = frameTime;
        CleanUp();
    }

    void CleanUp() {
        while (!items_.empty() && items_.back().frameTime < curFrameTime_ - timeWindow_)
            items_.pop_back();
    }

    const std::deque<TimedItem<T>>& ItemsFromNewToOld() const { return items_; }

    double TimeSpan() const {
        return items_.empty() ? 0 : std::abs(items_.front().frameTime - items_.back().frameTime);
    }

private:
    std::deque<TimedItem<T>> items_;
    double timeWindow_;
    double curFrameTime_ = 0;
};
