/*
 * Takes the instruction screen through a video that plays and one that fails, raising the player's
 * events by hand and checking the button, the text and the reports. A step of 0 comes first each
 * time, as the view subscribes to those events when it starts.
 */
#include "gameframework/ingame/setup/SetupInstructionView.h"

#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/catalogue/SetupInstructionVideoStore.h"
#include "foundation/testing/TestReports.h"

using Instruction = SetupInstructionView;

TEST(SetupInstructionView, CanBeSkippedWhenItWasSeen) {
    TestWorld world;
    EXPECT_TRUE(Instruction::ShouldShowSetupInstructionView(SetupInstructionType::HalfBody));
    EXPECT_FALSE(Instruction::ShouldShowSetupInstructionView(SetupInstructionType::NotApplicable));

    Instruction& view = Instruction::StandardTemplate().Instantiate();
    view.mediaPlayer->SetEnabled(false); // the test says what becomes of the video, which may be missing
    world.Step(0);
    EXPECT_FALSE(view.skipButton->object().IsActive());
    EXPECT_EQ(Reported("setup_instruction_show").at(0)["first_time"], true);

    view.mediaPlayer->started.Raise();
    EXPECT_EQ(
        view.instructionText->text(), SetupInstructionTypeExtensions::Instructions(view.instructionType)[0]);
    // The start alone counts: the same type isn't due again although the video hasn't ended, while
    // another type still is.
    EXPECT_FALSE(Instruction::ShouldShowSetupInstructionView(SetupInstructionType::HalfBody));
    EXPECT_TRUE(Instruction::ShouldShowSetupInstructionView(SetupInstructionType::FullBody));

    view.mediaPlayer->finished.Raise();
    EXPECT_TRUE(view.skipButton->object().IsActive());
    // Reaches the button because it is selected when it is shown.
    TestInput().Tap(Key::Return);
    EXPECT_EQ(Reported("setup_instruction_skip").size(), 1u);
    // A second click adds no report, for only the first is waited for.
    view.skipButton->Click();
    EXPECT_EQ(Reported("setup_instruction_skip").size(), 1u);
}

TEST(SetupInstructionView, CanBeSkippedWithoutItsVideo) {
    TestWorld world;
    Instruction& view = Instruction::StandardTemplate().Instantiate();
    world.Step(0);
    view.mediaPlayer->failed.Raise("It is missing");
    EXPECT_TRUE(view.skipButton->object().IsActive());
    world.TakeErrors();
}
