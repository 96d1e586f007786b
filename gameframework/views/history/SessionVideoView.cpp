/*
 * Plays one session's video and keeps the controls, the scrubber and the player in step. SetModel
 * has to come before OnStart, which starts loading and asks the model for the address. From then
 * on videoIsPlaying decides which of the play and pause buttons is shown and whether the controls
 * may hide by themselves. While videoIsJumping is set, the scrubber drives the video; otherwise
 * OnFrame moves the scrubber after the video. Delayed calls and the fade carry ids, so that a
 * newer action can cancel an older one.
 */
#include "gameframework/views/history/SessionVideoView.h"

#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Tween.h"
#include "engine/text/NumberText.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/views/history/SaveSessionVideo.h"
#include "gameframework/views/history/SessionVideoViewModel.h"

static constexpr float hideControlsAfterSeconds = 2.5f;
static constexpr float followAfterSeconds = 0.25f;
// The first two ids belong to delayed calls, the third to the fade of the controls.
static constexpr const char* hideControls = "hide controls";
static constexpr const char* followPlayback = "follow playback";
static constexpr const char* transition = "transition";

// The handlers use the share and download buttons, so the template must have set these already.
void SessionVideoView::SetModel(std::shared_ptr<SessionVideoViewModel> model) {
    model_ = std::move(model);
    model_->showShareVideoButton.Subscribe(
        *this, [this](bool isShown) { shareVideoButton->object().SetActive(isShown); });
    model_->showDownloadButton.Subscribe(
        *this, [this](bool isShown) { downloadButton->object().SetActive(isShown); });
}

// ---- Loading -----------------------------------------------------------------------------------------

void SessionVideoView::OnStart() {
    // Without this the first frame would compare the pointer with {0, 0} and take the difference
    // for a movement.
    mousePosition_ = PointerPosition();
    tintedForeground->object().SetActive(false);
    playButton->object().SetActive(false);
    pauseButton->object().SetActive(false);
    if (missingVideoNote)
        missingVideoNote->SetActive(false);
    // Both handlers are in place before the video is opened, so an early failure is not missed.
    mediaPlayer->failed.Subscribe(*this, [this](const std::string&) { ShowMissingVideoNote(); });
    mediaPlayer->finished.Subscribe(*this, [this] { HandleFinishedVideo(); });
    Forget(SetupVideoPlayer());
}

// Shows the loading indicator until the video can be seen. Without an address it ends early with
// the note.
Task<void> SessionVideoView::SetupVideoPlayer() {
    constexpr int longestWait = 10; // frames
    videoDisplay->object().SetActive(false);
    loadingIndicator->SetActive(true);
    const std::optional<std::string> url = co_await model_->GetVideoUrl();
    if (!url) {
        ShowMissingVideoNote();
        co_return;
    }
    mediaPlayer->Open(*url);
    // Waits ten frames at most and then goes on, prepared or not, so a slow video does not hold
    // the screen back.
    for (int frame = 0; frame < longestWait && !mediaPlayer->IsPrepared(); ++frame)
        co_await NextFrame();
    co_await Delay(0.25f);
    loadingIndicator->SetActive(false);
    videoDisplay->object().SetActive(true);
    // Taken from the player, so the flag stays false if nothing is open.
    videoIsPlaying = mediaPlayer->IsOpen();
}

// Each call starts the 2.5 seconds anew. While the video stands still no call is planned, and the
// controls stay.
void SessionVideoView::HideControlsSoon() {
    CancelCalls(hideControls);
    if (videoIsPlaying)
        CallAfter(
            hideControlsAfterSeconds, [this] { Forget(HideTintedForeground()); }, hideControls);
}

// The player still finds the way out.
void SessionVideoView::ShowMissingVideoNote() {
    // Has to be false before the controls are shown, as they choose between play and pause by it.
    videoIsPlaying = false;
    loadingIndicator->SetActive(false);
    if (missingVideoNote)
        missingVideoNote->SetActive(true);
    ShowTintedForeground();
}

// ---- Playing -----------------------------------------------------------------------------------------

void SessionVideoView::PlayVideo() {
    // A second call must not start the time until hiding again.
    if (videoIsPlaying)
        return;
    mediaPlayer->Play();
    videoIsPlaying = true;
    ShowPlayOrPauseButton();
    HideControlsSoon();
}

