/*
 * Feeds made-up poses to a set-up and reads the label that the hint sits on. Each test binds the
 * hint to a model and steps the world by 0 before the first detection. A new text has to stay
 * right for a while before it replaces the old one, so the texts are mostly read through a helper
 * that detects twice.
 */
#include "gameframework/ingame/setup/SetupHint.h"

#include "gameframework/testing/TestSetup.h"

class SetupHintTest : public SetupTest {
protected:
    // What is said when the players have stood like this for a while.
    std::string TextFor(const std::vector<std::shared_ptr<Pose>>& poses) {
        Detect(poses);
        // The first detection makes a text the wanted one; after this second the next one finds
        // that it has been wanted long enough.
        world.Step(1);
        Detect(poses);
        return label.text();
    }

    Label& label = AddLabel(container, {.text = "-"});
    SetupHint& hint = label.object().Add<SetupHint>();
};

TEST_F(SetupHintTest, SaysWhatOnePlayerShouldDo) {
    const auto model = MakeModel();
    hint.Follow(model);
    world.Step(0);
    const auto standAt = [&](int x, double scale) { return StandingPose(cv::Point(x, 50), scale); };
    EXPECT_EQ(TextFor({nullptr}), "Step in front of the camera");
    EXPECT_EQ(TextFor({standAt(70, 2 * fittingScale)}), "Step back: feet in the box");
    EXPECT_EQ(TextFor({StandingPose(cv::Point(70, 20), fittingScale)}), "Step back: head in the box");
    EXPECT_EQ(TextFor({standAt(200, fittingScale)}), "Step to the left");
    EXPECT_EQ(TextFor({standAt(14, fittingScale)}), "Step to the right");
    // Sets the far limit so that a player at 0.8 of the fitting size counts as too far away.
    model->boxes[0]->farthest = 4;
    EXPECT_EQ(TextFor({standAt(70, 0.8 * fittingScale)}), "Come nearer");
    const auto pose = standAt(70, fittingScale);
    pose->handBoxes[Pose::kLeftIndex].reset();
    EXPECT_EQ(TextFor({pose}), "Show your hands and feet");
}

TEST_F(SetupHintTest, SeesToBothPlayers) {
    const auto model = MakeModel(2);
    hint.Follow(model);
    world.Step(0);
    const auto first = StandingPose(firstPlace, fittingScale);
    EXPECT_EQ(TextFor({first, nullptr}), "One box is still free");
    EXPECT_EQ(TextFor({first, first}), "One player in each box");
    EXPECT_EQ(
        TextFor({first, StandingPose(secondPlace - cv::Point(60, 0), fittingScale)}), "Step to the right");
}

TEST_F(SetupHintTest, IsSteady) {
    const auto model = MakeModel();
    hint.Follow(model);
    world.Step(0);
    Detect({nullptr});
    EXPECT_EQ(label.text(), "Step in front of the camera"); // the first one comes at once
    // Each round asks for a step back for 0.5 s and then sees nobody for 0.1 s, so in 12 s no
    // other text is wanted long enough.
    for (int i = 0; i < 20; ++i) {
        Detect({StandingPose(firstPlace, 2 * fittingScale)});
        world.Step(0.5f);
        Detect({nullptr});
        world.Step(0.1f);
        EXPECT_EQ(label.text(), "Step in front of the camera");
    }
}
