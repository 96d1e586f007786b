/*
 * Runs the video view on real template, model and player objects, with short generated videos and
 * a test backend. OpenVideo writes a file for session "a", opens the view and returns once the
 * video plays. The tests then tap or call the view directly and move the time on with world.Step.
 * Many steps are chosen to fall just before or after one of the view's delays, so changing a delay
 * there means changing the steps here.
 */
#include "gameframework/views/history/SessionVideoView.h"

#include "engine/device/Desktop.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestVideos.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestGames.h"
#include "gameframework/views/history/SessionVideoViewModel.h"
#include "media/files/SessionFileManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// The world is declared first, so it is built before the other members and destroyed after them.
class VideoViewTest : public testing::Test {
protected:
    // The quality has to be the model's videoQuality, or the model would look for another file.
    static std::filesystem::path VideoOf(const std::string& session) {
        return SessionFileManager::GetLocalSessionVideoPath(
            session, SceneRecorder::Quality::p720, SessionFiles::Location::Temp);
    }

    SessionVideoView& Open(const std::string& session) {
        SessionVideoView& view = SessionVideoView::StandardTemplate().Instantiate(manager.object());
        // The model is set before the view is opened, because loading asks it for the address.
        view.SetModel(std::make_shared<SessionVideoViewModel>(session, TestGame(), false));
        Forget(manager.OpenView(view, Animated::No));
        return view;
    }

    SessionVideoView& OpenVideo(double seconds) {
        std::filesystem::create_directories(VideoOf("a").parent_path());
        TestVideo::Write(world, VideoOf("a"), seconds);
        SessionVideoView& view = Open("a");
        EXPECT_TRUE(world.StepUntil([&] { return view.mediaPlayer->IsPrepared(); }));
        // Covers the 0.25 seconds that SetupVideoPlayer waits after preparing; the empty step lets
        // it finish.
        world.Step(0.25f);
        world.Step(0);
        EXPECT_TRUE(view.videoIsPlaying);
        EXPECT_TRUE(view.videoDisplay->object().IsActive());
        return view;
    }

    // Takes the name of the button to tap, "Left" or "Right", and returns the title, which is read
    // before the tap closes the dialog.
    std::string CloseDialog(const char* button) {
        const Ref<AlertDialogView> dialog = manager.FindTopViewOfType<AlertDialogView>();
        const std::string title = dialog->model()->title.value();
        input.Tap(*dialog->object().FindNamed(button));
        world.Step(0.3f); // it has faded
        return title;
    }

    // Steps the world until the task has ended, however it ended.
    void Wait(const AnyTask& task) {
        EXPECT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
    }

    TestWorld world;
    TestInput input;
    TestBackend backend;
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
};

// Covers a tap, a pause, the hiding during playback and the return at the end.
TEST_F(VideoViewTest, ATapShowsControlsAndPlayingHidesThem) {
    SessionVideoView& view = OpenVideo(9);
    const auto areControlsShown = [&] { return view.tintedForeground->object().IsActive(); };
    EXPECT_FALSE(areControlsShown());
    input.Tap(glm::vec2(300, 600));
    EXPECT_TRUE(areControlsShown());
    input.Tap(view.pauseButton->object());
    EXPECT_FALSE(view.mediaPlayer->IsPlaying());
    // Longer than the 2.5 seconds until hiding, which do not run while the video is paused.
    world.Step(3);
    EXPECT_TRUE(areControlsShown());

    input.Tap(view.playButton->object());
    EXPECT_TRUE(view.mediaPlayer->IsPlaying());
    // Just short of the 2.5 seconds; the next step goes past them, and the two after it cover the
    // fade and its end.
    world.Step(2.4f);
    EXPECT_TRUE(areControlsShown());
    world.Step(0.2f);
    world.Step(0.5f);
    world.Step(0);
    EXPECT_FALSE(areControlsShown());

    // At the end of the video they are back.
    view.mediaPlayer->SetTime(8.9);
    // Only a tenth of a second of the nine is left, so the video finishes soon.
    EXPECT_TRUE(world.StepUntil([&] {
        world.Step(0.1f);
        return areControlsShown();
    }));
    // The finish has cleared videoIsPlaying, so play is offered and not pause.
    EXPECT_TRUE(view.playButton->object().IsActive());
}

