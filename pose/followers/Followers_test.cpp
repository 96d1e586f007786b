/*
 * Tests scene objects that follow parts of a player's body or a ball. The fixture sets up one
 * picture and one pose; a test adds a follower, shows the pose for some time, and checks where the
 * object is and whether it is active. Several followers outlast a short loss of their node, so
 * those tests show the pose without it twice and look after each time.
 */
#include "engine/physics/CircleCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/ui/UIRectangle.h"
#include "pose/ball/BallFlowDetection.h"
#include "pose/ball/ObjectTrackingUtils.h"
#include "pose/followers/InGameBallFlowFollower.h"
#include "pose/followers/InGamePoseLineFollower.h"
#include "pose/followers/InGamePoseNodeFollower.h"
#include "pose/followers/PlayerCombineKnob.h"
#include "pose/followers/PlayerKnob.h"
#include "pose/followers/PlayerPatch.h"
#include "pose/followers/PlayerStick.h"
#include "pose/testing/TestPlayers.h"

#include <gmock/gmock.h>

// The camera's picture is twice as large as its frames, around (1000, 0).
class FollowersTest : public TestPlayers {
protected:
    FollowersTest() {
        SceneObject& object = ActiveScene().Add("Picture");
        picture = UIRectangle::On(object);
        picture->SetSize({512, 288});
        object.transform().SetPosition({1000, 0, 5});
        pose->pixelsPerInch = 2;
        // In the world the wrist is in the middle of the picture at (1000, 0), the elbow 40 below
        // it, and the shoulder in the upper left corner at (744, 144).
        for (const auto& [nodeIndex, place] : {std::pair(Pose::kLeftWristNodeIndex, cv::Point(128, 72)),
                 std::pair(Pose::kLeftElbowNodeIndex, cv::Point(128, 92)),
                 std::pair(Pose::kLeftShoulderNodeIndex, cv::Point(0, 0))}) {
            pose->nodes[nodeIndex].x = place.x;
            pose->nodes[nodeIndex].y = place.y;
        }
    }

    template <class T> T& Add(std::function<void(T&)> fill) {
        // The fields are filled while the component is being added, and the step of no time lets
        // it start before the test looks at it.
        T& component = ActiveScene().Add("Follower").Add<T>([&](T& added) {
            added.cvDetectionManager = manager;
            fill(added);
        });
        world.Step(0);
        return component;
    }

    PoseNode& wrist() { return pose->nodes[Pose::kLeftWristNodeIndex]; }

    Ref<UIRectangle> picture;
    std::shared_ptr<Pose> pose = StandingPose({60, 20}, 2);
};

TEST_F(FollowersTest, AnObjectStaysOnANodeUntilThatIsLost) {
    auto& follower = Add<InGamePoseNodeFollower>([this](auto& added) {
        added.frameRectTransform = picture;
        added.nodeIndex = Pose::kLeftWristNodeIndex;
        added.hideOnStart = true;
    });
    EXPECT_FALSE(follower.object().IsActive());
    Show(pose);
    EXPECT_TRUE(follower.object().IsActive());
    EXPECT_EQ(follower.transform().position(), glm::vec3(1000, 0, 0));

    wrist().z = 14.4f;
    follower.useZ = true;
    follower.zOffset = 1;
    Show(pose);
    // The picture's own depth of 5 comes in only with useZ. The node's 14.4 are doubled like
    // heights, and the offset adds 1.
    EXPECT_FLOAT_EQ(follower.transform().position().z, 5 + 28.8f + 1);

    // After 0.3 seconds without the wrist the object is still there, after 0.6 it is gone.
    wrist().isDetected = false;
    Show(pose, 0.3f);
    EXPECT_TRUE(follower.object().IsActive());
    Show(pose, 0.3f);
    EXPECT_FALSE(follower.object().IsActive());

    // Hands have places of their own.
    follower.type = InGamePoseUtils::PoseNodeType::Hand;
    // The wrist stays lost, so the place has to come from this box, whose middle is (0, 0).
    pose->handBoxes[0] = cv::Rect2d(-10, -10, 20, 20);
    Show(pose);
    EXPECT_TRUE(follower.object().IsActive());
    EXPECT_EQ(glm::vec2(follower.transform().position()), glm::vec2(1000 - 256, 144));
}