void SessionVideoView::PauseVideo() {
    if (!videoIsPlaying)
        return;
    // A hide planned during playback would otherwise take the controls away from a paused video.
    CancelCalls(hideControls);
    mediaPlayer->Pause();
    videoIsPlaying = false;
    ShowPlayOrPauseButton();
}

// Returns the state before the pause, so that the caller resumes only what it has stopped itself.
bool SessionVideoView::PauseIfPlaying() {
    const bool wasPlaying = videoIsPlaying;
    PauseVideo();
    return wasPlaying;
}

// The player has stopped by itself, so only the flag is put right. If it stayed true, PlayVideo
// would return at once and the video could not be started again.
void SessionVideoView::HandleFinishedVideo() {
    CancelCalls(hideControls);
    videoIsPlaying = false;
    ShowTintedForeground();
}

void SessionVideoView::ShowPlayOrPauseButton() {
    playButton->object().SetActive(!videoIsPlaying);
    pauseButton->object().SetActive(videoIsPlaying);
    // Gives the keys a place to start from, but leaves an existing selection alone.
    if (!SelectedObject() && tintedForeground->object().IsActive())
        Select((videoIsPlaying ? pauseButton : playButton)->object());
}

void SessionVideoView::MuteVideo() { mediaPlayer->SetMuted(true); }
void SessionVideoView::UnmuteVideo() { mediaPlayer->SetMuted(false); }

// 1, 1.5, 2, 0.5 and again 1 times as fast
void SessionVideoView::OnPlayerSpeedPressed() {
    if (!mediaPlayer || !playerSpeedButton || !playerSpeedButton->label)
        return;
    // The remainder turns 2 into 0, so 2 becomes 0.5, while 0.5 becomes 1, 1 becomes 1.5 and 1.5
    // becomes 2. These steps are exact in a float, so nothing drifts.
    mediaPlayer->SetSpeed(std::fmod(mediaPlayer->speed(), 2.0f) + 0.5f);
    playerSpeedButton->label->SetText(FixedText(mediaPlayer->speed(), 1) + "x");
}

// ---- In every frame ------------------------------------------------------------------------------------

static bool IsAnyControlKeyDown() {
    constexpr Key keys[] {Key::Up, Key::Down, Key::Left, Key::Right, Key::Return, Key::JoystickButton0};
    return std::any_of(std::begin(keys), std::end(keys), [](Key key) { return WentDown(key); });
}

// A finger only moves while it is down, and its taps show and hide the controls.
void SessionVideoView::ShowControlsToMovingMouse() {
    // The new position is stored before any return, so that a movement with the button down is not
    // counted afterwards.
    const glm::vec2 earlier = std::exchange(mousePosition_, PointerPosition());
    // In the frame of the release the button is no longer held, yet the movement may still belong
    // to the tap.
    if (mousePosition_ == earlier || IsHeld(PointerButton::Left) || WentUp(PointerButton::Left))
        return;
    if (!tintedForeground->object().IsActive())
        ShowTintedForeground();
    HideControlsSoon();
}

void SessionVideoView::OnFrame() {
    if (!tintedForeground->object().IsActive() && IsAnyControlKeyDown())
        ShowTintedForeground();
    ShowControlsToMovingMouse();
    // During a jump the scrubber belongs to the player's finger or mouse, and playback must not
    // move it.
    if (videoIsJumping || !mediaPlayer || !mediaPlayer->IsPrepared())
        return;
    const int frame = mediaPlayer->frame(), lastFrame = mediaPlayer->lastFrame();
    // Together the two conditions rule out a division by zero and a value above 1. Frame 30 of 120
    // gives 0.25. A changed event from here would make the video seek to its own position.
    if (frame > 0 && lastFrame >= frame)
        scrubber->SetSilently(float(frame) / float(lastFrame));
}

// ---- Scrubbing ---------------------------------------------------------------------------------------

// Keys move it, too, whatever the pointer does meanwhile, and then it follows the video again at once.
void SessionVideoView::ConnectScrubber(Slider& slider) {
    scrubber = slider;
    slider.pressed.Subscribe(*this, [this](const PointerEvent&) { ScrubberOnPointerDown(); });
    slider.released.Subscribe(*this, [this](const PointerEvent&) { ScrubberOnPointerUp(); });
    // A press has set videoIsJumping before, so changes that come with it unset, as from keys,
    // only seek and do not pause.
    slider.changed.Subscribe(*this, [this](float) {
        if (videoIsJumping)
            ScrubberOnDrag();
        else
            SeekToScrubber();
    });
}

