/*
 * Moves a node in place, leaving its depth, confidence and detection as they were.
 */
#include "pose/body/PoseNode.h"

#include <opencv2/core.hpp>

void PoseNode::ApplyOffset(int xOffset, int yOffset) {
    x += xOffset;
    y += yOffset;
}

void PoseNode::ApplyTransform(const cv::Mat& affine) {
    std::array<cv::Point2f, 1> point {cv::Point2f(float(x), float(y))};
    cv::transform(point, point, affine);
    // The cast cuts towards zero: 10.9 becomes 10.
    x = int(point[0].x);
    y = int(point[0].y);
}

PoseNode PoseNode::Clone() const {
    PoseNode copy = *this;
    copy.z = 0;
    return copy;
}
