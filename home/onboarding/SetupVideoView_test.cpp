/*
 * Plays a short generated video in a test world and checks which buttons are offered, which one
 * the keyboard selects, and what is published and reported. Open prepares the view, Step moves
 * time on, and Press taps the selected button; the messages end up in the log.
 */
#include "home/onboarding/SetupVideoView.h"

#include "engine/testing/InterfaceTest.h"
#include "engine/testing/TestVideos.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/testing/TestReports.h"

class SetupVideo : public InterfaceTest {
protected:
    SetupVideoView& Open(bool isOnboarding) {
        const std::filesystem::path video = folder / "video.mp4";
        TestVideo::Write(world, video, 2);
        Template<SetupVideoView> view = SetupVideoView::StandardTemplate();
        // The source is changed in the template, before a view is made from it, so the real video
        // is not loaded.
        view.Change([&](SetupVideoView& changed) { changed.mediaPlayer->source = video; });
        SetupVideoView& opened = view.Instantiate();
        opened.SetModel(std::make_shared<SetupVideoViewModel>(isOnboarding));
        opened.model()->onTapNext.Subscribe(world.lifetime(), [this] { log.push_back("next"); });
        opened.model()->onTapClose.Subscribe(world.lifetime(), [this] { log.push_back("close"); });
        // Progress is 0 until the player is prepared, so the timing of the tests starts from here.
        EXPECT_TRUE(world.StepUntil([&] { return opened.mediaPlayer->IsPrepared(); }));
        return opened;
    }

    // Advances in frames of 0.05 seconds: 0.5 seconds are 10 frames, 2.5 are 50.
    void Step(double seconds) {
        for (int frame = 0; frame < seconds * 20; ++frame)
            world.Step(0.05f);
    }

    std::string Press() {
        // Noted before the tap, which may move the selection.
        const std::string name = SelectedObject() ? SelectedObject()->name : "nothing";
        input.Tap(Key::Return);
        return name;
    }

    TestFolder folder;
};

TEST_F(SetupVideo, IsSkippedOrSeenByNewPlayers) {
    SetupVideoView& view = Open(true);
    Step(0.5);
    EXPECT_EQ(Press(), "Skip");
    // Half a second of a two-second video is 25 percent; the tolerance of 6 allows for about two
    // frames, at 2.5 percent each.
    EXPECT_NEAR(Reported("skip_setup_video_at_onboarding").at(0)["video_progress"].get<double>(), 25, 6);
    EXPECT_FALSE(view.closeButton->object().IsActiveInScene());

    // The subscriber here only logs, so the view stays open and the video runs on past its end.
    Step(2);
    EXPECT_FALSE(view.skipButton->object().IsActiveInScene());
    view.ReplayPressed();
    EXPECT_TRUE(view.skipButton->object().IsActiveInScene());
    EXPECT_LT(view.GetPlayerProgress(), 0.1);
    Step(2.5);
    EXPECT_EQ(Press(), "Next");
    EXPECT_EQ(Reported("complete_watching_setup_video_at_onboarding").size(), 1u);
    // One from skip and one from next, since both publish the same message.
    EXPECT_EQ(TakeLog(), Texts({"next", "next"}));
}

TEST_F(SetupVideo, CanOnlyBeClosedByOthers) {
    const SetupVideoView& view = Open(false);
    EXPECT_EQ(Press(), "Close");
    Step(2.5);
    EXPECT_FALSE(view.nextButton->object().IsActiveInScene());
    EXPECT_EQ(Press(), "Replay");
    // Replay works on the player and publishes nothing, so only the close tap is in the log.
    EXPECT_EQ(TakeLog(), Texts({"close"}));
    EXPECT_EQ(Reported("skip_setup_video_at_onboarding").size(), 0u);
}
