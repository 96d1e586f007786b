/*
 * Runs the hand network on a painted player whose joints are known, and checks that the hands are
 * found where the arms end. The fixture paints the picture, fills a pose from the player's key
 * points and collects what the engine announces; Detect runs one round for both hands. Other tests
 * call the detector or its decoding directly, or go through the whole stage.
 */
#include "engine/camera/virtualplayer/Room.h"
#include "engine/ui/UIImage.h"
#include "pose/body/PoseUtils.h"
#include "pose/hand/HandPoseDetectionEngine.h"
#include "pose/hand/HandPoseDetector.h"
#include "pose/testing/TestStage.h"

#include <gmock/gmock.h>
#include <opencv2/core.hpp>

using virtualplayer::Side;

// The real hand network, and a player with both arms in the air.
class HandPoseTest : public testing::Test {
protected:
    HandPoseTest() {
        virtualplayer::VirtualPlayer player(virtualplayer::looks[0]);
        player.Reach(Side::Left, {0.65f, 0.15f});
        player.Reach(Side::Right, {0.35f, 0.3f});
        // Two seconds in small steps, so that the arms have time to get up before the picture is
        // painted.
        for (int i = 0; i < 60; ++i)
            player.Step(1 / 30.0f);
        virtualplayer::FigurePainter().Draw(picture, {}, player.figure());

        const auto points = player.KeyPoints();
        for (const auto& [nodeIndex, pointIndex] :
            {std::pair(Pose::kLeftElbowNodeIndex, 7), std::pair(Pose::kRightElbowNodeIndex, 8),
                std::pair(Pose::kLeftWristNodeIndex, 9), std::pair(Pose::kRightWristNodeIndex, 10)}) {
            PoseNode& node = pose->nodes[nodeIndex];
            // Key points are fractions of the picture: (0.5, 0.5) becomes (640, 360).
            node.x = int(points[pointIndex].x * 1280);
            node.y = int(points[pointIndex].y * 720);
            node.isDetected = true;
        }
        // Comes after the nodes are set, as it works from them. The hand boxes that the detector
        // needs come from here.
        PoseUtils::PopulatePose(*pose);
        detection.playerPoseByPlayerIndex = {PlayerPose {pose, 1, 0}};
        // Uses the picture's bytes without a copy; the picture is a member, so it lasts as long as
        // the detection.
        detection.frame = std::make_shared<cv::Mat>(720, 1280, CV_8UC4, picture.bytes().data());
        engine.captureHandPoseDetection.Subscribe(
            engine, [this](const HandPoseDetection& hand) { hands.push_back(hand); });
    }

    void Detect() {
        hands.clear();
        engine.Process(detection, {0, 1}, true);
        engine.Process(detection, {0, 1}, true); // not while it is at work
        // The results are raised on the main thread, one right after the other, so waiting for the
        // first is enough to have both.
        ASSERT_TRUE(world.StepUntil([&] { return !hands.empty(); }));
        ASSERT_EQ(hands.size(), 2u);
        EXPECT_EQ(hands[0].handIndex, 0);
        EXPECT_EQ(hands[1].handIndex, 1);
    }

    TestWorld world;
    // Painted before the constructor's body runs, which then draws the player into it.
    Image picture = virtualplayer::PaintRoom({}, {1280, 720});
    std::shared_ptr<Pose> pose = std::make_shared<Pose>();
    PoseDetection detection;
    HandPoseDetectionEngine engine {false};
    std::vector<HandPoseDetection> hands;
};

TEST_F(HandPoseTest, FingersGoOnWhereTheForearmEnds) {
    Detect();
    for (const HandPoseDetection& hand : hands) {
        ASSERT_TRUE(hand.handPose);
        EXPECT_GT(hand.handPose->score, 0.3);
        EXPECT_FALSE(hand.debugImage.empty());
        const cv::Point2d elbow = pose->ElbowList()[hand.handIndex]->ToPoint();
        const cv::Point2d wrist = pose->WristList()[hand.handIndex]->ToPoint();
        // Of length 1, so that the products below are in pixels: dot is how far the finger reaches
        // along the forearm, cross how far it strays sideways. With (0, -1) and a finger at (5,
        // -40) they are 40 and -5.
        const cv::Point2d forearm = (wrist - elbow) / cv::norm(wrist - elbow);
        EXPECT_LT(cv::norm(hand.handPose->nodes[0].ToPoint() - wrist), 15);
        // The tip of the third finger, counting the thumb: its nodes are 9 to 12.
        const cv::Point2d middleFinger = hand.handPose->nodes[12].ToPoint() - wrist;
        EXPECT_GT(middleFinger.dot(forearm), 25);
        EXPECT_LT(std::abs(middleFinger.cross(forearm)), 15);
    }
}

