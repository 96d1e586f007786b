/*
 * Does the arithmetic and the image handling that detectors share. The statistics return 0 where
 * there is too little input, so callers need no check before them. The region functions clip a
 * rectangle to the frame first and then touch only the pixels inside.
 */
#include "pose/common/BasicUtils.h"

#include "engine/core/Log.h"
#include "engine/core/SteadySeconds.h"

#include <fmt/format.h>
#include <numeric>
#include <opencv2/core.hpp>

namespace BasicUtils {

// The addend keeps a sigma of 0 from dividing by zero.
double Gaussian(double value, double sigma) { return std::exp(-0.5 * std::pow(value / (sigma + 1e-9), 2)); }

double Average(std::span<const double> values) {
    if (values.empty())
        return 0;
    return std::accumulate(values.begin(), values.end(), 0.0) / double(values.size());
}

double Variance(std::span<const double> values) {
    if (values.size() < 2)
        return 0;
    const double average = Average(values);
    double sum = 0;
    for (const double value : values)
        sum += (value - average) * (value - average);
    // Dividing by one less than the count is why two values are needed.
    return sum / double(values.size() - 1);
}

cv::Rect2d CreateRect(cv::Point2d center, cv::Size2d size) {
    return {center.x - size.width / 2, center.y - size.height / 2, size.width, size.height};
}

double InterpolateNumbers(double first, double second, double ratio) {
    return first * (1 - ratio) + second * ratio;
}

// Ratios outside 0 to 1 are allowed and go on beyond the points: 4 / 3 lands a third of the way
// past the second.
cv::Point2d InterpolatePoints(cv::Point2d first, cv::Point2d second, double ratio) {
    return first * (1 - ratio) + second * ratio;
}

cv::Rect BoundedRectInImage(cv::Rect inputRect, cv::Size imageSize) {
    if (inputRect.width < 1 || inputRect.height < 1) {
        Log(LogLevel::Error, "Invalid inputRect");
        return {};
    }
    // Rectangles that don't overlap give an empty one, which the callers here test for.
    return inputRect & cv::Rect(cv::Point(), imageSize);
}

cv::Mat GetRoiWithPadding(const cv::Mat& frame, cv::Rect roiRect) {
    if (roiRect.width < 1 || roiRect.height < 1) {
        Log(LogLevel::Error, "Invalid roi");
        return {};
    }
    if (roiRect == cv::Rect(cv::Point(), frame.size()))
        return frame;

    cv::Mat roi = cv::Mat::zeros(roiRect.size(), frame.type());
    const cv::Rect inside = BoundedRectInImage(roiRect, frame.size());
    // Subtracting the corner turns frame coordinates into those of the region. For a region at
    // (-3, 5), the part starting at (0, 5) goes to (3, 0).
    if (!inside.empty())
        frame(inside).copyTo(roi(inside - roiRect.tl()));
    return roi;
}

void DrawBlackBackground(cv::Mat& frame, cv::Rect rect, double blackRate) {
    const cv::Rect inside = BoundedRectInImage(rect, frame.size());
    if (inside.empty())
        return;
    // The region shares its pixels with the frame, so blending into it changes the frame itself. A
    // rate of 0 leaves it as it is, and 1 makes it black.
    cv::Mat region = frame(inside);
    cv::addWeighted(
        region, 1 - blackRate, cv::Mat::zeros(region.size(), region.type()), blackRate, 0, region);
}

void FlipFrame(cv::Mat& frame, bool shouldFlipH, bool shouldFlipV) {
    // In OpenCV -1 flips both ways, 1 left to right and 0 upside down.
    if (shouldFlipH || shouldFlipV)
        cv::flip(frame, frame, shouldFlipH && shouldFlipV ? -1 : shouldFlipH ? 1 : 0);
}

std::string ToString(double value, int digits) { return fmt::format("{:.{}f}", value, digits); }

double NowMs() { return 1000 * SteadySeconds(); }

} // namespace BasicUtils
