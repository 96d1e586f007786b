/*
 * Binds a view made from the standard template to a real model and checks what the player sees,
 * hears of and can press. Some tests push the model by hand, through bodyInfo or setupStage, to
 * look at one reaction of the view. Others skip calibration and let simulated time carry the
 * set-up through the rule into the countdown, where the view or a game's own counter sets the last
 * stage. Config and game must be prepared before Bind, as the model takes its config and starts at
 * that moment.
 */
#include "gameframework/ingame/setup/GameSetupView.h"

#include "engine/render/Texture.h"
#include "engine/testing/TestInput.h"
#include "foundation/configuration/Utils.h"
#include "foundation/testing/TestReports.h"
#include "gameframework/ingame/setup/ICustomSetupCounter.h"
#include "gameframework/testing/TestSetup.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/frames/FrameInformation.h"

using testing::ElementsAre;
using testing::IsEmpty;

class GameSetupViewTest : public SetupTest {
protected:
    // The four flags are compared as a whole, so a part that shows up unasked fails a test as
    // surely as a missing one.
    struct Shown {
        bool boxes, tips, text, close;
        bool operator==(const Shown&) const = default;
    };

    Shown shown() const {
        return {view.boxContainer->IsActive(), view.tipsLabel->object().IsActive(),
            view.textLabel->object().IsActive(), view.closeButton->IsActive()};
    }

    // Can be called again within a test: the same view is then bound to a new model, as the
    // recording test does.
    std::shared_ptr<GameSetupViewModel> Bind() {
        world.Step(0);
        const auto model = std::make_shared<GameSetupViewModel>(config, game, detection);
        model->localId = "local_1";
        view.SetupBindings(model);
        return model;
    }

    // Made for two players, so the view has boxes 0 and 1.
    GameSetupView& view = GameSetupView::StandardTemplate(2).Instantiate();
};

TEST_F(GameSetupViewTest, ShowsWhatEachStageNeeds) {
    game->shortRule = "Hit them!";
    const auto model = Bind();
    EXPECT_EQ(shown(), (Shown {.boxes = true, .tips = true, .text = false, .close = true}));
    const std::vector<Ref<SceneObject>> frames = {view.containerRect->object().FindNamed("BodyHintBox")};

    model->bodyInfo.Publish(0, {300, 200}, {90, 300}, false);
    const Ref<ShapeImage> frame = frames[0]->Find<ShapeImage>();
    // Body places count y downwards from the top left corner, anchored positions upwards, so 200
    // becomes -200.
    EXPECT_EQ(frame->rectangle().anchoredPosition(), glm::vec2(300, -200));
    EXPECT_EQ(frame->look.outlineColor, Look::red);
    model->bodyInfo.Publish(0, {300, 200}, {90, 300}, true);
    EXPECT_EQ(frame->look.outlineColor, white);
    // Indices 0 and 1 belong to the two boxes; an info for 2 has no frame and must be passed over.
    model->bodyInfo.Publish(2, {0, 0}, {1, 1}, true); // nobody knows that player

    // The button is hidden before the stage changes, to see that the new stage doesn't bring it
    // back.
    view.UpdateCloseButtonVisibility(false);
    model->setupStage.Set(SetupStage::DisplayRule);
    EXPECT_EQ(shown(), (Shown {.boxes = false, .tips = false, .text = true, .close = false}));
    EXPECT_EQ(view.textLabel->text(), "Hit them!");
}

TEST_F(GameSetupViewTest, FillsTheLinesOfTheRuleEvenly) {
    const std::string sentence = "Hit the numbers in their own order!";
    game->shortRule = sentence + "\nLeave the spikes!";
    config.skipCalibratingStage = config.skipStablizingStage = true;
    Bind();
    const TextBlock& rule = view.textLabel->block();
    // The rule has two lines of its own, and the long first one is broken once: 2 + 1 = 3.
    EXPECT_EQ(rule.lineCount(), 3);
    TextBlock unbroken;
    unbroken.Set(sentence, {.size = view.textLabel->style.size});
    // Two even halves are each about 0.5 of the sentence's width. Filling the first line before
    // breaking could leave it wider than 0.6.
    EXPECT_LT(rule.size().x, 0.6f * unbroken.size().x);
}

TEST_F(GameSetupViewTest, IsLeftByKeysOnlyOnPurpose) {
    const auto model = Bind();
    int exits = 0;
    model->onTapCloseButton.Subscribe(view, [&] { ++exits; });
    TestInput input;
    // Return does nothing until an arrow key has moved the choice to the close button, so a stray
    // press doesn't leave the set-up.
    input.Tap(Key::Return);
    EXPECT_EQ(exits, 0);
    input.Tap(Key::Up);
    input.Tap(Key::Return);
    EXPECT_EQ(exits, 1);
}

