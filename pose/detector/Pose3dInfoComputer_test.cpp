/*
 * Feeds hand-made poses to the computer and checks the depths it writes back into them. The frame
 * is 1080 pixels wide, which makes the focal length 1500 pixels, and (540, 300) is its middle.
 */
#include "pose/detector/Pose3dInfoComputer.h"

#include <gtest/gtest.h>

// The pose is the only entry and so belongs to player 0, the one the computers here are made for.
static PoseDetection DetectionWith(const std::shared_ptr<Pose>& pose, double frameTime) {
    return {.playerPoseByPlayerIndex = {PlayerPose {pose, frameTime, 0}}, .frameSize = {1080, 600}};
}

TEST(Pose3dInfoComputer, ArmsReachTowardsTheCamera) {
    const auto pose = std::make_shared<Pose>();
    pose->pixelsPerInchForCore = 5;
    pose->nodes[Pose::kLeftElbowNodeIndex] = {.x = 540, .y = 300, .z = 3000, .isDetected = true};
    pose->nodes[Pose::kLeftWristNodeIndex] = {.x = 540, .y = 300, .isDetected = true};
    Pose3dInfoComputer computer(0);
    computer.ReceiveNewPoseDetection(DetectionWith(pose, 1));

    // 5 pixels per inch are about 196.85 per metre, and 1500 * 1500 / 196.85 is 11430.
    EXPECT_NEAR(pose->Chest().z, 11430, 1); // 7.62 m
    EXPECT_EQ(pose->LeftElbow().z, 3000);   // its shoulder isn't seen
    // The wrist lies on the same central ray as the elbow, so the whole forearm of 9.5 inches,
    // 0.2413 m, points at the camera.
    EXPECT_NEAR(pose->LeftWrist().z, 3000 - 0.2413 * 1500, 0.1);

    // Where the arm is too short to reach the line of sight, its nearest point counts.
    pose->nodes[Pose::kLeftWristNodeIndex].x = 1080;
    computer.ReceiveNewPoseDetection(DetectionWith(pose, 1.5));
    // The wrist's ray now leaves the middle by 540 pixels. The elbow is 2 m away, and the ray's
    // nearest point to it has the depth 2 / (1 + slope * slope) in metres.
    const float slope = 540 / 1500.0f;
    EXPECT_NEAR(pose->LeftWrist().z, 3000 / (1 + slope * slope), 0.1);
}

TEST(Pose3dInfoComputer, WithoutARecentSizeThereIsNoDepth) {
    const auto measured = std::make_shared<Pose>();
    measured->pixelsPerInchForCore = 5;
    const auto later = std::make_shared<Pose>();
    Pose3dInfoComputer computer(0);
    computer.ReceiveNewPoseDetection(DetectionWith(measured, 1));
    // This pose brings no size of its own; the one from 0.9 seconds before is still within the
    // window of one second.
    computer.ReceiveNewPoseDetection(DetectionWith(later, 1.9));
    EXPECT_GT(later->Chest().z, 0);
    const auto tooLate = std::make_shared<Pose>();
    // By now that size is 1.1 seconds old and has dropped out.
    computer.ReceiveNewPoseDetection(DetectionWith(tooLate, 2.1));
    EXPECT_EQ(tooLate->Chest().z, 0);
}
