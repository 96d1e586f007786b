/*
 * Runs the real camera scene in a test world with simulated cameras, whose pictures arrive only
 * when a test calls Show. What happened is read from the log, the panels and the state of the
 * cameras.
 */
#include "engine/camera/Cameras.h"
#include "engine/device/Permissions.h"
#include "engine/testing/TestCamera.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/UIImage.h"
#include "pose/PoseScenes.h"
#include "pose/debug/CameraTestManager.h"

#include <gmock/gmock.h>

class CameraTest : public testing::Test {
protected:
    CameraTest() { RegisterPoseScenes(world.scenes); }

    void Load() {
        // Must come before the scene loads, as the manager looks for cameras when it starts.
        world.services.Get<Cameras>().Replace({cameras.begin(), cameras.end()});
        Forget(world.scenes.Load("CameraTest", LoadMode::Single));
        // Loading and the permission request are tasks; a few frames let both finish.
        for (int i = 0; i < 4; ++i)
            world.Step(0.1f);
        manager = ActiveScene().FindInChildren<CameraTestManager>();
    }

    TestWorld world;
    std::vector<std::shared_ptr<TestCamera>> cameras {
        std::make_shared<TestCamera>(), std::make_shared<TestCamera>()};
    Ref<CameraTestManager> manager;
};

TEST_F(CameraTest, ShowsOneCameraAfterTheOther) {
    Load();
    cameras[0]->Show(Image({64, 36}));
    EXPECT_THAT(world.TakeLines(), testing::Contains("Started camera preview with resolution 64x36"));
    EXPECT_TRUE(manager->previewPanel->picture);
    manager->SwitchCamera();
    EXPECT_FALSE(cameras[0]->IsRunning());
    cameras[1]->Show(Image({80, 60}));
    EXPECT_THAT(world.TakeLines(), testing::Contains("Started camera preview with resolution 80x60"));

    Forget(manager->CapturePhoto());
    // The photo waits for the next picture, so the panel is still hidden here.
    EXPECT_FALSE(manager->photoPanel->object().IsActive());
    cameras[1]->Show(Image({80, 60}));
    EXPECT_TRUE(manager->photoPanel->object().IsActive());
    // Just longer than the three seconds that a photo is shown.
    world.Step(3.1f);
    EXPECT_FALSE(manager->photoPanel->object().IsActive());

    // Turning the object off reaches OnDisabled, which stops the camera.
    manager->object().SetActive(false);
    EXPECT_FALSE(cameras[1]->IsRunning());
}

TEST_F(CameraTest, SaysWhyThereIsNoPicture) {
    cameras.clear();
    Load();
    Forget(manager->CapturePhoto());
    manager->SwitchCamera();
    // One error comes from the start and one from CapturePhoto; SwitchCamera returns silently with
    // fewer than two cameras.
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre("Device is null", "Device is null"));
    world.services.Get<Permissions>().answers[Permission::Camera] = PermissionAnswer::Denied;
    Load();
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre("User did not grant camera permissions"));
}