TEST_F(GameSetupViewTest, TheBoxesLieOnThePictureOfACameraThatSeesLessToTheSides) {
    const auto model = Bind();
    detection.captureCameraFrame.Raise({.texture = std::make_shared<Texture>(Image({192, 144}))});
    world.Step(0);
    const glm::vec2 size = view.containerRect->size();
    // The picture is 192 by 144, which is 4:3, and the container must take on that shape.
    EXPECT_NEAR(size.x / size.y, 4.0f / 3, 0.001f);
    // The second box is the one on the right, so its right edge is the first to stick out of a
    // container that has become narrower.
    EXPECT_LT(view.boxes[1]->PlaceIn(*view.containerRect).max.x, size.x);
}

TEST_F(GameSetupViewTest, CountsDown) {
    config.skipCalibratingStage = config.skipStablizingStage = true;
    const auto model = Bind();
    std::vector<std::string> texts;
    // 70 steps of 0.12 s are 8.4 s at most, so the loop ends even if Completed isn't reached.
    for (int i = 0; i < 70 && model->setupStage.value() != SetupStage::Completed; ++i) {
        world.Step(0.12f);
        // A text is noted just when it differs from the last one, since each stays for several
        // steps.
        if (texts.empty() || view.textLabel->text() != texts.back())
            texts.push_back(view.textLabel->text());
    }
    // The game has no short rule here, so the view's stand-by text comes first.
    EXPECT_THAT(texts, ElementsAre("Please provide short rule for the game.", "3", "2", "1", "GO!"));
}

TEST_F(GameSetupViewTest, StopsCountingWhenTheSetupIsLeft) {
    config.skipCalibratingStage = config.skipStablizingStage = true;
    const auto model = Bind();
    // Just past the 3 s of the rule, so the countdown has begun but isn't over.
    world.Step(3.1f);
    ASSERT_EQ(model->setupStage.value(), SetupStage::Countdown);
    model->End();
    for (int i = 0; i < 10; ++i)
        world.Step(1);
    // The view sets Completed when its counting is done; that the stage stays at Countdown shows
    // that the counting ended with the model.
    EXPECT_EQ(model->setupStage.value(), SetupStage::Countdown);
}

TEST_F(GameSetupViewTest, LeavesTheCountdownToTheGame) {
    class Counter : public Component, public ICustomSetupCounter {
    public:
        void StartCounter(float countTarget) override { target = countTarget; }
        float target = 0;
    };
    config.skipCalibratingStage = config.skipStablizingStage = true;
    Counter& counter = ActiveScene().Add("Counter").Add<Counter>();
    // The view is given the object, not the counter, and finds the interface among the object's
    // components.
    view.customSetupCounter = counter.object();
    const auto model = Bind();
    world.Step(3.1f);
    EXPECT_EQ(counter.target, 4);
    // The view has filled in the game and the callback of the counter by the time the countdown
    // stage is reached.
    EXPECT_EQ(counter.game, game);
    // The game's counter decides when the countdown is over: Completed follows from this call, not
    // from time.
    counter.counterDidEnded();
    EXPECT_EQ(model->setupStage.value(), SetupStage::Completed);
}

TEST_F(GameSetupViewTest, ReportsHowItsRecordingHasEnded) {
    using EndCause = GameSetupView::GameSetupRecordingEndCause;
    view.recordingManager = ActiveScene().Add("Recording").Add<SceneRecordingManager>([](auto& manager) {
        manager.enableScreenRecording = false; // nothing is recorded here
    });
    auto model = Bind(); // not wanted
    // No recording was started for this model, so there is none to stop and the answer is false.
    EXPECT_FALSE(view.StopRecordingIfNeeded(EndCause::Unknown).result());

    // Being in the editor makes the view want a recording; the models bound from here on have one.
    Utils::build().isEditor = true;
    model = Bind();
    bool isClosed = false;
    model->onTapCloseButton.Subscribe(*model, [&] { isClosed = true; });
    // The close button's work is a task that may take several steps, so the test waits until the
    // tap has been passed on to the model.
    Forget(view.OnTapCloseButton());
    world.StepUntil([&] { return isClosed; });
    // Clears the lines so far, so that the timeout looked for below comes from the next model.
    world.TakeLines();

    model = Bind();
    // 31 s without a tap or a finished set-up are more than a recording may last.
    world.Step(31);
    world.Step(0);
    EXPECT_THAT(world.TakeLines(), testing::Contains("Stopped steup recording due to timeout"));
    const std::vector<Json> reports = Reported("end_setup_recording");
    // Three models were bound but two reports are sent, as the first had no recording. They come
    // in the order of their ends.
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[0]["end_cause"], "ManualStop");
    EXPECT_EQ(reports[0]["local_id"], "local_1");
    EXPECT_EQ(reports[1]["end_cause"], "RecordingTimeout");
}
