/*
 * Plays the introduction video and offers the buttons that fit the moment: skip during onboarding,
 * close when watching again, and replay at the end, with next beside it for new players. SetModel
 * has to come before any button press or ShowEnd, since these read the model. ShowEnd is the one
 * place that switches between the running and the ended state; the player's messages, SetModel and
 * ReplayPressed all go through it. The buttons only publish on the model, except replay, which
 * works on the player itself.
 */
#include "home/onboarding/SetupVideoView.h"

#include "engine/core/Assets.h"
#include "engine/text/LocalizedString.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"

void SetupVideoView::OnCreated() {
    View::OnCreated();
    mediaPlayer->finished.Subscribe(*this, [this] { ShowEnd(true); });
    // A video that cannot be played counts as ended, so a new player still gets the next button.
    mediaPlayer->failed.Subscribe(*this, [this](const std::string&) { ShowEnd(true); }); // there is a way on
}

void SetupVideoView::SetModel(std::shared_ptr<SetupVideoViewModel> model) {
    // Stored before subscribing, because the handler calls ShowEnd, which reads model_.
    model_ = std::move(model);
    // The property is const in the model, so it is the first call, with the present value, that
    // sets up the buttons.
    model_->isOnboarding.Subscribe(*this, [this](bool isOnboarding) {
        closeButton->object().SetActive(!isOnboarding);
        nextButton->object().SetActive(isOnboarding);
        ShowEnd(false);
    });
}

// Their places among the keys.
enum { nextPlace, replayPlace, skipPlace, closePlace };

// Next and replay are inside the container, so next is seen only at the end and only in
// onboarding. The close button is left alone here: whoever watches again can leave at any time.
void SetupVideoView::ShowEnd(bool isAtEnd) {
    const bool isOnboarding = model_->isOnboarding.value();
    gradient->SetActive(isAtEnd);
    buttonContainer->SetActive(isAtEnd);
    skipButton->object().SetActive(!isAtEnd && isOnboarding);

    if (!keyboardController)
        return;
    // The first selected key follows what is on screen. In onboarding it goes from skip to next,
    // otherwise from close to replay.
    if (isAtEnd)
        keyboardController->initialSortOrder = isOnboarding ? nextPlace : replayPlace;
    else
        keyboardController->initialSortOrder = isOnboarding ? skipPlace : closePlace;
    // Comes last, after the buttons were switched and the order was set, since the button selected
    // until now may just have been hidden.
    keyboardController->InitializeSelection();
}

// ---- Buttons -----------------------------------------------------------------------------------------

void SetupVideoView::SkipPressed() {
    // Read before publishing, because a subscriber may close the view or stop the video. In
    // percent: 0.5 seconds of 2 give 25.
    const double progress = GetPlayerProgress() * 100;
    model_->onTapNext.Publish();
    if (model_->isOnboarding.value())
        Analytics::DidSkipSetupVideo(progress);
}

void SetupVideoView::NextPressed() {
    model_->onTapNext.Publish();
    if (model_->isOnboarding.value())
        Analytics::DidFinishSetupVideo();
}

void SetupVideoView::ClosePressed() { model_->onTapClose.Publish(); }

void SetupVideoView::ReplayPressed() {
    // Takes the end's buttons away and brings skip back for onboarding before the video starts
    // over.
    ShowEnd(false);
    mediaPlayer->SetTime(0);
    mediaPlayer->Play();
}

// Gives 0 while the video is not prepared or has no length, which also avoids a division by zero.
double SetupVideoView::GetPlayerProgress() const {
    const double length = mediaPlayer->IsPrepared() ? mediaPlayer->length() : 0;
    return length > 0 ? mediaPlayer->time() / length : 0;
}

// ---- How it looks ------------------------------------------------------------------------------------

static void AddVideo(SetupVideoView& view) {
    // Lies behind the video, so there is a dark ground until the first picture comes.
    AddPanel(view, {.color = Look::ink, .cornerRadius = 0, .name = "Ground"});
    UIImage& video = AddPicture(view, {.name = "Video"});
    view.mediaPlayer = video.object().Add<VideoPlayer>();
    view.mediaPlayer->source = AssetFile("videos/onboarding.mp4");
    // The picture shows the player's own texture, so new frames need no copying here.
    video.picture = view.mediaPlayer->texture();
}

// Adds the dimming panel before the buttons, so that they lie above it. Both are kept in the view
// for ShowEnd to switch together.
static void AddEnd(SetupVideoView& view) {
    view.gradient =
        AddPanel(view, {.color = Look::ink.WithAlpha(Look::dialogDim), .cornerRadius = 0, .name = "Gradient"})
            .object();
    LineLayout& buttons = AddRow(view, {.spacing = Look::buttonGap, .place = Center(), .name = "Buttons"});
    view.buttonContainer = buttons.object();
    view.replayButton = AddButton(buttons,
        {.label = Localized("setup_video_replay"),
            .icon = "replay",
            .kind = ButtonKind::Plain,
            .name = "Replay",
            .onClick = [&view] { view.ReplayPressed(); }});
    view.nextButton = AddButton(
        buttons, {.label = Localized("setup_video_next"), .icon = "next", .name = "Next", .onClick = [&view] {
                      view.NextPressed();
                  }});
}

Template<SetupVideoView> SetupVideoView::StandardTemplate() {
    return ViewTemplate<SetupVideoView>({.name = "SetupVideoView"}, [](SetupVideoView& view) {
        view.object().Add<WholeScreenScaler>();
        AddVideo(view);
        view.skipButton = AddButton(view,
            {.label = Localized("setup_video_skip"),
                .icon = "next",
                .kind = ButtonKind::Quiet,
                .isSmall = true,
                .place = BottomRight({Look::safeX, Look::safeY}),
                .name = "Skip",
                .onClick = [&view] { view.SkipPressed(); }});
        AddEnd(view);
        // Added after the dimming panel, so it stays above it and can still be tapped at the end.
        view.closeButton = AddRoundButton(view,
            {.icon = "close",
                .place = TopLeft({Look::safeX, Look::safeY}),
                .name = "Close",
                .onClick = [&view] { view.ClosePressed(); }});

        KeyboardController& keys = view.object().Add<KeyboardController>();
        // These places have to be the same ones that ShowEnd sets as the initial order, or the
        // wrong button would be selected.
        keys.buttons = {{view.nextButton, nextPlace}, {view.replayButton, replayPlace},
            {view.skipButton, skipPlace}, {view.closeButton, closePlace}};
        view.keyboardController = keys;
    });
}
