#include "engine/camera/Cameras.h"
#include "engine/camera/TestCamera.h"
#include "engine/core/TestWorld.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "pose/PoseScenes.h"
#include "pose/TestPoseMaps.h"
#include "pose/TestPoses.h"
#include "pose/debug/PoseOverlay.h"

#include <gmock/gmock.h>

TEST(PoseDebugScene, ShowsPlayersAndTimings) {
    TestPoseMaps maps;
    maps.Add(*StandingPose({70, 40}, 1.5));
    TestWorld world;
    TestPoseNetwork::Install(maps);
    const auto camera = std::make_shared<TestCamera>();
    world.services.Get<Cameras>().Replace({camera});
    RegisterPoseScenes(world.scenes);
    Forget(world.scenes.Load("PoseDebug", LoadMode::Single));
    world.Step(0);
    world.Step(0);

    const Ref<PoseOverlay> overlay = ActiveScene().FindInChildren<PoseOverlay>();
    camera->Show(Image({1280, 720}));
    ASSERT_TRUE(world.StepUntil([&] { return overlay->detection.has_value(); }));
    EXPECT_TRUE(overlay->detection->GetPlayerPose(0));
    EXPECT_FALSE(overlay->detection->GetPlayerPose(1));
    world.Step(1);
    EXPECT_THAT(ActiveScene().FindInChildren<Label>()->text(),
        testing::StartsWith("1 pictures and 1 poses a second"));

    // The debug frame has skeletons of its own.
    const auto toggles = ActiveScene().FindAllInChildren<Toggle>();
    ASSERT_EQ(toggles.size(), 2u);
    toggles[1]->Set(true);
    EXPECT_FALSE(overlay->IsEnabled());
}