// Does nothing until the video is prepared. The product is cut to a whole frame: 0.5 with a last
// frame of 119 gives 59.
void SessionVideoView::SeekToScrubber() {
    if (mediaPlayer->IsPrepared())
        mediaPlayer->SetFrame(int(scrubber->normalizedValue() * float(mediaPlayer->lastFrame())));
}

// A release shortly before may still have its delayed call waiting, which would end the jump in
// the middle of this drag.
void SessionVideoView::ScrubberOnPointerDown() {
    CancelCalls(followPlayback);
    PauseVideo();
    videoIsJumping = true;
}

void SessionVideoView::ScrubberOnDrag() {
    SeekToScrubber();
    videoIsJumping = true;
}

// The jump lasts another 0.25 seconds, in which OnFrame leaves the handle where it was let go.
void SessionVideoView::ScrubberOnPointerUp() {
    PlayVideo();
    SeekToScrubber();
    CallAfter(
        followAfterSeconds, [this] { videoIsJumping = false; }, followPlayback);
}

// ---- The controls ------------------------------------------------------------------------------------

void SessionVideoView::OnVideoBackgroundPressed() {
    if (tintedForeground->object().IsActive())
        Forget(HideTintedForeground());
    else
        ShowTintedForeground();
}

void SessionVideoView::ShowTintedForeground() {
    // Has to be active first, because ShowPlayOrPauseButton selects a button only in active
    // controls.
    tintedForeground->object().SetActive(true);
    ShowPlayOrPauseButton();
    Forget(PlayTintedForegroundTransition(true));
}

// Deactivates the controls only after the fade. If they are shown again meanwhile, this wait is
// cancelled and they stay active.
Task<void> SessionVideoView::HideTintedForeground() {
    co_await PlayTintedForegroundTransition(false);
    tintedForeground->object().SetActive(false);
}

// A new one takes the place of one that is still under way, and cancels who waits for that.
Task<void> SessionVideoView::PlayTintedForegroundTransition(bool isShow) {
    if (const std::shared_ptr<Tween> earlier = FindTween(tintedForeground->object(), transition))
        earlier->Kill();
    // The unscaled clock keeps the fade independent of the game's time scale. The id lets the next
    // call find this tween.
    return Animate(PropertyOf(*tintedForeground, &GroupOpacity::alpha), isShow ? 1 : 0,
        {.seconds = Look::controlsFadeSeconds, .clock = Clock::Unscaled, .id = transition})
        ->Finished();
}

void SessionVideoView::OnClosePressed() { model_->onTapClose.Publish(); }

Task<void> SessionVideoView::OnShareButtonPressed() {
    // Blocks a second press until the sharing is over.
    shareVideoButton->isInteractable = false;
    const bool isPausedHere = PauseIfPlaying();
    model_->onTapShareVideo.Publish();
    co_await Outcome(ShareSessionVideo(*this, model_->sessionLocalId, model_->game, model_->isPersonalBest));
    shareVideoButton->isInteractable = true;
    if (isPausedHere)
        PlayVideo();
}

Task<void> SessionVideoView::OnDownloadButtonPressed() {
    downloadButton->isInteractable = false;
    const bool isPausedHere = PauseIfPlaying();
    model_->onTapDownloadVideo.Publish();
    co_await Outcome(SaveSessionVideo(*this, model_->sessionLocalId, model_->game, model_->isPersonalBest));
    downloadButton->isInteractable = true;
    // Playback goes on only if this press has interrupted it.
    if (isPausedHere)
        PlayVideo();
}

Task<void> SessionVideoView::OnDeletePressed() {
    const Ref<AlertDialogView> dialog =
        co_await AlertDialogView::Open(*this, AlertDialogViewModel::VideoDeleteAlert());
    if (!dialog)
        co_return;
    dialog->model()->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
    // The handler holds the model itself and not the view, so a confirmation still reaches the
    // model if the view is gone by then.
    dialog->model()->onTapRightButton.Subscribe(*dialog, [dialog, model = model_] {
        Forget(dialog->Close());
        model->onConfirmDeleteVideo.Publish();
    });
}
