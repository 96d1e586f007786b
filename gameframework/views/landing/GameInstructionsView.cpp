/*
 * Shows how a game is played as a row of pages, each a video, a note or both. SetModel subscribes
 * to the activity; a new one fills the videos and notes, and PlayVideo then shows the page at
 * videoPlayerIndex. The arrows change that index and call PlayVideo again, which updates the
 * arrows, the note and, if the address differs, the player. The template at the end builds the
 * widgets, so it must have run before SetModel.
 */
#include "gameframework/views/landing/GameInstructionsView.h"

#include "engine/core/Assets.h"
#include "engine/ui/Elements.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/Logger.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"

// Where videos are that have no address of their own.
static constexpr const char* videoStorage = "videos/";

// ---- The model ---------------------------------------------------------------------------------------

void GameInstructionsView::SetModel(std::shared_ptr<GameInstructionsViewModel> model) {
    model_ = std::move(model);
    model_->activityBase.Subscribe(
        *this, [this](const std::shared_ptr<ActivityBase>& game) { UpdateViewWithNewGameBase(*game); });
}

void GameInstructionsView::UpdateViewWithNewGameBase(const ActivityBase& game) {
    backgroundImage->Show(game);
    titleImage->Show(game);
    playButton->UpdateReplayButtonStyle(game);
    videos_ = game.videos;
    videoNotes_ = game.GetVideoNotes();
    // The display normally carries the player's texture; a game without videos puts its thumbnail
    // there instead, fitted inside rather than cropped.
    if (videos_.empty() && videoDisplay) {
        videoDisplay->picture = game.thumbnail;
        videoDisplay->fit = ImageFit::Inside;
    }
    // Reads videos_ and videoNotes_, so it comes after both have been replaced.
    PlayVideo(videoPlayerIndex);
    Analytics::VisitGameInstructions(game);
}

void GameInstructionsView::OnPlayPressed() { model_->onTapPlay.Publish(); }
void GameInstructionsView::OnClosePressed() { model_->onTapClose.Publish(); }

// ---- The videos --------------------------------------------------------------------------------------

void GameInstructionsView::OnRightArrowPressed() {
    // The upper end is kept by UpdateLeftRightButtons, which switches the right arrow off on the
    // last page.
    PlayVideo(++videoPlayerIndex);
    Analytics::DidTapInstructionsScreenRightArrow(*model_->activityBase.value());
}

void GameInstructionsView::OnLeftArrowPressed() {
    videoPlayerIndex = std::max(0, videoPlayerIndex - 1);
    PlayVideo(videoPlayerIndex);
    Analytics::DidTapInstructionsScreenLeftArrow(*model_->activityBase.value());
}

static std::string AddressOf(const std::string& video) {
    const bool isAddress = video.starts_with("https://") || video.starts_with("http://");
    // "b.mp4" becomes the asset file videos/b.mp4, while a full web address is passed on as it is.
    return isAddress ? video : AssetFile(videoStorage + video).string();
}

void GameInstructionsView::PlayVideo(int index) {
    UpdateLeftRightButtons(index);
    if (descriptionLabel)
        descriptionLabel->SetText(index < std::ssize(videoNotes_) ? videoNotes_[index] : "");
    // There may be more notes than videos: past the last video the note still changes and the
    // picture stays as it was.
    if (!mediaPlayer || index >= std::ssize(videos_))
        return;
    const std::string address = AddressOf(videos_[index]);
    // The exchange remembers the new address and compares it with the old one, so a video that is
    // already open is not restarted, for example on stepping back from a page that has only a
    // note.
    if (address == std::exchange(openedVideo_, address))
        return;
    Log(LogLevel::Line, "Open video at " + address);
    mediaPlayer->Open(address);
}

// At the last entry the way on ends, whichever it is; at the first one the way back.
void GameInstructionsView::UpdateLeftRightButtons(int index) {
    // The longer list sets the number of pages: 2 videos and 3 notes make 3.
    const int count = int(std::max(videos_.size(), videoNotes_.size()));
    if (count > 1) {
        leftArrowButton->object().SetActive(true);
        rightArrowButton->object().SetActive(true);
    }
    if (index >= count)
        return;
    // With 3 pages, index 0 allows only the right arrow, 1 both, and 2 only the left one.
    rightArrowButton->isInteractable = index < count - 1;
    leftArrowButton->isInteractable = index > 0 || index == count - 1;
}

