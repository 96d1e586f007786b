#pragma once

#include <opencv2/core/types.hpp>

#include <deque>

namespace cv {
class Mat;
}

struct SignalItem {
    double val = 0;
    double frameTime = 0; // seconds
};

// How a number moved in the last few seconds, the newest value first.
class SignalHistory {
public:
    struct ValDiff {
        bool hasDiff = false;
        double diff = 0;
        double previousFrameTime = 0;
    };

    explicit SignalHistory(double historyTimeWindow) : historyTimeWindow_(historyTimeWindow) {}

    // Ignored unless it is later than the newest one.
    void AddNewVal(double val, double frameTime) { AddNewItem({val, frameTime}); }
    void AddNewItem(SignalItem item);

    void UpdateCurrentFrameTime(double frameTime);
    void CleanUp();

    const std::deque<SignalItem>& items() const { return items_; }

    // Of the values that are not older than that; of all, if it is negative. 0 without any.
    double AvgValue(double headTimeWindow) const;

    // From the value before to the newest one, if that belongs to the current frame.
    ValDiff GetCurrentValDiff() const;

    // As a curve, the newest value on the left.
    void DrawOnImage(
        cv::Mat& frame, cv::Rect rect, double valueRange, double valueMean, const cv::Scalar& color) const;

private:
    std::deque<SignalItem> items_;
    double historyTimeWindow_;
    double curFrameTime_ = 0;
};
