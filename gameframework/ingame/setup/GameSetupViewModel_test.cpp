/*
 * Feeds hand-made poses and simulated seconds to a set-up model and checks which stages it
 * reaches. Poses go in through Detect, and the model answers in two ways: by its stages, collected
 * with TakeStages, and by the body infos that DetectAndListen gathers. TakeStages hands over what
 * has come since it was last called, so a call whose result is dropped clears the list for the
 * next check. Config and game must be set before MakeModel, since the model begins its course
 * while it is built.
 */
#include "gameframework/testing/TestSetup.h"

#include "engine/async/Completion.h"
#include "engine/audio/AudioClip.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

class GameSetupViewModelTest : public SetupTest {
protected:
    // The place is left out, as the tests judge just the size and the answer.
    struct BodyInfo {
        int playerIndex;
        glm::vec2 size;
        bool isPassing;
    };

    // Gathers what the model publishes during one detection. The subscription is declared after
    // the list it writes to, so it ends before that list is gone.
    std::vector<BodyInfo> DetectAndListen(
        GameSetupViewModel& model, const std::vector<std::shared_ptr<Pose>>& poses) {
        std::vector<BodyInfo> infos;
        const Lifetime listening;
        model.bodyInfo.Subscribe(listening, [&](int playerIndex, glm::vec2, glm::vec2 size, bool isPassing) {
            infos.push_back({playerIndex, size, isPassing});
        });
        Detect(poses);
        return infos;
    }
};

TEST_F(GameSetupViewModelTest, GoesOnWhenThePlayerStandsInTheBox) {
    const auto model = MakeModel();
    model->followsPlayersWhileStablizing = true;
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Calibrating)); // the others need nothing
    world.Step(0);

    // A player who isn't seen still gets an info during calibration, with size 0 and not passing.
    EXPECT_THAT(DetectAndListen(*model, {nullptr}), ElementsAre(FieldsAre(0, glm::vec2(0), false)));
    // Each of the three poses spoils one thing: 50 pixels to the side, 16 pixels too low, or half
    // as large again as what fits.
    const cv::Point aside = firstPlace + cv::Point(50, 0), tooLow = firstPlace + cv::Point(0, 16);
    for (const auto& pose : {StandingPose(aside, fittingScale), StandingPose(tooLow, fittingScale),
             StandingPose(firstPlace, 1.5 * fittingScale)}) {
        const auto infos = DetectAndListen(*model, {pose});
        ASSERT_EQ(infos.size(), 1u);
        EXPECT_FALSE(infos[0].isPassing);
        // A pixel of the frame is 5 units of the container here, so a body 100 pixels high is
        // published as 500.
        EXPECT_NEAR(infos[0].size.y, float(pose->estBox->height) * 5, 0.1f); // in units of the container
    }
    EXPECT_THAT(TakeStages(), IsEmpty());

    // The stage changes within the detection itself, with no step of the world in between.
    EXPECT_TRUE(DetectAndListen(*model, {StandingPose(firstPlace, fittingScale)}).at(0).isPassing);
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Stablizing));
    // Whatever the player does now, the set-up goes on; the frame follows for a moment.
    EXPECT_TRUE(DetectAndListen(*model, {StandingPose(aside, fittingScale)}).at(0).isPassing);
    // Stablizing lasts 600 ms by default: 0.5 s is too short, and the next 0.2 s make it 0.7 s.
    world.Step(0.5f);
    EXPECT_THAT(TakeStages(), IsEmpty());
    world.Step(0.2f);
    // Once Stablizing is over, detections are no longer answered with body infos.
    EXPECT_THAT(DetectAndListen(*model, {nullptr}), IsEmpty());
    // No custom steps are set, so both of their stages are passed without waiting and the rule is
    // reached in one go.
    EXPECT_THAT(TakeStages(),
        ElementsAre(SetupStage::CustomMainSetupPostStep, SetupStage::CustomSecondarySetupPostStep,
            SetupStage::DisplayRule));
    // The rule is shown for 3000 ms: 2.9 s leave the stage as it is, 3.1 s in all bring the
    // countdown.
    world.Step(2.9f);
    EXPECT_THAT(TakeStages(), IsEmpty());
    world.Step(0.2f);
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Countdown));
}

TEST_F(GameSetupViewModelTest, WantsOnePlayerInEachBox) {
    const auto model = MakeModel(2);
    world.Step(0);
    TakeStages();
    const auto first = StandingPose(firstPlace, fittingScale);
    const auto second = StandingPose(secondPlace, fittingScale);
    // One player alone leaves the second box empty, and two players in the first place leave it
    // empty as well. Neither may end the calibration.
    Detect({first, nullptr});
    Detect({first, first});
    EXPECT_THAT(TakeStages(), IsEmpty());

    // A player in the second box doesn't fit the first one.
    const auto infos = DetectAndListen(*model, {second, first});
    // Two players give three infos, as each box tried is answered. Player 0 stands in the second
    // place, so the first box says no and the second yes; player 1 fits the first box at once.
    ASSERT_EQ(infos.size(), 3u);
    EXPECT_FALSE(infos[0].isPassing);
    EXPECT_TRUE(infos[1].isPassing);
    EXPECT_TRUE(infos[2].isPassing);
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Stablizing));
}

