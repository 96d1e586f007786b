/*
 * Runs the notice in a test world and reads the labels below the game's object, which is what a
 * player would see. Most tests share a fixture with a drawn player led by the pointer, and change
 * one condition at a time: the set-up flag, the view in front, the speed check, the permission or
 * the demo. The last test has a world of its own with fake camera drivers, to follow the change
 * from the drawn player to a real camera.
 */
#include "gameframework/ingame/CameraNotice.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/device/Permissions.h"
#include "engine/testing/TestDriver.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameControlViewModel.h"
#include "gameframework/ingame/setup/CountdownDisc.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Not;
using testing::StartsWith;

class CameraNoticeTest : public testing::Test {
protected:
    // With a camera led by the pointer and isSettingUp true, each test starts in the state in
    // which the introduction shows. The notice asks for the flag through the lambda, so a test can
    // end the set-up by changing the member.
    CameraNoticeTest() {
        world.services.Get<Cameras>().Replace(
            {std::make_shared<VirtualCamera>(glm::ivec2(64, 36), PlayerGuide::Pointer)});
        CvDetectionManager& detection = game.Add<CvDetectionManager>();
        detection.cameraFrameProvider = game.Add<CameraFrameProvider>();
        detection.detectPose = false;
        AddCameraNotice(game, detection, [this] { return isSettingUp; });
    }

    // Gives the notice two frames to react before the labels are read. The search passes over
    // inactive objects, so the label of the hidden trouble pill isn't among the texts.
    std::vector<std::string> Texts() {
        world.Step(0.1f);
        world.Step(0.1f);
        std::vector<std::string> texts;
        for (const Ref<Label>& label : game.FindAllInChildren<Label>())
            texts.push_back(label->text());
        return texts;
    }

    bool isSettingUp = true;
    // Must stay above game, whose initializer already needs the world's active scene.
    TestWorld world;
    SceneObject& game = ActiveScene().Add("Game");
};

TEST_F(CameraNoticeTest, NamesTheGamesControlsDuringTheSetUp) {
    NameControls(game, {Control::Kick, Control::Jump});
    EXPECT_THAT(Texts(),
        ElementsAre(
            "The mouse moves the drawn player's hands.", "F: kick at the pointer", "Right button: jump"));
    isSettingUp = false;
    EXPECT_THAT(Texts(), ElementsAre());
}

// One text is expected at first because no controls are named. The control view isn't placed under
// the game's object, so its own button label is not counted.
TEST_F(CameraNoticeTest, GivesItsPlaceToTheStopButton) {
    const Ref<GameControlView> controls = GameControlView::StandardTemplate().Instantiate();
    // Has to come before the first tap, which is published through the model.
    controls->SetModel(std::make_shared<GameControlViewModel>());
    EXPECT_THAT(Texts(), testing::SizeIs(1));
    controls->OnTapUnderlayButton();
    EXPECT_THAT(Texts(), ElementsAre());
    controls->OnTapUnderlayButton();
    // The second tap only starts the fade; the overlay stays active, and the place taken, until
    // the fade has finished.
    world.Step(1);
    EXPECT_THAT(Texts(), testing::SizeIs(1));
}

TEST_F(CameraNoticeTest, StaysClearOfTheCountdown) {
    NameControls(game, {Control::Alone});
    const Ref<GameSetupView> setup = GameSetupView::StandardTemplate().Instantiate();
    CountdownDisc& countdown = *setup->countdownDisc;
    countdown.Start(3);
    EXPECT_THAT(Texts(), testing::SizeIs(2));
    // The upper edge of each pill is compared with the lower edge of the disc, so the two may not
    // even touch.
    const float ring = UIRectangle::On(countdown.object()).worldCorners()[0].y;
    for (const Ref<Label>& label : game.FindAllInChildren<Label>()) {
        const UIRectangle& pill = UIRectangle::On(*label->object().parent());
        EXPECT_LT(pill.worldCorners()[1].y, ring) << label->text();
    }
    countdown.ShowGo(); // which is larger
    EXPECT_THAT(Texts(), ElementsAre());
    // From here on the notice has to rely on the disc it remembered, as the set-up view with its
    // canvas switched off is no longer the one in front.
    setup->canvas().SetEnabled(false); // it closes a frame before the game begins
    EXPECT_THAT(Texts(), ElementsAre());
}

TEST_F(CameraNoticeTest, HasWordsForEveryControl) {
    std::vector<Control> all;
    // Goes through the whole enumeration up to Count, so a control added later is tested without a
    // change here. A label that still starts with "control_" is a key for which no words were
    // found. The one text more than there are controls is the opening line.
    for (int control = 0; control < int(Control::Count); ++control)
        all.push_back(Control(control));
    NameControls(game, all);
    EXPECT_THAT(
        Texts(), testing::AllOf(testing::SizeIs(all.size() + 1), testing::Each(Not(StartsWith("control_")))));
}

