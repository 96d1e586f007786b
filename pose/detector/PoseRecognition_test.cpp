// The real network on real pictures: photos, and players that are drawn at known places.
#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/camera/virtualplayer/Room.h"
#include "engine/camera/virtualplayer/VirtualPlayer.h"
#include "engine/nn/TensorFlowNetwork.h"
#include "engine/render/Image.h"
#include "engine/testing/TestWorld.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/detector/TarnPoseDetector.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/networks/FileUtils.h"

#include <gtest/gtest.h>
#include <opencv2/core.hpp>

using virtualplayer::VirtualPlayer;

// Holds a detector that is loaded anew for each test. The nodes found are compared with places
// known beforehand, and errors are shares of the picture's height, so a tolerance doesn't depend
// on the number of pixels.
class PoseRecognition : public testing::Test {
protected:
    // Positions are shares of the picture.
    using Places = std::vector<std::pair<int, glm::vec2>>;

    PoseResult Detect(const Image& picture) {
        // Wraps the bytes of the picture without copying them, so the frame must not outlive it.
        // The matrix wants a pointer to mutable bytes, hence the cast. Four channels per pixel and
        // rows without gaps are assumed.
        cv::Mat frame(
            picture.size().y, picture.size().x, CV_8UC4, const_cast<std::uint8_t*>(picture.bytes().data()));
        return PoseUtils::PoseDetectionInRoi(frame, detector);
    }

    // How far off the worst node is of the pose that fits best, as a share of the picture's height.
    static double LargestError(const PoseResult& result, const Image& picture, const Places& places) {
        // Stays at 1 if there are no poses, which is beyond the tolerance of every test here.
        double smallest = 1;
        for (const std::shared_ptr<Pose>& pose : result.poses) {
            // All nodes have to fit on the same body: a good wrist of one pose can't make up for a
            // bad nose of another.
            double largest = 0;
            for (const auto& [nodeIndex, place] : places) {
                const PoseNode& node = pose->nodes[nodeIndex];
                const glm::vec2 way = node.ToVector2() - place * glm::vec2(picture.size());
                // A node that wasn't detected counts as a whole picture height off. Sideways
                // errors are divided by the height too: 36 pixels in a picture of 1280 by 720 are
                // 0.05.
                largest =
                    std::max(largest, node.isDetected ? double(glm::length(way)) / picture.size().y : 1.0);
            }
            smallest = std::min(smallest, largest);
        }
        return smallest;
    }

    // Comes before the detector, so it is there when the detector is made and outlives it.
    TestWorld world;
    TarnPoseDetector detector {{256, 144}, ProcessorType::GPU, "mnv1_fuse3_256p", false};
};

TEST_F(PoseRecognition, FindsPeopleOnPhotos) {
    const std::filesystem::path photos = "/usr/share/doc/opencv-doc/examples/data";
    if (!exists(photos / "messi5.jpg"))
        GTEST_SKIP() << "The photos of the package opencv-doc are not installed";

    const Image footballer = Image::Load(photos / "messi5.jpg");
    // Left and right are the person's own: the right wrist, at 0.195, is to the left of the nose,
    // at 0.454.
    EXPECT_LT(LargestError(Detect(footballer), footballer,
                  {{Pose::kNoseNodeIndex, {0.454, 0.345}}, {Pose::kRightWristNodeIndex, {0.195, 0.305}},
                      {Pose::kLeftWristNodeIndex, {0.633, 0.48}}, {Pose::kLeftHipNodeIndex, {0.534, 0.667}},
                      {Pose::kRightAnkleNodeIndex, {0.515, 0.91}}}),
        0.08);

    const Image two = Image::Load(photos / "basketball1.png");
    // One run serves both checks below. The two noses are 0.65 of the width apart, so one and the
    // same pose can't pass both.
    const PoseResult result = Detect(two);
    EXPECT_LT(LargestError(result, two,
                  {{Pose::kNoseNodeIndex, {0.148, 0.238}}, {Pose::kRightShoulderNodeIndex, {0.078, 0.33}},
                      {Pose::kLeftWristNodeIndex, {0.235, 0.35}}, {Pose::kRightHipNodeIndex, {0.11, 0.585}},
                      {Pose::kLeftAnkleNodeIndex, {0.187, 0.915}}}),
        0.08);
    EXPECT_LT(LargestError(result, two,
                  {{Pose::kNoseNodeIndex, {0.8, 0.195}}, {Pose::kChestNodeIndex, {0.89, 0.355}}}),
        0.08);
}

