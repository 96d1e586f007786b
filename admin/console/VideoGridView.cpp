/*
 * Builds a grid of muted video players and rebuilds it when the list of videos changes. A new list
 * reaches Show through the subscription made in OnCreated; Show destroys the old players and adds
 * new ones up to the player count. A player gets a view model of its own, made from the URL and id
 * of the given one. Its share and download events are passed on to the brokers of the grid, so a
 * listener subscribes once, however often the players are replaced.
 */
#include "admin/console/VideoGridView.h"

#include "admin/ToolElements.h"
#include "engine/scene/Template.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/video/VideoPlayer.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/history/SessionVideoViewModel.h"

// Enters the height of a cell, the space left free below the video and the height of the bar, so
// that the three stay in step.
static constexpr float barHeight = 64;
static constexpr float roundButtonSize = 52;

// ---- A player: the video, and a bar below it ---------------------------------------------------------

static Label& AddNote(ElementParent parent, const char* text) {
    return AddLabel(parent, {.text = text, .size = Tool::textSize, .weight = FontWeight::Bold});
}

static Button& AddSmallButton(
    ElementParent parent, const char* sign, const char* name, std::function<void()> onClick) {
    return AddRoundButton(parent,
        {.icon = sign,
            .kind = ButtonKind::Plain,
            .size = roundButtonSize,
            .name = name,
            .onClick = std::move(onClick)});
}

// They lie over the video, and a tap on that shows and hides them.
static void AddControls(SessionVideoView& view, ElementParent screen) {
    LineLayout& row = AddRow(screen,
        {.background = Look::panel,
            .cornerRadius = 0,
            .spacing = Tool::gap,
            .padding = {.left = Tool::gap, .right = Tool::gap},
            .place = BottomStrip(barHeight + Tool::gap),
            .name = "Controls"});
    view.tintedForeground = row.object().Add<GroupOpacity>();
    view.playButton = AddSmallButton(row, "play", "Play", [&view] { view.PlayVideo(); });
    view.pauseButton = AddSmallButton(row, "pause", "Pause", [&view] { view.PauseVideo(); });
    Slider& scrubber = AddSlider(row, {.place = Center({}, {100, 36}), .name = "Scrubber"});
    // With a preferred width of 0 and a flexible one, the scrubber takes the width that the
    // buttons leave over.
    scrubber.object().Add<LayoutElement>([](LayoutElement& element) {
        element.preferredWidth = 0;
        element.flexibleWidth = 1;
    });
    view.ConnectScrubber(scrubber);
    view.playerSpeedButton = Tool::AddButton(row, "1.0x", [&view] { view.OnPlayerSpeedPressed(); });
}

static SessionVideoView& BuildPlayer(SceneObject& object, const std::string& localId) {
    SessionVideoView& view = object.Add<SessionVideoView>();
    AddPanel(view, {.color = Look::line, .cornerRadius = 0, .name = "Ground"});
    ShapeImage& screen = AddPanel(
        view, {.color = black, .cornerRadius = 0, .place = Stretched(0, 0, 0, barHeight), .name = "Screen"});
    screen.object().Add<PointerTarget>().tapped.Subscribe(
        view, [&view](const PointerEvent&) { view.OnVideoBackgroundPressed(); });
    // The picture below takes its texture from this player, so the player has to be added first.
    view.mediaPlayer = object.Add<VideoPlayer>();
    view.videoDisplay = AddPicture(screen, {.picture = view.mediaPlayer->texture(), .name = "Video"});
    view.loadingIndicator = AddNote(screen, "Loading ...").object();
    view.missingVideoNote = AddNote(screen, "This video is not available.").object();
    AddControls(view, screen);

    UIRectangle& bar = AddGroup(view, {.place = BottomStrip(barHeight, 0, Tool::gap), .name = "Bar"});
    AddLabel(bar,
        {.text = Tool::OneLine(localId, 18),
            .size = Look::finePrint,
            .weight = FontWeight::Bold,
            .place = MiddleLeft(),
            .name = "Id"})
        .style.marks = TextMarks::Shown;
    LineLayout& buttons = AddRow(bar, {.spacing = Tool::gap, .place = MiddleRight(), .name = "Buttons"});
    // The model is looked up at the press, not here, because AddPlayer sets it only after the
    // player is built.
    view.shareVideoButton =
        AddSmallButton(buttons, "link", "Copy URL", [&view] { view.model()->onTapShareVideo.Publish(); });
    view.downloadButton = AddSmallButton(
        buttons, "download", "Download", [&view] { view.model()->onTapDownloadVideo.Publish(); });
    return view;
}

// ---- The list ----------------------------------------------------------------------------------------

VideoGridView& VideoGridView::AddTo(ElementParent parent, int playerCount, float playerWidth) {
    // The video keeps 16:9 and the bar comes on top of that: a width of 320 gives a cell of 320 by
    // 180 + 64 = 244.
    GridLayout& grid = AddGrid(parent,
        {.cellSize = {playerWidth, playerWidth * 9 / 16 + barHeight},
            .spacing = glm::vec2(Tool::gap),
            .place = TopStrip(0),
            .name = "Videos"});
    grid.horizontalAlignment = HorizontalAlignment::Center;
    return grid.object().Add<VideoGridView>([&](VideoGridView& list) { list.playerCount_ = playerCount; });
}

void VideoGridView::OnCreated() {
    sessionVideoViewModels.Subscribe(*this, [this](const std::vector<Video>& videos) { Show(videos); });
}

void VideoGridView::Show(const std::vector<Video>& videos) {
    // Players are not reused: the label with the id is written once, while a player is built.
    for (const Ref<SessionVideoView>& player : sessionVideoViews)
        player->object().DestroyNow();
    sessionVideoViews.clear();
    // With 4 players, 6 videos fill 4 cells and 2 videos fill 2; an empty list leaves the grid
    // empty.
    for (int index = 0; index < std::min<int>(playerCount_, int(videos.size())); ++index)
        AddPlayer(*videos[index]);
}

void VideoGridView::AddPlayer(const SessionVideoViewModel& video) {
    // Made anew for each video, since the builder puts this video's id into the bar.
    const Template<SessionVideoView> playerTemplate("Player",
        [&](SceneObject& object) -> SessionVideoView& { return BuildPlayer(object, video.sessionLocalId); });
    const Ref<SessionVideoView> player = playerTemplate.Instantiate(object());
    // A copy, so that the button settings and subscriptions below do not touch the model that the
    // caller handed in.
    const auto model = std::make_shared<SessionVideoViewModel>(video.videoUrl, video.sessionLocalId);
    model->showShareVideoButton.Set(true); // also where players may not share
    model->showDownloadButton.Set(true);
    // Listeners get the player's own model, not the element of sessionVideoViewModels, so they
    // should tell videos apart by URL or id and not by pointer.
    model->onTapShareVideo.Subscribe(*this, [this, player] { onTapShareVideo.Publish(player->model()); });
    model->onTapDownloadVideo.Subscribe(
        *this, [this, player] { onTapDownloadVideo.Publish(player->model()); });
    player->SetModel(model);
    player->MuteVideo();
    sessionVideoViews.push_back(player);
}
