/*
 * Converts between OpenCV's and glm's types and does plane geometry on them, with no state of its
 * own.
 */
#include "pose/common/OpenCVUtils.h"

#include "engine/render/Texture.h"

#include <opencv2/core/mat.hpp>

namespace OpenCVUtils {

cv::Point2d Center(const cv::Rect2d& rect) { return {rect.x + rect.width * 0.5, rect.y + rect.height * 0.5}; }

cv::Point2d Center(const cv::Rect& rect) { return Center(cv::Rect2d(rect)); }

// Position and size are cut separately, so the far edge can move by more than one: x 1.6 with
// width 2.6 ends at 3, not at 4.2.
cv::Rect ToRect2i(const cv::Rect2d& rect) {
    return {int(rect.x), int(rect.y), int(rect.width), int(rect.height)};
}

// A rect without size still counts as its corner: (10, 20, 0, 0) with the point (4, 25) gives (4,
// 20, 6, 5).
cv::Rect2d Join(const cv::Rect2d& rect, const cv::Point2d& p) {
    const double left = std::min(rect.x, p.x);
    const double top = std::min(rect.y, p.y);
    const double right = std::max(rect.x + rect.width, p.x);
    const double bottom = std::max(rect.y + rect.height, p.y);
    return {left, top, right - left, bottom - top};
}

double Norm(const cv::Point2d& point) { return std::hypot(point.x, point.y); }
// The point must not be (0, 0), as its length is the divisor.
cv::Point2d Unit(const cv::Point2d& point) { return point * (1 / Norm(point)); }
double Cross(const cv::Point2d& a, const cv::Point2d& b) { return a.x * b.y - a.y * b.x; }
// Clockwise where y points up: (1, 0) becomes (0, -1).
cv::Point2d ClockWiseRotate90(const cv::Point2d& point) { return {point.y, -point.x}; }
cv::Point2d AntiClockWiseRotate90(const cv::Point2d& point) { return {-point.y, point.x}; }

glm::vec2 ToVector2(const cv::Point2d& point) { return {point.x, point.y}; }
glm::vec2 ToVector2(const cv::Size2d& size) { return {size.width, size.height}; }
glm::vec3 ToVector3(const cv::Point2d& point) { return {point.x, point.y, 0}; }
cv::Point2d ToPoint(const glm::vec2& vector) { return {vector.x, vector.y}; }

// Only the size is taken from the image; its pixels are not copied.
std::shared_ptr<Texture> CreateTextureIfNeeded(std::shared_ptr<Texture> texture, const cv::Mat& image) {
    const glm::ivec2 size(image.cols, image.rows);
    return texture && texture->size() == size ? texture : std::make_shared<Texture>(size);
}

} // namespace OpenCVUtils