TEST_F(HandPoseTest, AHandWithoutAForearmDoesNotDisturbTheOther) {
    // The hand box stays, so it is the missing elbow alone that stops the left hand.
    pose->nodes[Pose::kLeftElbowNodeIndex].isDetected = false;
    Detect();
    EXPECT_FALSE(hands[0].handPose);
    EXPECT_TRUE(hands[1].handPose);

    // The copy also makes the elbow detected again, so this time it is the forearm of length 0
    // that counts.
    pose->nodes[Pose::kLeftElbowNodeIndex] = pose->nodes[Pose::kLeftWristNodeIndex]; // points at the camera
    Detect();
    EXPECT_FALSE(hands[0].handPose);
    EXPECT_TRUE(hands[1].handPose);

    // Without a first player there is nothing to find, and the calls just have to return.
    detection.playerPoseByPlayerIndex = {std::nullopt};
    engine.Process(detection, {0, 1}, true);
    detection.frame = nullptr;
    engine.Process(detection, {0, 1}, true);
}

TEST_F(HandPoseTest, TheFrameStaysAsItIs) {
    cv::Mat frame(100, 100, CV_8UC4);
    cv::randu(frame, 0, 255);
    const cv::Mat before = frame.clone();
    // 2.5 times 40 is 100, centred on (50, 50). The wrist and elbow are still those of the large
    // picture, but they give just the direction.
    pose->handBoxes[0] = cv::Rect2d(30, 30, 40, 40); // the region around it is just this frame
    // A pose must be found even in this noise, since nothing is drawn without one.
    EXPECT_TRUE(HandPoseDetector(false).DetectHandPose(frame, *pose, 0, true).handPose);
    EXPECT_EQ(cv::norm(frame, before), 0);
}

TEST(MediaPipeHandLandmarkDetector, ReadsNodesWithAndWithoutDepth) {
    // Three values for each of 21 nodes, where 255 stands for the full width or height: 51 of 255
    // is a fifth, so 10 of 50. The depth is 127.5 / 255 = 0.5.
    std::array<float, 63> values {255, 51, 127.5f, 25.5f};
    HandPose hand = MediaPipeHandLandmarkDetector::DecodeLandmark(values, 0.7f, {100, 50});
    EXPECT_FLOAT_EQ(hand.score, 0.7f);
    EXPECT_EQ(hand.nodes[0].ToVector3(), glm::vec3(100, 10, 0.5f));
    EXPECT_EQ(hand.nodes[1].ToVector3(), glm::vec3(10, 0, 0));
    // With 42 values there are two for each node, so the third, a depth before, is now the x of
    // node 1: half of 100.
    hand = MediaPipeHandLandmarkDetector::DecodeLandmark(std::span(values).first(42), 1, {100, 50});
    EXPECT_EQ(hand.nodes[0].ToVector3(), glm::vec3(100, 10, 0));
    EXPECT_EQ(hand.nodes[1].ToVector3(), glm::vec3(50, 5, 0));
}

class HandDebugImages : public TestStage {};

TEST_F(HandDebugImages, ShowWhatTheNetworkSees) {
    manager->leftHandDebugImage = ActiveScene().Add("Left").Add<UIImage>();
    manager->rightHandDebugImage = ActiveScene().Add("Right").Add<UIImage>();
    // The left hand has an image as well but is not asked for, so its image has to stay empty.
    manager->detectRightHandPose = true;
    Play(0.1f);
    // The network may need longer than the time played so far.
    EXPECT_TRUE(world.StepUntil([&] { return bool(manager->rightHandDebugImage->picture); }));
    EXPECT_FALSE(manager->leftHandDebugImage->picture);
}
