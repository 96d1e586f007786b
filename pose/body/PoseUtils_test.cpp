/*
 * Checks the measures on bodies whose scale is known beforehand, so that the expected boxes can be
 * worked out from inches and pixels per inch. Detect places single nodes for the bodies that are
 * only partly seen. The last tests cover shared helpers: cutting out regions, statistics and
 * stepping through an enumeration.
 */
#include "pose/body/PoseUtils.h"

#include "engine/testing/TestWorld.h"
#include "pose/common/BasicUtils.h"
#include "pose/common/Extensions.h"
#include "pose/networks/ProcessorType.h"
#include "pose/testing/TestPoses.h"

#include <opencv2/core.hpp>

// Replaces the whole node, so depth, confidence and id go back to their defaults.
static void Detect(Pose& pose, int nodeIndex, cv::Point place) {
    pose.nodes[nodeIndex] = {.x = place.x, .y = place.y, .isDetected = true};
}

TEST(PoseUtils, MeasuresAWholeBody) {
    const std::shared_ptr<Pose> pose = StandingPose({200, 100}, 10);
    EXPECT_NEAR(pose->pixelsPerInch, 10, 0.1);
    EXPECT_NEAR(pose->pixelsPerInchForCore, 10, 1e-6);
    // From 125 to 275 is 7.5 inches to either side of the chest at 200. The bottom, -6 + 710 =
    // 704, is the ankle row at which the shoe box below starts.
    EXPECT_EQ(pose->rawBox, cv::Rect2d(125, -6, 150, 710));
    EXPECT_EQ(pose->bodyBox.size(), 5u);
    EXPECT_EQ(pose->estBox, pose->extBox); // nothing had to be guessed
    EXPECT_EQ(pose->LeftForearmLine().pt2, cv::Point2d(275, 325));

    const double scale = pose->pixelsPerInch;
    EXPECT_EQ(pose->headBox, cv::Rect2d(200 - 4 * scale, 10 - 6 * scale, 8 * scale, 10 * scale));
    EXPECT_EQ(pose->shoeBoxes[Pose::kRightIndex], cv::Rect2d(150 - 3 * scale, 704, 6 * scale, 5 * scale));
    const cv::Rect2d hand = *pose->RightHandBox();
    EXPECT_NEAR(hand.width, 7.5 * scale, 1e-6);
    // The forearm is 10.2 inches, or 102 pixels, so the centre of the hand lies 34 pixels below
    // the wrist at row 325.
    EXPECT_NEAR(hand.y + hand.height / 2, 325 + 102 / 3.0, 0.5); // on from the wrist
}

TEST(PoseUtils, TakesTheScaleFromNeitherTheLongestNorTheShortLimbs) {
    Pose pose;
    Detect(pose, Pose::kChestNodeIndex, {0, 0});
    // A chest alone completes no limb, and the one limb that follows is still too little for a
    // scale.
    EXPECT_EQ(PoseUtils::ComputePixelsPerInch(pose), 0);
    Detect(pose, Pose::kRightShoulderNodeIndex, {-75, 0}); // 10 pixels per inch
    EXPECT_EQ(PoseUtils::ComputePixelsPerInch(pose), 0);
    // Of the two values 10 and 6, the larger is kept: a quarter of two rounds down to 0, so
    // nothing is dropped at the top.
    Detect(pose, Pose::kLeftShoulderNodeIndex, {45, 0}); // 6
    EXPECT_NEAR(PoseUtils::ComputePixelsPerInch(pose), 10, 1e-6);
    Detect(pose, Pose::kNoseNodeIndex, {0, -72});     // 8
    // Four values are the first case in which the longest is dropped: 10 goes, 8 counts, and 6 and
    // 4 are the shorter half.
    Detect(pose, Pose::kRightHipNodeIndex, {0, 101}); // 4
    EXPECT_NEAR(PoseUtils::ComputePixelsPerInch(pose), 8, 0.01);
    // The core scale is a plain mean of the shoulders, (10 + 6) / 2.
    EXPECT_NEAR(PoseUtils::ComputePixelsPerInchForCore(pose), 8, 1e-6);
}

TEST(PoseUtils, GuessesHeadAndFeetOnlyWhenAsked) {
    Pose pose = *StandingPose({200, 100}, 1);
    for (const int index : {Pose::kNoseNodeIndex, Pose::kLeftAnkleNodeIndex, Pose::kRightAnkleNodeIndex})
        pose.nodes[index] = {};
    PoseUtils::PopulatePose(pose);
    const double scale = pose.pixelsPerInch;
    EXPECT_FALSE(pose.headBox);
    // Without a guess the box ends a margin of 3 inches below the lowest node seen.
    EXPECT_LT(pose.extBox->br().y, 150);
    // The hips are at row 125, and the guess goes 33 inches down from there.
    EXPECT_NEAR(pose.estBox->br().y, 125 + 33 * scale, 1e-6);
    // The top is whichever is higher: the guess above the chest or the raw box with its margin.
    EXPECT_NEAR(pose.estBox->y, std::min(100 - 11 * scale, pose.rawBox->y - 3 * scale), 1e-6);

    // Without hips, from the chest.
    pose.nodes[Pose::kLeftHipNodeIndex] = {};
    // One missing hip is enough to leave no hip center, so the guess starts at the chest in row
    // 100.
    PoseUtils::PopulatePose(pose);
    EXPECT_NEAR(pose.estBox->br().y, 100 + 56 * pose.pixelsPerInch, 1e-6);
}

