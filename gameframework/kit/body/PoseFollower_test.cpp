// A player's body in the scene, and what is made of it.
#include "gameframework/kit/body/PoseFollower.h"

#include "engine/physics/CircleCollider.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/ARInputConfig.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/kit/body/FollowPose.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/kit/body/PoseBox.h"
#include "gameframework/kit/body/PoseExtensionNode.h"
#include "gameframework/kit/body/PoseFirstDifferenceHelper.h"
#include "gameframework/kit/body/PoseFollowerNode.h"
#include "gameframework/kit/body/PoseVisualizer.h"
#include "gameframework/kit/body/PoseWeightedNode.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

using Part = CustomLabel::Key;

// Sets up a player in a world without a camera: the tests raise detections by hand on the manager
// that the player listens to, then look at the nodes or at what is built on them.
class Followed : public testing::Test {
protected:
    Followed() {
        SceneObject& detection = ActiveScene().Add("Detection");
        manager = detection.Add<CvDetectionManager>();
        frame = UIRectangle::On(ActiveScene().Add("Frame"));
        // As wide to high as the 256 by 144 frame, so one world unit is 72 pixels on both axes.
        frame->SetSize({32.0f / 9, 2});
        player = PlayerTemplate().Instantiate();
        player->cvDetectionManager = manager;
        player->videoFrameTransform = frame;
        // The follower's OnStart subscribes through cvDetectionManager, so the references are set
        // before this first step.
        world.Step(0);
    }

    static PoseDetection DetectionOf(const std::shared_ptr<Pose>& pose) {
        PoseDetection detection;
        detection.frameSize = {256, 144};
        detection.playerPoseByPlayerIndex.resize(1);
        // Without a pose the list still has its one entry, but no pose in it, which stands for a
        // player who isn't seen.
        if (pose)
            detection.playerPoseByPlayerIndex[0] = PlayerPose {.pose = pose};
        return detection;
    }

    void Detect(const std::shared_ptr<Pose>& pose) { manager->capturePoseDetection.Raise(DetectionOf(pose)); }

    glm::vec2 PlaceOf(Part part) { return player->GetPoseNodeObject(part)->transform().position(); }

    // Declared first, so destroyed last, after the references to what lives in it.
    TestWorld world;
    Ref<CvDetectionManager> manager;
    Ref<UIRectangle> frame;
    Ref<PoseFollower> player;
};

TEST_F(Followed, StandsWhereThePlayerIsSeen) {
    // The chest is at pixel (128, 36), the middle of the width and a quarter of the way down, at
    // about 2 pixels per inch.
    Detect(StandingPose({128, 36}, 2));
    // (144 - 36) / 72 = 1.5 above the floor.
    EXPECT_EQ(PlaceOf(Part::Chest), glm::vec2(0, 1.5f));
    EXPECT_EQ(PlaceOf(Part::LeftShoulder), glm::vec2(15 / 72.0f, 1.5f));
    const PoseFollowerNode& chest = *player->poseNodes[Pose::kChestNodeIndex];
    // From the middle of the lower edge, the default origin: 128 / 256 - 0.5 = 0 and 1 - 36 / 144
    // = 0.75.
    EXPECT_EQ(chest.normalizedPosition, glm::vec2(0, 0.75f));
    EXPECT_NEAR(chest.poseScale, 0.5f, 0.01f);

    // The hand is beyond the wrist, and hits.
    const Ref<SceneObject> hand = player->object().FindNamed("LeftHand");
    EXPECT_LT(hand->transform().position().y, PlaceOf(Part::LeftWrist).y);
    EXPECT_EQ(hand->layer, LayerNamed("Pose"));
    EXPECT_TRUE(hand->Find<CircleCollider>());
    // The part's own label comes first and the player's last; the tag is taken from the last.
    EXPECT_EQ(hand->Find<CustomLabel>()->labels, std::vector({Part::LeftHand, Part::Player1}));
}

TEST_F(Followed, CountsFromAnyCornerOrMiddle) {
    using enum PoseFollower::NormalizedCoordinatesOrigin;
    // The point (64, 108) is (0.25, 0.75) of the frame, which TopLeft returns as it is. CenterMid
    // gives 0.25 - 0.5 and 0.5 - 0.75. The value 9 is no origin, and must give zero.
    const std::map<PoseFollower::NormalizedCoordinatesOrigin, glm::vec2> places {{TopLeft, {0.25f, 0.75f}},
        {TopMid, {-0.25f, 0.75f}}, {TopRight, {0.75f, 0.75f}}, {CenterLeft, {0.25f, -0.25f}},
        {CenterMid, {-0.25f, -0.25f}}, {CenterRight, {0.75f, -0.25f}}, {BottomLeft, {0.25f, 0.25f}},
        {BottomMid, {-0.25f, 0.25f}}, {BottomRight, {0.75f, 0.25f}},
        {PoseFollower::NormalizedCoordinatesOrigin(9), {0, 0}}};
    for (const auto& [origin, place] : places) {
        player->normalizedCoordinatesOrigin = origin;
        EXPECT_EQ(player->GetNormalizedPositionForPoseNode({64, 108}, {256, 144}), place) << int(origin);
    }
}

