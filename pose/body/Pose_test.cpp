/*
 * Checks what a copied pose keeps, when there is a hip center, how a transform rounds, and how a
 * detection tells its slots apart.
 */
#include "pose/body/PoseDetection.h"

#include <gtest/gtest.h>
#include <opencv2/core.hpp>

TEST(Pose, KeepsNodesAloneInCopies) {
    Pose pose;
    EXPECT_EQ(pose.ValidNodeCount(), 0);
    pose.nodes[Pose::kLeftWristNodeIndex] = {.x = 3, .y = 4, .z = 1.5f, .uniqueId = 7, .isDetected = true};
    pose.pixelsPerInch = 2;
    pose.headBox = cv::Rect2d(1, 2, 3, 4);

    const Pose copy = pose.Clone();
    // The depth of 1.5 is gone, while position and id stay. Scale and boxes start afresh, so a
    // copy has to be populated again before they are used.
    EXPECT_EQ(copy.WristList()[Pose::kLeftIndex]->ToVector3(), glm::vec3(3, 4, 0));
    EXPECT_EQ(copy.LeftWrist().uniqueId, 7);
    EXPECT_EQ(copy.ValidNodeCount(), 1);
    EXPECT_EQ(copy.pixelsPerInch, 0);
    EXPECT_FALSE(copy.headBox);
}

TEST(Pose, HasAHipCenterOnlyBetweenTwoHips) {
    Pose pose;
    pose.nodes[Pose::kLeftHipNodeIndex] = {.x = 10, .y = 20, .isDetected = true};
    EXPECT_FALSE(pose.HipCenter());
    pose.nodes[Pose::kRightHipNodeIndex] = {.x = 5, .y = 20, .isDetected = true};
    EXPECT_EQ(*pose.HipCenter(), cv::Point2d(7.5, 20));
}

TEST(Pose, TransformedNodesLoseFractions) {
    PoseNode node {.x = 10, .y = 20};
    // The matrix only shifts: 10 + 0.9 is cut to 10, and 20 - 0.9 = 19.1 to 19.
    node.ApplyTransform((cv::Mat_<double>(2, 3) << 1, 0, 0.9, 0, 1, -0.9));
    EXPECT_EQ(node.ToVector2(), glm::vec2(10, 19));
}

TEST(PoseDetection, KnowsWhichPlayersWereSeen) {
    PoseDetection detection;
    EXPECT_EQ(detection.GetPlayerPose(0), nullptr);
    // Slot 0 exists but is empty, slot 1 has a pose, and 3 is past the end.
    detection.playerPoseByPlayerIndex = {std::nullopt, PlayerPose {std::make_shared<Pose>(), 2.5, 1}};
    EXPECT_EQ(detection.GetPlayerPose(0), nullptr);
    EXPECT_EQ(detection.GetPlayerPose(1)->frameTime, 2.5);
    EXPECT_EQ(detection.GetPlayerPose(3), nullptr);
    EXPECT_THROW(detection.GetPlayerPose(-1), std::out_of_range);
}
