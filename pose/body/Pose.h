/*
 * Holds the joints of one body in a fixed array and, beside them, the sizes and boxes measured
 * from them. The index constants address the array, the named accessors wrap them, and the lists
 * pair left with right. Measured fields keep their defaults until they are filled in, and nothing
 * here updates them when a node changes, so after such a change they have to be measured again.
 */
#pragma once

#include "pose/body/PoseConfig.h"
#include "pose/body/PoseNode.h"

#include <optional>

// Has no empty state: an unset line runs from (0, 0) to (0, 0).
struct Line {
    cv::Point2d pt1;
    cv::Point2d pt2;
};

// One detected body. Pairs have the left first. Frames are mirrored: a real right hand arrives as LeftWrist.
class Pose {
public:
    static constexpr int nodeNumber = PoseConfig::nodeNumber;
    static constexpr int limbNumber = PoseConfig::limbNumber;

    // Positions in nodes, so the highest, 17, has to stay below nodeNumber. The right joint comes
    // before its left counterpart here, the reverse of the pairs.
    static constexpr int kNoseNodeIndex = 0;
    static constexpr int kChestNodeIndex = 1;
    static constexpr int kRightShoulderNodeIndex = 2;
    static constexpr int kRightElbowNodeIndex = 3;
    static constexpr int kRightWristNodeIndex = 4;
    static constexpr int kLeftShoulderNodeIndex = 5;
    static constexpr int kLeftElbowNodeIndex = 6;
    static constexpr int kLeftWristNodeIndex = 7;
    static constexpr int kRightHipNodeIndex = 8;
    static constexpr int kRightKneeNodeIndex = 9;
    static constexpr int kRightAnkleNodeIndex = 10;
    static constexpr int kLeftHipNodeIndex = 11;
    static constexpr int kLeftKneeNodeIndex = 12;
    static constexpr int kLeftAnkleNodeIndex = 13;
    static constexpr int kRightEyeNodeIndex = 14;
    static constexpr int kLeftEyeNodeIndex = 15;
    static constexpr int kRightEarNodeIndex = 16;
    static constexpr int kLeftEarNodeIndex = 17;

    // Positions within a pair, as in handBoxes, shoeBoxes, forearmLimbs and the NodePair lists.
    static constexpr int kLeftRightIndexes = 2;
    static constexpr int kLeftIndex = 0;
    static constexpr int kRightIndex = 1;

    using NodePair = std::array<const PoseNode*, kLeftRightIndexes>;

    // A joint keeps its place even when it was not found; isDetected tells, so test it before
    // using the point.
    std::array<PoseNode, nodeNumber> nodes;

    // What PoseUtils::PopulatePose measures; boxes that cannot be told are missing.
    bool populated = false;
    // 0 until measured, so test populated before dividing by it.
    double pixelsPerInch = 0;
    double pixelsPerInchForCore = 0;  // by the shoulders alone
    std::optional<cv::Rect2d> rawBox; // around the detected nodes
    std::optional<cv::Rect2d> estBox; // the whole body, with head and feet guessed if need be
    std::optional<cv::Rect2d> extBox; // the body with a margin, nothing guessed
    std::optional<cv::Rect2d> headBox;
    std::vector<cv::Point2d> bodyBox; // outline of the torso, or empty
    // Either side can be missing on its own.
    std::array<std::optional<cv::Rect2d>, kLeftRightIndexes> handBoxes;
    std::array<std::optional<cv::Rect2d>, kLeftRightIndexes> shoeBoxes;
    std::array<Line, kLeftRightIndexes> forearmLimbs; // from elbow to wrist

    // These return references into nodes: they show later changes and are valid only as long as
    // the pose.
    const PoseNode& Nose() const { return nodes[kNoseNodeIndex]; }
    const PoseNode& Chest() const { return nodes[kChestNodeIndex]; }
    const PoseNode& RightShoulder() const { return nodes[kRightShoulderNodeIndex]; }
    const PoseNode& RightElbow() const { return nodes[kRightElbowNodeIndex]; }
    const PoseNode& RightWrist() const { return nodes[kRightWristNodeIndex]; }
    const PoseNode& LeftShoulder() const { return nodes[kLeftShoulderNodeIndex]; }
    const PoseNode& LeftElbow() const { return nodes[kLeftElbowNodeIndex]; }
    const PoseNode& LeftWrist() const { return nodes[kLeftWristNodeIndex]; }
    const PoseNode& RightHip() const { return nodes[kRightHipNodeIndex]; }
    const PoseNode& RightKnee() const { return nodes[kRightKneeNodeIndex]; }
    const PoseNode& RightAnkle() const { return nodes[kRightAnkleNodeIndex]; }
    const PoseNode& LeftHip() const { return nodes[kLeftHipNodeIndex]; }
    const PoseNode& LeftKnee() const { return nodes[kLeftKneeNodeIndex]; }
    const PoseNode& LeftAnkle() const { return nodes[kLeftAnkleNodeIndex]; }
    const PoseNode& RightEye() const { return nodes[kRightEyeNodeIndex]; }
    const PoseNode& LeftEye() const { return nodes[kLeftEyeNodeIndex]; }
    const PoseNode& RightEar() const { return nodes[kRightEarNodeIndex]; }
    const PoseNode& LeftEar() const { return nodes[kLeftEarNodeIndex]; }

    // The lists hold pointers into this pose; they dangle once it is gone, and a copied pose needs
    // lists of its own.
    NodePair ShoulderList() const { return {&LeftShoulder(), &RightShoulder()}; }
    NodePair ElbowList() const { return {&LeftElbow(), &RightElbow()}; }
    NodePair WristList() const { return {&LeftWrist(), &RightWrist()}; }
    NodePair HipList() const { return {&LeftHip(), &RightHip()}; }
    NodePair KneeList() const { return {&LeftKnee(), &RightKnee()}; }
    NodePair AnkleList() const { return {&LeftAnkle(), &RightAnkle()}; }
    NodePair EyeList() const { return {&LeftEye(), &RightEye()}; }
    NodePair EarList() const { return {&LeftEar(), &RightEar()}; }

    // Empty if not yet measured or not to be told, so test it before use.
    const std::optional<cv::Rect2d>& LeftHandBox() const { return handBoxes[kLeftIndex]; }
    const std::optional<cv::Rect2d>& RightHandBox() const { return handBoxes[kRightIndex]; }
    const Line& LeftForearmLine() const { return forearmLimbs[kLeftIndex]; }
    const Line& RightForearmLine() const { return forearmLimbs[kRightIndex]; }

    // One hip alone gives nothing rather than a guess.
    std::optional<cv::Point2d> HipCenter() const; // if both hips are detected
    int ValidNodeCount() const;

    Pose Clone() const; // the nodes alone, nothing measured
};
