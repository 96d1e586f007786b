/*
 * Plays the pose debugging scene with a virtual player and checks it from the outside, through its
 * switches, labels and menu. The first test makes the player move and reads the findings; the
 * second clicks through the debug menu, where each click is expected to replace the scene.
 */
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/DropDown.h"
#include "engine/ui/widgets/Toggle.h"
#include "pose/PoseScenes.h"
#include "pose/debug/DebugSettings.h"
#include "pose/debug/PoseOverlay.h"
#include "pose/debug/UIController.h"
#include "pose/followers/PlayerKnob.h"
#include "pose/testing/TestStage.h"

#include <gmock/gmock.h>

class PoseDebugSceneTest : public testing::Test {
protected:
    PoseDebugSceneTest() {
        UseVirtualPlayer(world);
        RegisterPoseScenes(world.scenes);
        Forget(world.scenes.Load("PoseDebug", LoadMode::Single));
        // Steps of zero seconds give the loaded scene frames to get going in without moving the
        // clock.
        world.Step(0);
        world.Step(0);
    }

    // Runs at 30 frames a second and, after each step, waits until as many poses have arrived as
    // frames were played, so detection can't fall behind: 0.8 seconds are 24 frames and at least
    // 24 poses. The subscription ends with listening, before the counter it refers to goes away. A
    // failed wait leaves this method only, not the test.
    void Play(float seconds) {
        int poses = 0;
        const Lifetime listening;
        const Ref<CvDetectionManager> manager = ActiveScene().FindInChildren<CvDetectionManager>();
        manager->capturePoseDetection.Subscribe(listening, [&](const PoseDetection&) { ++poses; });
        for (int i = 1; i <= int(std::lround(seconds * 30)); ++i) {
            world.Step(1 / 30.0f);
            ASSERT_TRUE(world.StepUntil([&] { return poses >= i; }));
        }
    }

    std::string Readings() const {
        std::string text;
        for (const Ref<Label>& label : ActiveScene().FindNamed("Readings")->FindAllInChildren<Label>())
            text += label->text() + "\n";
        return text;
    }

    void SwitchOn(std::string_view name) { Switch(name, true); }
    void SwitchOff(std::string_view name) { Switch(name, false); }
    // Finds a toggle by the text of its label; a name that no toggle bears changes nothing.
    void Switch(std::string_view name, bool isOn) {
        for (const Ref<Toggle>& toggle : ActiveScene().FindAllInChildren<Toggle>())
            if (toggle->object().FindInChildren<Label>()->text() == name)
                toggle->Set(isOn);
    }

    TestWorld world;
};

TEST_F(PoseDebugSceneTest, ShowsWhateverIsDetected) {
    // Option 0 is "No moves", so each type sits one further on.
    ActiveScene().FindInChildren<DropDown>()->Set(1 + int(FitnessMoveType::Squat));
    SwitchOn("Squat");
    Play(0.8f);
    SwitchOff("Squat");
    Play(1);
    // The line break before the number makes sure that 11 moves don't pass for 1.
    EXPECT_THAT(Readings(), testing::HasSubstr("\n1 moves"));

    SwitchOn("Two players");
    Play(0.1f);
    EXPECT_EQ(ActiveScene().FindInChildren<PoseOverlay>()->detection->NumOfPlayers(), 2);
    SwitchOff("Two players");
    Play(0.1f); // a new player comes
    for (const char* name : {"Ball", "Fingers", "Pieces", "Dribble"})
        SwitchOn(name);
    Play(0.9f);
    EXPECT_THAT(Readings(), testing::ContainsRegex("ball [0-9]+ %, 1 dribbles right"));
    EXPECT_TRUE(ActiveScene().FindInChildren<PlayerKnob>()->isOn());
}

// Each setting counts in the scene that is loaded anew.
TEST_F(PoseDebugSceneTest, TheMenuChangesSettings) {
    const DebugSettings& settings = world.services.Get<DebugSettings>();
    const auto menu = [] { return ActiveScene().FindNamed("DebugMenu", Search::InactiveToo); };
    EXPECT_FALSE(menu()->IsActive());
    ActiveScene().FindInChildren<UIController>()->ToggleSettings();
    world.Step(0);
    EXPECT_TRUE(menu()->IsActive());

    const auto click = [&](std::size_t index) {
        // Has to turn empty once the old scene is gone, which proves the reload. That is also why
        // menu() searches again each time instead of keeping its result.
        const Ref<SceneObject> before = ActiveScene();
        menu()->FindAllInChildren<Button>().at(index)->Click();
        for (int i = 0; i < 3; ++i)
            world.Step(0);
        EXPECT_FALSE(before);
        return menu()->FindAllInChildren<Button>().at(index)->label->text();
    };
    EXPECT_EQ(click(0), "Model: mnv1_a50_fuse3_256p");
    EXPECT_EQ(click(1), "Pose: NNAPI");
    EXPECT_EQ(click(2), "Ball: NNAPI");
    EXPECT_EQ(click(3), "Frame Rotation: 90");
    EXPECT_EQ(click(4), "Debug: True");
    EXPECT_EQ(click(5), "HighResD: True");
    EXPECT_EQ(click(6), "Pose Scale: 288");
    settings.poseDetectionConfig->poseModelInputScaleLevel = 200;
    EXPECT_EQ(click(6), "Pose Scale: 144");
    // The click on "Debug" turned the debug frame on, and AddWorld disables the overlay when that
    // is so.
    EXPECT_FALSE(ActiveScene().FindInChildren<PoseOverlay>()->IsEnabled());
}
