/*
 * Draws a hand as coloured limbs, with the colours chosen here and the drawing left to
 * PoseDrawingUtils.
 */
#include "pose/hand/HandPoseDrawingUtils.h"

#include "pose/drawing/Colors.h"
#include "pose/drawing/PoseDrawingUtils.h"

// One for each node: the wrist and the thumb, and the other fingers.
static std::array<cv::Scalar, HandPose::nodeNumber> MakePoseColors() {
    std::array<cv::Scalar, HandPose::nodeNumber> colors;
    // Five nodes, as the wrist at 0 goes with the thumb at 1 to 4. The other fingers have four
    // each, which makes 21.
    std::fill_n(colors.begin(), 5, Colors::green2Color);
    std::fill_n(colors.begin() + 5, 4, Colors::blue2Color);
    std::fill_n(colors.begin() + 9, 4, Colors::orange2Color);
    std::fill_n(colors.begin() + 13, 4, Colors::red2Color);
    std::fill_n(colors.begin() + 17, 4, Colors::yellow2Color);
    return colors;
}

void HandPoseDrawingUtils::DrawPose(cv::Mat& image, const HandPose& handPose, int nodeSize,
    const std::optional<cv::Scalar>& customColor, int thickness) {
    // Made on first use and then shared. C++ guards this against several threads, which matters as
    // the detector draws on a worker and the engine elsewhere.
    static const auto poseColors = MakePoseColors();
    PoseDrawingUtils::DrawLimbs(image, handPose.nodes, HandPoseConfig::limbToNodeIndexes, poseColors,
        nodeSize, customColor, thickness);
}