TEST_F(GameSetupViewModelTest, WantsFeetThatAreSeenAndPlayersWhoAreNearEnough) {
    const auto model = MakeModel();
    model->boxes[0]->farthest = 4;
    model->boxes[0]->leastAnkleConfidence = 0.4f;
    world.Step(0);
    TakeStages();
    const auto withGuessedFoot = StandingPose(firstPlace, fittingScale);
    // A confidence of 0.3 is below the 0.4 the box asks for. One weak ankle is enough to fail,
    // though the pose is otherwise the fitting one.
    withGuessedFoot->nodes[Pose::kLeftAnkleNodeIndex].confidence = 0.3f;
    Detect({withGuessedFoot});
    // At 0.8 of the fitting size the player looks farther away than the limit of 4; at the full
    // size the same limit is kept.
    Detect({StandingPose(firstPlace, 0.8 * fittingScale)});
    EXPECT_THAT(TakeStages(), IsEmpty());
    Detect({StandingPose(firstPlace, fittingScale)});
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Stablizing));
}

TEST_F(GameSetupViewModelTest, JudgesTheWantedPartsOfTheBody) {
    using PoseOption = GameSetupBox::PoseOption;
    const auto model = MakeModel();
    model->boxes[0]->useFullBody = false;
    model->boxes[0]->requiredPoses = {PoseOption::Head, PoseOption::LeftHand, PoseOption::RightKnee};
    world.Step(0);
    // A full body fails when it is 16 pixels too low, as the first test shows. These 30 pixels are
    // harmless because the feet don't count here.
    const auto pose = StandingPose(firstPlace + cv::Point(0, 30), fittingScale); // the feet are out of sight
    pose->handBoxes[Pose::kLeftIndex].reset();
    // With a required part missing there is no info at all, unlike the zero size published for a
    // player who isn't seen.
    EXPECT_THAT(DetectAndListen(*model, {pose}), IsEmpty());
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Calibrating));

    const auto infos = DetectAndListen(*model, {StandingPose(firstPlace + cv::Point(0, 30), fittingScale)});
    ASSERT_EQ(infos.size(), 1u);
    // The factor 5 turns pixels into units of the container. The limit shows that the published
    // body ends at the lowest required part.
    EXPECT_LT(infos[0].size.y, 70 * fittingScale * 5); // from the head to the knee
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Stablizing));
}

TEST_F(GameSetupViewModelTest, ReachesAStageOnlyFromTheOneBeforeIt) {
    const auto model = MakeModel();
    TakeStages();
    // The model rests at Calibrating, which isn't the stage before DisplayRule, so the call has no
    // effect. Stablizing comes right after Calibrating and is reached even with no player in the
    // box.
    Forget(model->TransitionToDisplayRuleStage());
    EXPECT_THAT(TakeStages(), IsEmpty());
    Forget(model->TransitionToStablizingStage());
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::Stablizing));
}

TEST_F(GameSetupViewModelTest, WaitsForTheStepsOfAGame) {
    Completion<void> before, after;
    config.customSetupSteps = {.mainSetupPreStep = [&] { return before.task(); },
        .secondarySetupPostStep = [&] { return after.task(); }};
    config.skipCalibratingStage = config.skipStablizingStage = true;
    const auto model = MakeModel();
    // The list opens with the stage at which the model came to rest, not with those passed while
    // it was built.
    EXPECT_THAT(TakeStages(), ElementsAre(SetupStage::CustomMainSetupPreStep));
    before.Succeed();
    // Skipped stages are still visited in their order; they just don't wait.
    EXPECT_THAT(TakeStages(),
        ElementsAre(SetupStage::Calibrating, SetupStage::Stablizing, SetupStage::CustomMainSetupPostStep,
            SetupStage::CustomSecondarySetupPostStep));
    // Replacing the completion drops the old one unfulfilled, so the step ends as cancelled and
    // DisplayRule isn't reached even after 10 s.
    after = {}; // cancelled
    world.Step(10);
    EXPECT_THAT(TakeStages(), IsEmpty());
}

TEST_F(GameSetupViewModelTest, EndsWithATapOnClose) {
    const auto model = MakeModel();
    world.Step(0);
    Detect({StandingPose(firstPlace, fittingScale)});
    TakeStages();
    model->onTapCloseButton.Publish();
    // The tap alone doesn't end the model, or this first call would return false.
    EXPECT_TRUE(model->End());
    EXPECT_FALSE(model->End());
    // 20 s would be ample for the 0.6 s of Stablizing and the 3 s of the rule, had ending not
    // stopped both waits.
    world.Step(10);
    world.Step(10);
    EXPECT_THAT(TakeStages(), IsEmpty());
}

TEST_F(GameSetupViewModelTest, PlaysTheIntroOnce) {
    config.skipCalibratingStage = config.skipStablizingStage = true;
    game->shouldPlayIntroAudio = true;
    game->introAudio = std::make_shared<AudioClip>("intro", std::vector<float>(8));
    config.customSetupSteps.mainSetupPreStep = [] { return Delay(0.1f); }; // so that somebody can listen
    std::vector<std::string> sounds;
    // Both models share one game, so what the first round changes in it holds for the second. Two
    // rounds give two sounds in all, and the intro isn't among them twice.
    for (int i = 0; i < 2; ++i) {
        const auto model = MakeModel();
        model->countdownAudio = std::make_shared<AudioClip>("countdown", std::vector<float>(8));
        model->playAudio.Subscribe(*model, [&](const auto& clip) { sounds.push_back(clip->name()); });
        // The first step outlasts the 0.1 s of the custom step, the second the 3 s of the rule.
        world.Step(0.2f);
        world.Step(3.1f);
    }
    EXPECT_THAT(sounds, ElementsAre("intro", "countdown"));
}
