#pragma once

#include <glm/glm.hpp>
#include <opencv2/core/types.hpp>

namespace cv {
class Mat;
}

// A point of the body (or of a hand) that the network looks for, in pixels of the analysed frame. Rows
// grow downwards. Ask isDetected before using the position.
class PoseNode {
public:
    int x = 0;
    int y = 0;
    float z = 0; // a depth, where something estimates one
    float confidence = 0;
    int uniqueId = -1; // place among all nodes of one inference
    bool isDetected = false;

    cv::Point2d ToPoint() const { return cv::Point2d(x, y); }
    glm::vec2 ToVector2() const { return glm::vec2(x, y); }
    glm::vec3 ToVector3() const { return glm::vec3(x, y, z); }

    void ApplyOffset(int xOffset, int yOffset);
    void ApplyTransform(const cv::Mat& affine); // 2 x 3; cuts off what is behind the point

    PoseNode Clone() const; // without its depth
};
