/*
 * Checks the sizes measured for several players, and the functions that fit places and runs to a
 * size. The first test raises a pose event by hand and reads the result through StageEquipment, so
 * it covers the way from event to size. The others call the functions with plain numbers.
 */
#include "gameframework/kit/standing/PlayerSize.h"

#include "engine/testing/TestWorld.h"
#include "gameframework/ingame/StageEquipment.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

namespace Helper {

constexpr double usualScale = 1.32; // pixels to an inch, 3.1 m away

TEST(PlayerSizeTest, TellsPlayersApartAndIsOneWithoutAMeasure) {
    TestWorld world;
    StageEquipment stage;
    EXPECT_EQ(stage.SizeOf(0), 1);

    SceneObject& object = ActiveScene().Add("Stage");
    object.SetActive(false); // no network runs
    CvDetectionManager& manager = object.Add<CvDetectionManager>();
    stage.playerSize =
        ActiveScene().Add<PlayerSize>([&](PlayerSize& size) { size.detectionManager = manager; });
    world.Step(0.1f);
    EXPECT_EQ(stage.SizeOf(1), 1);

    PoseDetection detection;
    detection.frameSize = {256, 144};
    // Distance is the inverse of scale, so these two stand about 2.6 and 3.9 metres away.
    detection.playerPoseByPlayerIndex = {PlayerPose {.pose = StandingPose({60, 40}, 1.2 * usualScale)},
        PlayerPose {.pose = StandingPose({200, 40}, 0.8 * usualScale)}, std::nullopt};
    manager.capturePoseDetection.Raise(detection);
    EXPECT_NEAR(stage.SizeOf(0), 1.2f, 0.02f);
    EXPECT_NEAR(stage.SizeOf(1), 0.8f, 0.02f);
    // The third entry has no pose, so this player still counts as 1.
    EXPECT_EQ(stage.SizeOf(2), 1);
}

TEST(PlayerSizeTest, SpreadsThingsAroundABodyThatIsLarge) {
    const glm::vec3 adults(-0.4f, 0.7f, 0);
    // Size 0.8 is raised to 1, which leaves the place where it was.
    EXPECT_EQ(PlaceAroundPlayer(adults, -0.9f, 0.8f), adults);
    const glm::vec3 near = PlaceAroundPlayer(adults, -0.9f, 1.2f);
    EXPECT_NEAR(near.x, -0.3f, 0.001f);
    EXPECT_NEAR(near.y, 0.6f, 0.001f);
    // Size 5 is cut to 1.3, and -0.9 + 1.3 * 0.5 = -0.25.
    EXPECT_NEAR(PlaceAroundPlayer(adults, -0.9f, 5).x, -0.25f, 0.001f); // and no farther
}

TEST(PlayerSizeTest, MakesNoRunLongerThanAnAdults) {
    EXPECT_EQ(RunOfPlayer(1.5f, 1.4f), 1.5f);
    EXPECT_FLOAT_EQ(RunOfPlayer(1.5f, 0.5f), 0.75f);
}

} // namespace Helper