TEST(PoseUtils, ForearmAloneHasAHandAsLongAsAThirdOfIt) {
    Pose pose;
    Detect(pose, Pose::kLeftElbowNodeIndex, {100, 100});
    Detect(pose, Pose::kLeftWristNodeIndex, {130, 100});
    PoseUtils::PopulatePose(pose);
    // The forearm is the only complete limb, and a single value gives no scale.
    EXPECT_EQ(pose.pixelsPerInch, 0);
    EXPECT_EQ(pose.estBox, pose.rawBox);
    // The centre is at 140, a third of the forearm past the wrist, and half the side is 10, so the
    // box starts at 130.
    EXPECT_NEAR(pose.LeftHandBox()->x, 130, 1e-9);
    EXPECT_NEAR(pose.LeftHandBox()->width, 20, 1e-9);
    EXPECT_FALSE(pose.RightHandBox());
}

TEST(PoseUtils, PicksOnePose) {
    const PoseUtils::Poses poses {StandingPose({300, 100}, 1), StandingPose({340, 100}, 2)};
    EXPECT_EQ(PoseUtils::PickCenterPose(poses, 640), poses[0]); // both are 20 away
    // A pose without a detected chest or nose is no candidate, even when it is the only one.
    EXPECT_EQ(PoseUtils::PickCenterPose({std::make_shared<Pose>()}, 640), nullptr);
    EXPECT_EQ(PoseUtils::PickClosestPose(poses), poses[1]);
    EXPECT_EQ(PoseUtils::PickClosestPose({}), nullptr);
}

TEST(PoseUtils, ScalesNodesToEvenPixels) {
    std::array<PoseNode, 2> nodes {PoseNode {.x = 5, .y = 7}, PoseNode {.x = -3, .y = 8}};
    // The halves go to the even neighbour: 2.5 to 2, 3.5 to 4 and -1.5 to -2.
    PoseUtils::ScaleNodes(nodes, 0.5f, 0.5f);
    EXPECT_EQ(nodes[0].ToVector2(), glm::vec2(2, 4));
    EXPECT_EQ(nodes[1].ToVector2(), glm::vec2(-2, 4));
}

TEST(BasicUtils, FillsRegionsOutsideOfTheFrameWithBlack) {
    LogRecorder log;
    cv::Mat frame(10, 10, CV_8UC4, cv::Scalar(9, 9, 9, 9));
    // The region covers columns -3 to 2 and rows 5 to 14 of the frame. So its first three columns
    // and its rows from 5 on lie outside and stay black.
    const cv::Mat roi = BasicUtils::GetRoiWithPadding(frame, {-3, 5, 6, 10});
    ASSERT_EQ(roi.size(), cv::Size(6, 10));
    EXPECT_EQ(roi.at<cv::Vec4b>(4, 2), cv::Vec4b());
    EXPECT_EQ(roi.at<cv::Vec4b>(4, 3), cv::Vec4b(9, 9, 9, 9));
    EXPECT_EQ(roi.at<cv::Vec4b>(5, 3), cv::Vec4b());
    // The same data pointer shows that the whole frame is handed back without a copy.
    EXPECT_EQ(BasicUtils::GetRoiWithPadding(frame, {0, 0, 10, 10}).data, frame.data);
    // countNonZero takes a single channel, hence the reshape.
    EXPECT_EQ(cv::countNonZero(BasicUtils::GetRoiWithPadding(frame, {50, 50, 2, 2}).reshape(1)), 0);

    EXPECT_TRUE(BasicUtils::GetRoiWithPadding(frame, {5, 5, 0, 3}).empty());
    EXPECT_EQ(log.TakeErrors(), std::vector<std::string> {"Invalid roi"});
}

TEST(BasicUtils, Statistics) {
    const std::vector<double> values {1, 2, 6};
    EXPECT_EQ(BasicUtils::Average(values), 3);
    // The mean is 3, and the squares 4 + 1 + 9 = 14 are divided by 2.
    EXPECT_EQ(BasicUtils::Variance(values), 7);
    EXPECT_EQ(BasicUtils::Average({}), 0);
    EXPECT_EQ(BasicUtils::Variance(std::span(values).first(1)), 0);
    // Even a sigma of 0 gives a number, thanks to the small addend in the divisor.
    EXPECT_EQ(BasicUtils::Gaussian(0, 0), 1);
    EXPECT_NEAR(BasicUtils::Gaussian(2, 1), std::exp(-2), 1e-6);
}

TEST(Extensions, GoesRoundAnEnumeration) {
    EXPECT_EQ(Extensions::Next(ProcessorType::NNAPI), ProcessorType::CPU);
    EXPECT_EQ(Extensions::Next(ProcessorType::CPU), ProcessorType::GPU);
}