TEST_F(VideoViewTest, AMovingMouseShowsTheControlsForAWhile) {
    SessionVideoView& view = OpenVideo(9);
    const auto areControlsShown = [&] { return view.tintedForeground->object().IsActive(); };
    // Passes the 2.5 seconds until hiding, then the fade, then lets the waiting task deactivate
    // the controls.
    const auto letThemGo = [&] {
        for (const float seconds : {2.6f, 0.5f, 0.0f})
            world.Step(seconds);
        return !areControlsShown();
    };
    // Makes sure that the controls are hidden before the mouse moves.
    ASSERT_TRUE(letThemGo());
    input.MovePointer({300, 600});
    world.Step(0);
    EXPECT_TRUE(areControlsShown());
    EXPECT_TRUE(letThemGo());
}

TEST_F(VideoViewTest, TheVideoCanRunFasterAndSlower) {
    SessionVideoView& view = OpenVideo(0.5);
    std::vector<std::string> speeds;
    for (int i = 0; i < 4; ++i) {
        view.OnPlayerSpeedPressed();
        speeds.push_back(view.playerSpeedButton->label->text());
    }
    // Four presses go once round, so the speed is 1 again for the checks below.
    EXPECT_THAT(speeds, ElementsAre("1.5x", "2.0x", "0.5x", "1.0x"));

    // Without its label the method returns before it changes the speed.
    view.playerSpeedButton->label = {};
    view.OnPlayerSpeedPressed();
    EXPECT_EQ(view.mediaPlayer->speed(), 1);
    // Neither a press nor a frame may need the player.
    view.mediaPlayer = {};
    view.OnPlayerSpeedPressed();
    world.Step(0.1f);
}

TEST_F(VideoViewTest, TheScrubberMovesTheVideoAndThenFollowsIt) {
    SessionVideoView& view = OpenVideo(4);
    world.Step(1);
    // OpenVideo has already played 0.25 seconds, so with this one it is 1.25 of 4.
    EXPECT_NEAR(view.scrubber->normalizedValue(), 1.25f / 4, 0.05f);
    view.ShowTintedForeground();
    world.Step(0.4f);

    const glm::vec2 middle = view.scrubber->rectangle().screenCenter();
    input.MovePointer(middle);
    input.Press();
    world.Step(0.1f);
    EXPECT_FALSE(view.mediaPlayer->IsPlaying());
    // The middle of four seconds is 2.
    EXPECT_NEAR(view.mediaPlayer->time(), 2, 0.1);
    world.Step(1);
    // A second has passed, but the video is paused by the press and the handle has not moved.
    EXPECT_NEAR(view.scrubber->normalizedValue(), 0.5f, 0.01f);
    input.Release();
    world.Step(0);
    EXPECT_TRUE(view.mediaPlayer->IsPlaying());
    // Within the 0.25 seconds after the release the handle still stays.
    world.Step(0.2f);
    EXPECT_NEAR(view.scrubber->normalizedValue(), 0.5f, 0.01f);
    world.Step(0.1f);
    world.Step(0.5f);
    // After 0.8 seconds of playing from 2 the video is near 2.8 of 4, which is 0.7.
    EXPECT_GT(view.scrubber->normalizedValue(), 0.6f);

    // Holds the pointer down away from the scrubber, so that the key is tried with a button
    // pressed.
    input.MovePointer({5, 5});
    input.Press();
    world.Step(0);
    view.scrubber->HandleArrow({-1, 0}); // a key is no drag: the video goes on from there
    EXPECT_FALSE(view.videoIsJumping);
    view.ScrubberOnDrag();
    EXPECT_TRUE(view.videoIsJumping);
}