TEST_F(PoseRecognition, FindsTwoPlayersAndNobodyInAnEmptyRoom) {
    const Image room = virtualplayer::PaintRoom({}, {1280, 720});
    // The same room without figures has to give nothing, so that the poses found later come from
    // the players.
    EXPECT_TRUE(Detect(room).poses.empty());

    std::array players {
        VirtualPlayer(virtualplayer::looks[0], -0.8f), VirtualPlayer(virtualplayer::looks[3], 0.8f)};
    players[0].Reach(virtualplayer::Side::Left, {0.45f, 0.3f});
    players[1].Reach(virtualplayer::Side::Right, {0.6f, 0.25f});
    Image picture = room;
    virtualplayer::FigurePainter painter;
    for (VirtualPlayer& player : players) {
        // Two seconds in steps of a 30th, so that the arms have time to move before the figure is
        // painted.
        for (int i = 0; i < 60; ++i)
            player.Step(1 / 30.0f);
        painter.Draw(picture, {}, player.figure());
    }

    const PoseResult result = Detect(picture);
    // Exactly two: a body that fell into two poses would fail here, even if one of them fitted
    // well.
    EXPECT_EQ(result.poses.size(), 2u);
    for (const VirtualPlayer& player : players) {
        // The key points are shares of the picture and have indexes of their own, so each is
        // paired with its node type by hand.
        const std::array<glm::vec2, 17> points = player.KeyPoints();
        EXPECT_LT(LargestError(result, picture,
                      {{Pose::kNoseNodeIndex, points[0]}, {Pose::kLeftShoulderNodeIndex, points[5]},
                          {Pose::kLeftWristNodeIndex, points[9]}, {Pose::kRightWristNodeIndex, points[10]},
                          {Pose::kRightHipNodeIndex, points[12]}, {Pose::kLeftKneeNodeIndex, points[13]},
                          {Pose::kRightAnkleNodeIndex, points[16]}}),
            0.04);
    }
}

// Installed under the wrong name, for example.
TEST(TarnPoseDetector, RefusesOtherNetworks) {
    TestWorld world;
    // Ignores the bytes of the model that was asked for and loads a ball detector, so the name
    // says one thing and the network another. The constructor has to notice and throw.
    ReplaceNetworkMaker([](std::vector<std::uint8_t>, const NetworkOptions& options) {
        return std::make_unique<TensorFlowNetwork>(
            FileUtils::LoadFile("mlModels/ball_detector.tflite"), options);
    });
    EXPECT_THROW(
        TarnPoseDetector({256, 144}, ProcessorType::GPU, "mnv1_fuse3_256p", false), std::runtime_error);
}

// Players trade places before the camera, and each slot goes on with whoever stands on its side.
TEST(PlayerSlots, BelongToASideOfThePicture) {
    TestWorld world;
    world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(512, 288))});
    VirtualPlayers& players = world.services.Get<VirtualPlayers>();
    players.SetCount(2);
    SceneObject& object = ActiveScene().Add("Detection");
    const Ref<CameraFrameProvider> provider = object.Add<CameraFrameProvider>();
    const Ref<CvDetectionManager> manager = object.Add<CvDetectionManager>([&](CvDetectionManager& added) {
        added.cameraFrameProvider = provider;
        added.numOfPlayers = 2;
    });
    std::optional<PoseDetection> detection;
    manager->capturePoseDetection.Subscribe(
        *manager, [&](const PoseDetection& latest) { detection = latest; });

    // As players see themselves: as in a mirror.
    const auto expectInSlots = [&](int left, int right) {
        // Takes the players expected in slots 0 and 1. The old detection is dropped before the
        // wait, which would otherwise end on it at once.
        manager->detectPose = true;
        detection.reset();
        world.Step(0.04f);
        // A failed ASSERT leaves only this lambda; the test itself goes on.
        ASSERT_TRUE(world.StepUntil([&] { return detection.has_value(); }));
        for (const auto& [slot, player] : {std::pair(0, left), std::pair(1, right)}) {
            ASSERT_TRUE(detection->GetPlayerPose(slot)) << slot;
            const float nose = detection->GetPlayerPose(slot)->pose->Nose().ToVector2().x;
            // The frame is mirrored against the players' own coordinates: a nose at 0.3 is
            // expected at 0.7 of the frame's width.
            EXPECT_NEAR(nose / detection->frameSize.x, 1 - players[player].KeyPoints()[0].x, 0.03) << slot;
        }
        manager->detectPose = false;
    };
    world.Step(0.04f);
    expectInSlots(0, 1);
    players[0].StepTo(-0.8f);
    players[1].StepTo(0.8f);
    // Six seconds in all, for both to arrive.
    for (int i = 0; i < 60; ++i)
        world.Step(0.1f);
    // Slot 0 now holds player 1: a slot is bound to the side, not to the person.
    expectInSlots(1, 0);
}
