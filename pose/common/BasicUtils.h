#pragma once

#include <opencv2/core/types.hpp>

#include <span>

namespace cv {
class Mat;
}

// Small calculations that all detectors share.
namespace BasicUtils {

// 1 for a perfect match, and less the larger the value is.
double Gaussian(double value, double sigma);

double Average(std::span<const double> values);  // 0 without any
double Variance(std::span<const double> values); // of a sample; 0 for less than two

cv::Rect2d CreateRect(cv::Point2d center, cv::Size2d size);

double InterpolateNumbers(double first, double second, double ratio);
cv::Point2d InterpolatePoints(cv::Point2d first, cv::Point2d second, double ratio);

// What of the rectangle is inside the image.
cv::Rect BoundedRectInImage(cv::Rect inputRect, cv::Size imageSize);

// A copy, black where the region reaches out of the frame. The whole frame is returned as it is: copy it
// before you change it.
cv::Mat GetRoiWithPadding(const cv::Mat& frame, cv::Rect roiRect);

void DrawBlackBackground(cv::Mat& frame, cv::Rect rect, double blackRate);
void FlipFrame(cv::Mat& frame, bool shouldFlipH, bool shouldFlipV);

std::string ToString(double value, int digits);

double NowMs(); // only differences mean something

} // namespace BasicUtils