TEST_F(Followed, HidesWhatIsNotSeenForAWhile) {
    const std::shared_ptr<Pose> pose = StandingPose({128, 36}, 2);
    Detect(pose);
    // The same pose is raised again below, so from here on the wrist counts as unseen while the
    // rest of the body is still detected.
    pose->nodes[Pose::kLeftWristNodeIndex].isDetected = false;
    // The wrist was seen at 0 seconds. After one step it is 0.3 old and still shown; after the
    // second it is 0.6, over the timeout of 0.5.
    for (const float seconds : {0.3f, 0.3f}) {
        EXPECT_TRUE(player->GetPoseNodeObject(Part::LeftWrist)->IsActive());
        world.Step(seconds);
        Detect(pose);
    }
    world.Step(0);
    EXPECT_FALSE(player->GetPoseNodeObject(Part::LeftWrist)->IsActive());
    // Its time was renewed by the detection between the steps.
    EXPECT_TRUE(player->GetPoseNodeObject(Part::RightWrist)->IsActive());
    Detect(nullptr);
    // The whole player goes at once, with no timeout and no step in between.
    EXPECT_FALSE(player->object().IsActive());
    Detect(pose);
    EXPECT_TRUE(player->object().IsActive());
    // No body node is labelled Ball, so the result is empty and one error is logged.
    EXPECT_FALSE(player->GetPoseNodeObject(Part::Ball));
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}

TEST_F(Followed, WeighsOnlyNodesThatAreSeen) {
    const std::shared_ptr<Pose> pose = StandingPose({128, 36}, 2);
    // Cleared before the first detection, so the nose is still hidden, as the template made it.
    pose->nodes[Pose::kNoseNodeIndex].isDetected = false;
    Detect(pose);
    PoseWeightedNode& middle = ActiveScene().Add("Middle").Add<PoseWeightedNode>();
    middle.nodeConfigs = {
        {player->poseNodes[Pose::kNoseNodeIndex], 1}, {player->poseNodes[Pose::kLeftShoulderNodeIndex], 3}};
    middle.UpdatePositions();
    // The hidden nose has no say, though it has a weight: the result is the shoulder itself, not a
    // point pulled towards the nose.
    EXPECT_EQ(glm::vec2(middle.transform().position()), PlaceOf(Part::LeftShoulder));
    middle.nodeConfigs.push_back({player->poseNodes[Pose::kRightShoulderNodeIndex], 1});
    middle.UpdatePositions();
    // The shoulders are as far left as right of the middle, so weights 3 and 1 give (3x - x) / 4 =
    // x / 2.
    EXPECT_NEAR(middle.transform().position().x, PlaceOf(Part::LeftShoulder).x / 2, 1e-5f);
}

TEST_F(Followed, IsBoxedIn) {
    Detect(StandingPose({128, 36}, 2));
    PoseBox& box = ActiveScene().Add("Box").Add<PoseBox>();
    box.requireAllVertices = true;
    box.vertices = {player->GetPoseNodeObject(Part::LeftShoulder), player->GetPoseNodeObject(Part::RightHip)};
    world.Step(0);
    EXPECT_TRUE(box.IsValid());
    // The left shoulder is 15 pixels to one side of the chest and the right hip 10 to the other;
    // the padding adds 0.05 at both ends, about 0.447 in all.
    EXPECT_NEAR(box.Size().x, (15 + 10) / 72.0f + 0.1f, 1e-5f);
    EXPECT_LT(box.Size().y, 1);
    const glm::vec3 position = box.Position();

    Detect(StandingPose({100, 36}, 2));
    // Hidden after the detection, which would have shown it again.
    box.vertices[1]->SetActive(false);
    world.Step(0);
    EXPECT_FALSE(box.IsValid());
    // The player has moved, but an invalid box stays where it last fitted.
    EXPECT_EQ(box.Position(), position);
    // Now the hidden hip counts at its last place, and the box is fitted again.
    box.requireAllVertices = false;
    box.isFullScreenHeight = true;
    world.Step(0);
    EXPECT_EQ(box.Position().y, 1);
    EXPECT_EQ(box.Size().y, 2);
}