// No file is written for this session, so the model finds no address.
TEST_F(VideoViewTest, WithoutAVideoThereIsAWayOut) {
    SessionVideoView& view = Open("lost");
    int closed = 0;
    view.model()->onTapClose.Subscribe(view, [&] { ++closed; });
    EXPECT_TRUE(world.StepUntil([&] { return !view.loadingIndicator->IsActive(); }));
    EXPECT_TRUE(view.missingVideoNote->IsActive());
    // The failed search is reported once, and taking the error here shows that there was no other.
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    input.Tap(*view.object().FindNamed("Close"));
    EXPECT_EQ(closed, 1);
}

TEST_F(VideoViewTest, SharingWithoutAFileManagerNamesTheFolder) {
    Desktop& desktop = world.services.Get<Desktop>();
    // Answers that no folder could be opened, which leads to the dialog.
    desktop.fileManager = [](const std::filesystem::path&) { return false; };
    SessionVideoView& view = OpenVideo(2);
    const Task<void> sharing = view.OnShareButtonPressed();
    EXPECT_FALSE(view.shareVideoButton->isInteractable);
    ASSERT_TRUE(world.StepUntil([&] { return bool(manager.FindTopViewOfType<AlertDialogView>()); }));
    world.Step(0.3f);
    // The task ends while the dialog is still open, so it does not wait for an answer.
    EXPECT_FALSE(sharing.IsRunning());
    EXPECT_TRUE(view.shareVideoButton->isInteractable);
    EXPECT_THAT(manager.FindTopViewOfType<AlertDialogView>()->model()->content.value(),
        testing::HasSubstr("folder Zumalo"));
}

TEST_F(VideoViewTest, SavingSaysWhetherItWorked) {
    Desktop& desktop = world.services.Get<Desktop>();
    SessionVideoView& view = OpenVideo(2);
    const struct {
        std::filesystem::path folder;
        // The first folder can be created, the second cannot.
        const char* title;
    } cases[] {{world.dataFolder / "videos", "Video saved"}, {"/proc/nowhere", "The video was not saved"}};
    for (const auto& [folder, title] : cases) {
        desktop.videosFolder = folder;
        const Task<void> saving = view.OnDownloadButtonPressed();
        EXPECT_FALSE(view.downloadButton->isInteractable);
        EXPECT_FALSE(view.mediaPlayer->IsPlaying());
        EXPECT_TRUE(world.StepUntil([&] {
            world.Step(0.1f);
            return !saving.IsRunning();
        }));
        EXPECT_TRUE(view.downloadButton->isInteractable);
        // OnDownloadButtonPressed had paused the video and resumes it even after a failed save,
        // before the dialog is closed.
        EXPECT_TRUE(view.mediaPlayer->IsPlaying());
        EXPECT_EQ(CloseDialog("Left"), title);
    }
    // Only the second case reports an error.
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}

TEST_F(VideoViewTest, ADeletedVideoIsGoneHereAndAtTheBackend) {
    // Without this entry the lookup by local id would find nothing to delete.
    backend.Add({.localId = "a"});
    SessionVideoView& view = OpenVideo(0.5);
    Forget(view.OnDeletePressed());
    world.Step(0.3f);
    EXPECT_EQ(CloseDialog("Left"), "Delete this video?");
    // The left button only closes the dialog, so no deletion has started.
    EXPECT_FALSE(view.model()->videoDeleteTask);
    Forget(view.OnDeletePressed());
    world.Step(0.3f);
    CloseDialog("Right");
    // The task covers both deletions, so the file and the backend can be checked after it.
    Wait(*view.model()->videoDeleteTask);
    EXPECT_FALSE(std::filesystem::exists(VideoOf("a")));
    EXPECT_EQ(backend.sessions().front().hasVideo, false);
}
