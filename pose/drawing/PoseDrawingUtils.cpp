/*
 * Draws poses with OpenCV straight onto the image passed in. DrawPoses goes through DrawPose to
 * DrawLimbs, which does the lines and the node circles; the box functions and DrawPoseNodes work
 * beside that path. Nothing is kept between calls, so whatever is drawn later covers what was
 * there before.
 */
#include "pose/drawing/PoseDrawingUtils.h"

#include "pose/common/OpenCVUtils.h"
#include "pose/detector/PoseResult.h"
#include "pose/drawing/Colors.h"

#include <opencv2/imgproc.hpp>

namespace PoseDrawingUtils {

// One for each node.
static const std::array<cv::Scalar, Pose::nodeNumber> poseColors {cv::Scalar(0, 0, 255, 255),
    {0, 85, 255, 255}, {0, 170, 255, 255}, {0, 255, 255, 255}, {0, 255, 170, 255}, {0, 255, 85, 255},
    {0, 255, 0, 255}, {85, 255, 0, 255}, {170, 255, 0, 255}, {255, 255, 0, 255}, {255, 170, 0, 255},
    {255, 85, 0, 255}, {255, 0, 0, 255}, {255, 0, 85, 255}, {255, 0, 170, 255}, {255, 0, 255, 255},
    {170, 0, 255, 255}, {85, 0, 255, 255}};

static void DrawNode(cv::Mat& image, const PoseNode& node, int nodeSize, const cv::Scalar& color) {
    cv::circle(image, {node.x, node.y}, nodeSize, color, cv::FILLED);
}

void DrawLimbs(cv::Mat& image, std::span<const PoseNode> nodes, std::span<const std::array<int, 2>> limbs,
    std::span<const cv::Scalar> nodeColors, int nodeSize, const std::optional<cv::Scalar>& customColor,
    int thickness) {
    for (const auto& [indexA, indexB] : limbs) {
        const PoseNode& a = nodes[indexA];
        const PoseNode& b = nodes[indexB];
        // A limb with one end missing is dropped whole, including the circle at the end that was
        // found.
        if (!a.isDetected || !b.isDetected)
            continue;
        // In DrawPose, a limb {1, 2} without a custom colour takes poseColors[2], which is (0,
        // 170, 255).
        const cv::Scalar& color = customColor ? *customColor : nodeColors[indexB];
        cv::line(image, {a.x, a.y}, {b.x, b.y}, color, thickness);
        // Circles come after their line so that they cover its ends. A node shared by two limbs
        // keeps the colour of the limb drawn last; size 0 leaves the lines alone.
        if (nodeSize > 0) {
            DrawNode(image, a, nodeSize, color);
            DrawNode(image, b, nodeSize, color);
        }
    }
}

void DrawPose(cv::Mat& image, const Pose& pose, int nodeSize, const std::optional<cv::Scalar>& customColor,
    int thickness) {
    DrawLimbs(image, pose.nodes, PoseConfig::limbToNodeIndexes, poseColors, nodeSize, customColor, thickness);
}

void DrawPoses(cv::Mat& image, const std::vector<std::shared_ptr<Pose>>& poses, int nodeSize,
    const std::optional<cv::Scalar>& customColor, int thickness) {
    for (const std::shared_ptr<Pose>& pose : poses)
        DrawPose(image, *pose, nodeSize, customColor, thickness);
}

void DrawPoseHands(cv::Mat& image, const Pose& pose, int thickness) {
    // The radius is half the box's width, cut to whole pixels, and the height is ignored: a width
    // of 41 gives 20.
    for (const std::optional<cv::Rect2d>& box : pose.handBoxes)
        if (box)
            cv::circle(image, OpenCVUtils::Center(*box), int(box->width / 2), Colors::whiteColor, thickness);
}

void DrawPoseShoes(cv::Mat& image, const Pose& pose, int thickness) {
    for (const std::optional<cv::Rect2d>& box : pose.shoeBoxes)
        if (box)
            cv::rectangle(image, OpenCVUtils::ToRect2i(*box), Colors::orangeColor, thickness);
}

void DrawPoseHead(cv::Mat& image, const Pose& pose, int thickness) {
    if (pose.headBox)
        cv::rectangle(image, OpenCVUtils::ToRect2i(*pose.headBox), Colors::orangeColor, thickness);
}

void DrawPoseBody(cv::Mat& image, const Pose& pose) {
    if (pose.bodyBox.empty())
        return;
    // cv::polylines works on integer points here, hence the copy; true joins the last corner to
    // the first.
    const std::vector<cv::Point> outline(pose.bodyBox.begin(), pose.bodyBox.end());
    cv::polylines(image, outline, true, Colors::whiteColor);
}

// Goes through the result's node lists by kind, not through its bodies, so nodes show up here
// whether or not a limb joins them.
void DrawPoseNodes(cv::Mat& image, const PoseResult& result, int nodeSize) {
    for (int nodeIndex = 0; nodeIndex < Pose::nodeNumber; ++nodeIndex)
        for (const PoseNode& node : result.NodeList(nodeIndex))
            DrawNode(image, node, nodeSize, poseColors[nodeIndex]);
}

} // namespace PoseDrawingUtils