TEST_F(Followed, FitsIntoARectangle) {
    PoseVisualizer& figure = ActiveScene().Add("Figure").Add<PoseVisualizer>();
    UIRectangle::On(figure.object()).SetSize({200, 100});
    // Pose pixels count downwards and the rectangle upwards, so without this the figure would hang
    // on its head.
    figure.invertY = true;
    const std::shared_ptr<Pose> pose = StandingPose({128, 36}, 2);
    std::array<float, Pose::nodeNumber> confidences;
    std::array<glm::vec2, Pose::nodeNumber> places;
    for (std::size_t i = 0; i < places.size(); ++i) {
        // Comes back as the alpha of the bones' colours.
        confidences[i] = 0.5f;
        places[i] = pose->nodes[i].ToVector2();
    }
    figure.SetPose(confidences, places);
    Rect area;
    for (const Ref<LineRenderer>& bone : figure.object().FindAllInChildren<LineRenderer>()) {
        EXPECT_EQ(bone->startColor.alpha, 0.5f);
        for (const glm::vec3& point : bone->points)
            area = area.Union({point, point});
    }
    // The rectangle reaches 50 down from its middle, and 0.9 of that is used. The chest is at 50 /
    // 3, so the feet have about 61.7 to go and the head 28.3; the feet reach their limit first.
    EXPECT_NEAR(area.min.y, -45, 0.01); // the feet decide
    EXPECT_NEAR(figure.leftKneeToLeftAnkle->points[1].y, -45, 0.01);
    EXPECT_LT(area.max.y, 45);
}

TEST_F(Followed, IsMadeAnewForEveryPlayer) {
    SceneObject& parent = ActiveScene().Add("Input");
    ARInputConfig& config = parent.Add<ARInputConfig>();
    config.SetEnabled(false);
    config.detectionManager = manager;
    config.CreatePlayer();
    EXPECT_EQ(world.TakeErrors().size(), 2u); // the template and the place are missing
    // A failed attempt must leave the existing player alone.
    EXPECT_TRUE(player);
    config.playerTemplate = PlayerTemplate();
    config.videoInputRectTransform = frame;
    config.SetNumPlayers(2);
    config.CreatePlayer();
    // The new players replace the old one, whose reference is now empty.
    EXPECT_FALSE(player);
    std::vector<std::string> names;
    for (const Ref<PoseFollower>& made : ActiveScene().FindAllInChildren<PoseFollower>())
        names.push_back(made->object().name + std::to_string(made->poseIndex));
    // Name and pose index run together: "Player" with index 0, and "Player1" with index 1.
    EXPECT_EQ(names, std::vector<std::string>({"Player0", "Player11"}));
}

TEST_F(Followed, IsMeasuredInInches) {
    ARGameCore& core = AddGameStage(ActiveScene(), {.activity = std::make_shared<ActivityBase>()});
    Helper::PoseFirstDifferenceHelper& movement = ActiveScene().Add<Helper::PoseFirstDifferenceHelper>();
    std::vector<float> inches;
    movement.didCalculateFirstDifference = [&](float difference) { inches.push_back(difference); };
    movement.Initialize({.nodes = {Pose::kNoseNodeIndex, Pose::kLeftWristNodeIndex}});
    const auto show = [&](int x, bool isMeasured) {
        const std::shared_ptr<Pose> pose = StandingPose({x, 36}, 2);
        pose->pixelsPerInch = isMeasured ? 2 : 0;
        core.didCapturePose.Raise(DetectionOf(pose));
    };
    // The first pose is stored, and the second, unmoved, gives 0. The third has no scale and is
    // passed over without being stored, so the fourth is compared with the second: (104 - 100) / 2
    // = 2 inches for both nodes, summed to 4 and halved.
    show(100, true);
    show(100, true);
    show(50, false);
    show(104, true);
    EXPECT_EQ(inches, std::vector({0.f, 2.f}));
}

TEST_F(Followed, IsComparedWithAnEarlierPose) {
    ARGameCore& core = AddGameStage(ActiveScene(), {.activity = std::make_shared<ActivityBase>()});
    FollowPose& comparison = ActiveScene().Add("Comparison").Add<FollowPose>();
    comparison.gameCore = core;
    // One label serves for both the countdown and the score, so its text is the score once a pose
    // has been compared.
    comparison.countDownText = comparison.overallScoreText = ActiveScene().Add("Text").Add<Label>();
    comparison.headSimilarityText = comparison.leftArmSimilarityText = comparison.rightArmSimilarityText =
        comparison.leftLegSimilarityText = comparison.rightLegSimilarityText =
            ActiveScene().Add("Text").Add<Label>();
    core.object().SetActive(false); // its poses come from here
    TestInput input;
    // The countdown must reach 0 with nobody there as well; the second round has a pose to compare
    // with later.
    for (const bool isSomebodyThere : {false, true}) {
        input.Tap(Key::X);
        if (isSomebodyThere)
            core.didCapturePose.Raise(DetectionOf(StandingPose({100, 36}, 2)));
        // 3.1 seconds in small steps.
        for (int i = 0; i < 31; ++i)
            world.Step(0.1f);
        EXPECT_EQ(comparison.countDownText->text(), "0");
    }
    // The same stance 50 pixels aside and at a smaller scale must still score high: place and size
    // should hardly count.
    core.didCapturePose.Raise(DetectionOf(StandingPose({150, 36}, 1.5)));
    EXPECT_GT(std::stoi(comparison.overallScoreText->text()), 95);
}
