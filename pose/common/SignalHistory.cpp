/*
 * Keeps timed values in a deque ordered by time, so that old ones drop off the back and a search
 * from the front can stop early. The current frame time is the clock that expiry, averages and the
 * curve are measured against; adding a value does not move it.
 */
#include "pose/common/SignalHistory.h"

#include "pose/common/BasicUtils.h"
#include "pose/drawing/Colors.h"

#include <opencv2/imgproc.hpp>

void SignalHistory::AddNewItem(SignalItem item) {
    if (items_.empty() || item.frameTime > items_.front().frameTime)
        items_.push_front(item);
}

void SignalHistory::UpdateCurrentFrameTime(double frameTime) {
    curFrameTime_ = frameTime;
    CleanUp();
}

void SignalHistory::CleanUp() {
    while (!items_.empty() && items_.back().frameTime < curFrameTime_ - historyTimeWindow_)
        items_.pop_back();
}

double SignalHistory::AvgValue(double headTimeWindow) const {
    // With 0 as the limit, every value counts whose time is not negative.
    const double earliest = headTimeWindow < 0 ? 0 : curFrameTime_ - headTimeWindow;
    double sum = 0;
    int count = 0;
    for (const SignalItem& item : items_) {
        if (item.frameTime < earliest)
            break;
        sum += item.val;
        ++count;
    }
    return count == 0 ? 0 : sum / count;
}

SignalHistory::ValDiff SignalHistory::GetCurrentValDiff() const {
    // The newest value must carry the time last given to UpdateCurrentFrameTime, or a frame
    // without a value would report an old change again.
    if (items_.size() < 2 || std::abs(items_[0].frameTime - curFrameTime_) > 1e-9)
        return {};
    return {true, items_[0].val - items_[1].val, items_[1].frameTime};
}

void SignalHistory::DrawOnImage(
    cv::Mat& frame, cv::Rect rect, double valueRange, double valueMean, const cv::Scalar& color) const {
    BasicUtils::DrawBlackBackground(frame, rect, 0.5);
    const int middle = rect.y + rect.height / 2;
    cv::line(frame, {rect.x, middle}, {rect.x + rect.width, middle}, Colors::whiteColor);

    const auto pointOf = [&](const SignalItem& item) {
        const double age = (curFrameTime_ - item.frameTime) / historyTimeWindow_;
        // With mean 10 and range 4, a value of 11 gives 0.25 and lies a quarter of the height
        // above the middle; 12 and more stay on the upper edge.
        const double height = std::clamp((item.val - valueMean) / valueRange, -0.5, 0.5);
        return cv::Point(
            int(rect.x + age * rect.width), int(rect.y + rect.height / 2.0 - height * rect.height));
    };
    for (std::size_t i = 1; i < items_.size(); ++i)
        cv::line(frame, pointOf(items_[i - 1]), pointOf(items_[i]), color);
}
