/*
 * Moves a whole hand by passing the same change on to each node.
 */
#include "pose/hand/HandPose.h"

void HandPose::ApplyTransform(const cv::Mat& affine) {
    for (PoseNode& node : nodes)
        node.ApplyTransform(affine);
}

void HandPose::ApplyOffset(int xOffset, int yOffset) {
    for (PoseNode& node : nodes)
        node.ApplyOffset(xOffset, yOffset);
}