TEST_F(CameraNoticeTest, WarnsOfADeviceThatIsTooSlowForTheGame) {
    // This camera is made without the pointer as its guide, so nothing is introduced and the place
    // is free for a warning.
    world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(64, 36))});
    const auto textsAt = [this](double posesPerSecond) {
        PlayerPrefsStore::SetPoseDetectionTestResultToSelect(
            PoseDetectionTestResult {.modelName = "model", .averageFPS = posesPerSecond});
        return Texts();
    };
    EXPECT_THAT(textsAt(7.9), ElementsAre()) << "most games can be played nevertheless";
    // Only now is there a need to compare with: 7.9 lies below 8 and warns, while exactly 8 is
    // enough.
    NeedPoses(game, 8);
    EXPECT_THAT(textsAt(7.9), ElementsAre(StartsWith("This computer sees you only")));
    EXPECT_THAT(textsAt(8), ElementsAre());
    isSettingUp = false;
    EXPECT_THAT(textsAt(7.9), ElementsAre());
}

TEST_F(CameraNoticeTest, SaysThatNoCameraMayBeUsed) {
    world.services.Get<Permissions>().answers[Permission::Camera] = PermissionAnswer::Denied;
    EXPECT_THAT(Texts(), ElementsAre("Zumalo is not allowed to use the camera"));
    // The refusal is also reported as an error, which is taken out here and compared.
    EXPECT_THAT(world.TakeErrors(), ElementsAre("User did not grant camera permissions"));
}

// The fixture's flag still says that the game is setting up, so it is the demo alone that keeps
// the notice silent.
TEST_F(CameraNoticeTest, SaysNothingInADemo) {
    const std::shared_ptr<void> demo = world.services.Get<Cameras>().BeginDemo();
    EXPECT_THAT(Texts(), ElementsAre());
}

// Goes through the cases in order: no camera, a broken one plugged in during play, the same one
// during the set-up, and at last a good one in a new scene. The drawn player has to stay until the
// good camera gives its picture.
TEST(CameraNotice, MakesRoomForACameraThatGivesPicturesDuringTheSetUp) {
    TestWorld world;
    const auto makeDriver = [] {
        // The picture is one frame in YUYV, which takes two bytes for each pixel: 16 * 9 * 2 = 288
        // bytes.
        return std::make_shared<TestDriver>(
            std::vector {CameraMode {V4L2_PIX_FMT_YUYV, {16, 9}, 30}}, std::vector<std::uint8_t>(16 * 9 * 2));
    };
    const auto broken = makeDriver(), good = makeDriver();
    broken->SetBroken(true);
    world.services.Get<Cameras>().driverCalls = std::make_shared<TestDrivers>(std::vector {broken, good});
    // Neither camera is connected at first; they are plugged in below as 0 and 1.
    broken->Plug(-1);
    good->Plug(-1);

    bool isSettingUp = false;
    Ref<CameraFrameProvider> provider;
    const auto beginScene = [&] {
        // Removes the whole former game, with its detection and notice, so that only one notice
        // steers a provider.
        if (provider)
            provider->object().Destroy();
        SceneObject& game = ActiveScene().Add("Game");
        provider = game.Add<CameraFrameProvider>();
        CvDetectionManager& detection = game.Add<CvDetectionManager>();
        detection.cameraFrameProvider = provider;
        detection.detectPose = false;
        AddCameraNotice(game, detection, [&] { return isSettingUp; });
    };
    const auto isDrawn = [&] {
        world.Step(2);
        world.Step(2);
        return dynamic_cast<VirtualCamera*>(provider->camera().get()) != nullptr;
    };

    beginScene();
    EXPECT_TRUE(isDrawn());
    broken->Plug(0);
    EXPECT_TRUE(isDrawn());
    EXPECT_EQ(broken->startCount(), 0) << "a game that has begun goes on";
    // The notice passes this on to the provider as triesOthers, and only then is the broken camera
    // started. As it gives no picture, the drawn player stays.
    isSettingUp = true;
    ASSERT_TRUE(world.StepUntil([&] { return broken->startCount() > 0; }));
    EXPECT_TRUE(isDrawn());
    beginScene();
    EXPECT_TRUE(isDrawn());
    good->Plug(1);
    EXPECT_TRUE(world.StepUntil([&] { return !isDrawn(); }));
    EXPECT_TRUE(world.StepUntil([&] { return good->waitingBufferCount() < 4; })) << "its pictures are used";
}
