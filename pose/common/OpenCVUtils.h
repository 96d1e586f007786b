#pragma once

#include <glm/glm.hpp>
#include <opencv2/core/types.hpp>

#include <memory>

namespace cv {
class Mat;
}
class Texture;

// Geometry between OpenCV's types and ours.
namespace OpenCVUtils {

cv::Point2d Center(const cv::Rect2d& rect);
cv::Point2d Center(const cv::Rect& rect);
cv::Rect ToRect2i(const cv::Rect2d& rect);                     // cuts off fractions
cv::Rect2d Join(const cv::Rect2d& rect, const cv::Point2d& p); // the smallest that holds both

double Norm(const cv::Point2d& point);
cv::Point2d Unit(const cv::Point2d& point);
double Cross(const cv::Point2d& a, const cv::Point2d& b);
cv::Point2d ClockWiseRotate90(const cv::Point2d& point);
cv::Point2d AntiClockWiseRotate90(const cv::Point2d& point);

glm::vec2 ToVector2(const cv::Point2d& point);
glm::vec2 ToVector2(const cv::Size2d& size);
glm::vec3 ToVector3(const cv::Point2d& point);
cv::Point2d ToPoint(const glm::vec2& vector);

// The same texture as long as the image's size stays.
std::shared_ptr<Texture> CreateTextureIfNeeded(std::shared_ptr<Texture> texture, const cv::Mat& image);

} // namespace OpenCVUtils