TEST_F(FollowersTest, ALineEndsWhereTheBodyIsNotSeen) {
    LineRenderer& line = ActiveScene().Add("Line").Add<LineRenderer>();
    Add<InGamePoseLineFollower>([&](auto& added) {
        added.frameRectTransform = picture;
        added.lineRenderer = line;
        added.checkPoints = {{.nodeIndex = Pose::kLeftWristNodeIndex},
            {.nodeIndex = Pose::kLeftElbowNodeIndex}, {.nodeIndex = Pose::kLeftShoulderNodeIndex}};
    });
    Show(pose);
    EXPECT_THAT(line.points,
        testing::ElementsAre(glm::vec3(1000, 0, 0), glm::vec3(1000, -40, 0), glm::vec3(744, 144, 0)));
    // The shoulder is still seen, but the line stops at the first gap instead of skipping it.
    pose->nodes[Pose::kLeftElbowNodeIndex].isDetected = false;
    Show(pose);
    EXPECT_EQ(line.points.size(), 1u);
    // Without a pose, the line keeps its points.
    Show(nullptr);
    EXPECT_EQ(line.points.size(), 1u);
}

TEST_F(FollowersTest, AnObjectStaysOnTheBall) {
    auto& follower = Add<InGameBallFlowFollower>([this](auto& added) { added.frameRectTransform = picture; });
    // A detection without a ball comes first and must do no harm.
    manager->captureBallFlowDetection.Raise({});
    const auto flow = std::make_shared<ObjectFlow>(0);
    // The box has its middle at (128, 108), 36 pixels below that of the frame, hence -72 in the
    // world. Its time is the one that the next step reaches.
    ObjectTrackingUtils::AddNewItemIntoFlow({{118, 98, 20, 20}}, *flow, world.time.realSeconds() + 0.1);
    world.Step(0.1f);
    manager->captureBallFlowDetection.Raise({flow, {256, 144}, world.time.realSeconds()});
    EXPECT_EQ(follower.transform().position(), glm::vec3(1000, -72, 0));
    world.Step(0.4f);
    EXPECT_TRUE(follower.object().IsActive());
    world.Step(0.2f);
    EXPECT_FALSE(follower.object().IsActive());
}

TEST_F(FollowersTest, AKnobIsAsLargeAsOnTheBodyAndGoesOffSoonAfterIt) {
    auto& knob = Add<PlayerKnob>([this](auto& added) {
        added.videoFrameRect = picture;
        added.startNodeIndex = Pose::kLeftElbowNodeIndex;
        added.endNodeIndex = Pose::kLeftWristNodeIndex;
        added.knobRatio = 1.5f;
    });
    EXPECT_FALSE(knob.object().IsActive());
    Show(pose);
    EXPECT_TRUE(knob.object().IsActive());
    // A ratio of 1.5 goes beyond the wrist by half the way from the elbow: 92 - 1.5 * 20 = 62,
    // which is 10 pixels above the middle and 20 in the world.
    EXPECT_EQ(knob.transform().position(), glm::vec3(1000, 20, 0));
    // 30 in the world are 15 pixels of the frame, or 7.5 inches at 2 pixels to the inch.
    EXPECT_EQ(knob.transform().localScale(), glm::vec3(30, 30, 1));

    wrist().isDetected = false;
    Show(pose, 0.1f);
    EXPECT_TRUE(knob.isOn());
    Show(pose, 0.1f);
    EXPECT_FALSE(knob.object().IsActive());
    wrist().isDetected = true;
    Show(pose);
    EXPECT_TRUE(knob.object().IsActive());

    // Hidden, it goes on following.
    knob.SetVisible(false);
    // The knob's row becomes 92 - 1.5 * 30 = 47, which is 25 pixels above the middle and 50 in the
    // world.
    wrist().y = 62;
    Show(pose, 0.3f);
    EXPECT_FALSE(knob.object().IsActive());
    EXPECT_EQ(knob.transform().position(), glm::vec3(1000, 50, 0));
}

