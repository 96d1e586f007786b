// How the player of videos looks: the video alone, and controls over it as long as they are wanted.

#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "foundation/ui/widgets/LoadingIndicator.h"
#include "gameframework/views/history/SessionVideoView.h"

// Fills three of the references that OnStart and SetupVideoPlayer switch on and off: the display,
// the loading indicator and the note. The tap is taken by the ground, which holds the picture as
// its child.
static void AddVideo(SessionVideoView& view) {
    ShapeImage& ground = AddPanel(view, {.color = black, .cornerRadius = 0, .name = "Ground"});
    ground.object().Add<PointerTarget>().tapped.Subscribe(
        view, [&view](const PointerEvent&) { view.OnVideoBackgroundPressed(); });
    view.videoDisplay = AddPicture(ground, {.name = "Video"});
    view.mediaPlayer = view.object().Add<VideoPlayer>();
    // The picture shows the player's own texture, so the player has to be added before this line.
    view.videoDisplay->picture = view.mediaPlayer->texture();

    view.loadingIndicator = AddGroup(view, {.name = "Loading"}).object();
    AddLoadingIndicator(*view.loadingIndicator);
    view.missingVideoNote = AddLabel(view,
        {.text = Localized("session_video_missing"), .weight = FontWeight::Bold, .place = Center({0, 200})})
                                .object();
}

// In a strip at the foot, which leaves the recorded score and clock free.
static void AddControls(SessionVideoView& view) {
    constexpr float stripHeight = 200;
    constexpr glm::vec2 margin(Look::safeX, 28);
    // Turns a method that returns a task into a plain click handler. The inner lambda copies
    // press, because the parameter is gone by the time of a click, while the view is held by
    // reference.
    const auto forget = [&view](Task<void> (SessionVideoView::*press)()) {
        return [&view, press] { Forget((view.*press)()); };
    };
    ShapeImage& controls = AddPanel(view,
        {.color = Look::ink.WithAlpha(0.85f),
            .cornerRadius = 0,
            .place = BottomStrip(stripHeight),
            .name = "Controls"});
    view.tintedForeground = controls.object().Add<GroupOpacity>();
    // Starts at 0 so that the first ShowTintedForeground fades in from nothing.
    view.tintedForeground->alpha = 0;
    // Goes through ConnectScrubber, since setting the reference alone would leave the slider's
    // events without a handler.
    view.ConnectScrubber(AddSlider(controls, {.place = TopStrip(64, 0, Look::safeX), .name = "Scrubber"}));

    AddRoundButton(
        controls, {.icon = "close", .place = BottomLeft(margin), .name = "Close", .onClick = [&view] {
                       view.OnClosePressed();
                   }});
    // Play and pause share this one place, as ShowPlayOrPauseButton activates just one of them at
    // a time. It lies one round button and one gap to the right of the close button's margin, at
    // the same height.
    const Place besideClose = BottomLeft(margin + glm::vec2(Look::roundButtonSize + Look::gap, 0));
    const auto addPlayButton = [&](const char* icon, auto press) -> Button& {
        return AddRoundButton(
            controls, {.icon = icon, .kind = ButtonKind::Primary, .place = besideClose, .onClick = press});
    };
    view.playButton = addPlayButton("play", [&view] { view.OnPlayButtonPressed(); });
    view.pauseButton = addPlayButton("pause", [&view] { view.OnPauseButtonPressed(); });

    LineLayout& row = AddRow(controls, {.place = BottomRight(margin), .name = "Buttons"});
    // The label matches the starting speed of 1; after that OnPlayerSpeedPressed rewrites it.
    view.playerSpeedButton = AddButton(row,
        {.label = "1.0x", .kind = ButtonKind::Quiet, .isSmall = true, .name = "Speed", .onClick = [&view] {
             view.OnPlayerSpeedPressed();
         }});
    view.shareVideoButton =
        AddRoundButton(row, {.icon = "share", .onClick = forget(&SessionVideoView::OnShareButtonPressed)});
    view.downloadButton = AddRoundButton(row,
        {.icon = "download", .name = "Save", .onClick = forget(&SessionVideoView::OnDownloadButtonPressed)});
    AddRoundButton(row,
        {.icon = "remove",
            .kind = ButtonKind::Danger,
            .name = "Delete",
            .onClick = forget(&SessionVideoView::OnDeletePressed)});
}

// Instantiating this sets the references that SetModel and OnStart use without a check, so it has
// to come before both.
Template<SessionVideoView> SessionVideoView::StandardTemplate() {
    return ViewTemplate<SessionVideoView>({.name = "SessionVideoView"}, [](SessionVideoView& view) {
        view.object().Add<WholeScreenScaler>();
        view.object().Add<ArrowNavigation>();
        AddVideo(view);
        AddControls(view);
    });
}