// ---- How it looks ------------------------------------------------------------------------------------

static void AddVideo(GameInstructionsView& view) {
    static constexpr float edge = 12;
    static constexpr glm::vec2 size(1000, 562), uprightSize(972, 547);
    ShapeImage& frame = AddPanel(
        view, {.color = white, .cornerRadius = Look::thumbnailRadius, .hasShadow = true, .name = "Frame"});
    // The first place is for a wide screen, the second for an upright one; both sizes are close to
    // 16:9.
    PlaceBy(frame, TopCenter({0, 180}, size), TopCenter({0, 420}, uprightSize));
    // Taking the edge off the radius keeps the inner corners parallel to those of the frame.
    UIImage& display = AddPicture(frame,
        {.fit = ImageFit::Cover,
            .cornerRadius = Look::thumbnailRadius - edge,
            .place = Stretched(edge),
            .name = "Video"});
    view.mediaPlayer = display.object().Add<VideoPlayer>();
    view.mediaPlayer->SetLooping(true);
    view.mediaPlayer->failed.Subscribe(
        view, [](const std::string& reason) { Logger::LogError("Failed load video: " + reason); });
    display.picture = view.mediaPlayer->texture();
    view.videoDisplay = display;
}

static void AddArrows(GameInstructionsView& view) {
    const auto add = [&](const char* icon, auto press) -> Button& {
        Button& arrow = AddRoundButton(view, {.icon = icon, .onClick = press});
        arrow.object().SetActive(false); // until there is something to choose from
        return arrow;
    };
    view.leftArrowButton = add("back", [&view] { view.OnLeftArrowPressed(); });
    view.rightArrowButton = add("next", [&view] { view.OnRightArrowPressed(); });
    constexpr glm::vec2 size(Look::roundButtonSize);
    // On a wide screen the arrows stand beside the frame, 660 from the middle against its half
    // width of 500; upright they go below it, at 1000, since the frame ends at 420 + 547 = 967.
    PlaceBy(*view.leftArrowButton, TopCenter({-660, 409}, size), TopCenter({-120, 1000}, size));
    PlaceBy(*view.rightArrowButton, TopCenter({660, 409}, size), TopCenter({120, 1000}, size));
}

Template<GameInstructionsView> GameInstructionsView::StandardTemplate() {
    return ViewTemplate<
        GameInstructionsView>({.name = "GameInstructionsView"}, [](GameInstructionsView& view) {
        view.object().Add<WholeScreenScaler>();
        view.backgroundImage = AddGameBackground(view, WithFigure::No);
        view.titleImage = AddGameTitle(view,
            {.textSize = Look::headingText,
                .alignment = HorizontalAlignment::Center,
                .place = TopCenter({0, Look::safeY}, {800, Look::roundButtonSize})});
        AddVideo(view);
        AddArrows(view);
        view.descriptionLabel =
            AddLabel(view, {.text = "", .weight = FontWeight::Bold, .name = "Description"});
        // Starts 10 below the frame on a wide screen, which ends at 180 + 562 = 742, and below the
        // arrows on an upright one.
        PlaceBy(*view.descriptionLabel, TopCenter({0, 752}, {1500, 124}), TopCenter({0, 1140}, {888, 220}));

        Button& play = AddButton(view,
            {.label = Localized("play_button"),
                .icon = "play",
                .place = BottomCenter({0, Look::safeY}),
                .name = "Play",
                .onClick = [&view] { view.OnPlayPressed(); }});
        view.playButton = PlayButtonLarge::On(play);
        Button& close = AddRoundButton(view,
            {.icon = "close",
                .place = TopLeft({Look::safeX, Look::safeY}),
                .name = "Close",
                .onClick = [&view] { view.OnClosePressed(); }});
        KeyboardController& keys = view.object().Add<KeyboardController>();
        keys.followsLayout = true;
        keys.buttons = {{play, 0}, {close, 1}};
        // AddArrows must have run by now, otherwise these refs would be empty.
        keys.onLeftArrowButton = view.leftArrowButton;
        keys.onRightArrowButton = view.rightArrowButton;
    });
}