TEST_F(FollowersTest, AKnobsParticlesFlyOn) {
    auto& knob = Add<PlayerCombineKnob>([this](auto& added) {
        added.videoFrameRect = picture;
        // Equal shares give the point midway between the two nodes, (64, 36) in the frame.
        added.nodeIndexAndRatioList = {
            {Pose::kLeftWristNodeIndex, 0.5f}, {Pose::kLeftShoulderNodeIndex, 0.5f}};
        // Without a radius in inches the one in the world counts, and the scale is twice that.
        added.radiusInInches = 0;
        added.radiusInWorld = 7;
        added.stopEmissionWhenTurningOff = true;
        added.collider = ActiveScene().Add("Hand").template Add<CircleCollider>();
        added.particleSystem = ActiveScene().Add("Sparks").template Add<ParticleSystem>();
    });
    // The object stays active in each round, so sparks already in the air aren't cut off; only the
    // particle system and the collider follow the wrist. The last round leaves the knob at the
    // place of the one before.
    for (const bool isSeen : {false, true, false}) {
        wrist().isDetected = isSeen;
        Show(pose, 0.3f);
        EXPECT_TRUE(knob.object().IsActive());
        EXPECT_EQ(knob.particleSystem->IsPlaying(), isSeen);
        EXPECT_EQ(knob.collider->IsEnabled(), isSeen);
    }
    EXPECT_EQ(knob.transform().position(), glm::vec3(872, 72, 0));
    EXPECT_EQ(knob.transform().localScale(), glm::vec3(14, 14, 1));
}

TEST_F(FollowersTest, APatchTurnsAndStretchesWithTheBody) {
    auto& patch = Add<PlayerPatch>([this](auto& added) {
        added.videoFrameRect = picture;
        added.originDefinition = {{Pose::kLeftElbowNodeIndex, 1}};
        added.xEndDefinition = {{Pose::kLeftWristNodeIndex, 1}}; // straight above
        added.scaleStrategy = PlayerPatch::ScaleStrategy::ScaleWithXY;
        added.rotateStrategy = PlayerPatch::RotateStrategy::RotateWithX;
    });
    Show(pose);
    // Unlike the knobs above, the patch takes over the picture's depth of 5.
    EXPECT_EQ(patch.transform().position(), glm::vec3(1000, -40, 5));
    EXPECT_NEAR(patch.transform().angle(), 90, 0.01);
    // The wrist is 40 above the elbow in the world, which gives both the angle and the length
    // along x. No end is set for y, so that scale stays 1.
    EXPECT_EQ(patch.transform().localScale(), glm::vec3(40, 1, 1));

    wrist().isDetected = false;
    Show(pose, 0.1f);
    EXPECT_TRUE(patch.object().IsActive());
    Show(pose, 0.1f);
    EXPECT_FALSE(patch.object().IsActive());
}

TEST_F(FollowersTest, AStickIsThereAsLongAsItsLimb) {
    auto& stick = Add<PlayerStick>([this](auto& added) {
        added.videoFrameRect = picture;
        added.startNodeIndex = Pose::kLeftElbowNodeIndex;
        added.endNodeIndex = Pose::kLeftWristNodeIndex;
        // Twice the way from the elbow at -40 to the wrist at 0 ends at 40.
        added.endRatio = 2;
        added.lineRenderer = ActiveScene().Add("Line").template Add<LineRenderer>();
        added.edgeCollider2D = ActiveScene().Add("Edge").template Add<EdgeCollider>();
    });
    Show(pose);
    EXPECT_THAT(
        stick.lineRenderer->points, testing::ElementsAre(glm::vec3(1000, -40, 0), glm::vec3(1000, 40, 0)));
    EXPECT_THAT(
        stick.edgeCollider2D->points(), testing::ElementsAre(glm::vec2(1000, -40), glm::vec2(1000, 40)));
    wrist().isDetected = false;
    // One pose without the wrist is enough here, while the patch was still there after its first.
    Show(pose);
    EXPECT_FALSE(stick.object().IsActive());
}
