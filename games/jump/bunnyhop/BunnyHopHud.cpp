/*
 * Builds the display that lies over a running level and hands its parts to the game manager. Small
 * helpers lay out one part at a time on a shared canvas, and AddBunnyHopHud calls them in turn and
 * stores what the manager will drive later. From then on the parts follow events: level resets,
 * the game state, the hero's type and captured camera frames. Each subscription is tied to the
 * display that it changes.
 */
#include "games/jump/bunnyhop/BunnyHopHud.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/EffectSequence.h"
#include "engine/render/Picture.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/ShowCameraFrame.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/HudCanvas.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "games/jump/CameraWindow.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/bunnyhop/GoalIndicator.h"
#include "games/jump/bunnyhop/art/Effects.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/FrameInformation.h"

#include <array>

namespace BunnyHop {

namespace {

constexpr int hudOrder = 10;
constexpr float sides = 60; // ledges with cherries reach far out, so the panels do, too

Scoreboard& AddFruitCount(Canvas& canvas) {
    LineLayout& panel = AddRow(canvas,
        {.background = Look::panel,
            .spacing = 4,
            .padding = {.left = 34, .right = 40},
            .place = TopLeft({sides, Look::safeY}, {0, Hud::height}),
            .name = "Fruit"});
    AddPicture(panel, {.picture = Picture("icons/cherries"), .place = Center({}, glm::vec2(88))});
    Scoreboard& board = panel.object().Add<Scoreboard>();
    board.scoreLabel = AddLabel(panel, {.text = "×0", .size = Look::clockText, .color = Look::sun});
    board.background = panel.object().Find<ShapeImage>();
    return board;
}

// Two things recolour the clock: a level reset paints it white on the panel colour, and the
// countdown feedback paints it black on lime as soon as it begins.
void AddClock(Canvas& canvas, BunnyHopGameManager& manager) {
    constexpr int tickCount = 11;
    const Pill pill = Hud::AddClock(canvas, TopRight({sides, Look::safeY}));
    Scoreboard& board = pill.surface->object().Add<Scoreboard>();
    board.scoreLabel = pill.label;
    board.background = pill.surface;
    manager.timeScoreboard = board;

    // The pill is captured by value, since the subscription and the feedback keep this lambda long
    // after the function has returned.
    const auto paint = [pill](const Color& text, const Color& background) {
        pill.label->color = text;
        pill.surface->color = background;
    };
    manager.levelWasReset.Subscribe(board, std::bind_front(paint, white, Look::panel));
    manager.countDownFeedbacks = AddFeedbacks(manager.object());
    AddCall(*manager.countDownFeedbacks, 0, std::bind_front(paint, black, Look::lime));
    // The ticks fall on the half seconds: eleven calls, at 0.5, 1.5 and so on up to 10.5 seconds
    // after the feedback has begun.
    for (int second = 0; second < tickCount; ++second)
        AddCall(
            *manager.countDownFeedbacks, float(second) + 0.5f, [] { PlaySound(Sound("last-seconds-tick")); });
}

GoalIndicator& AddGoalBar(Canvas& canvas, BunnyHopCharacterGameStateController& hero) {
    constexpr glm::vec2 size(60, 700);
    constexpr float inset = 16;
    ShapeImage& track = AddPanel(canvas, {.place = MiddleRight({120, -100}, size), .name = "GoalBar"});
    GoalIndicator& indicator = track.object().Add<GoalIndicator>();
    // The marker's highest position is the track's height less the inset at both ends: 700 - 2 *
    // 16 = 668. Bar and Way are stretched with the same inset, so a change to it moves all three
    // together.
    indicator.indicatorTopPosition = size.y - 2 * inset;
    indicator.bar = AddPanel(track, {.color = Look::sun, .place = Stretched(inset)});
    indicator.bar->fillFrom = FillFrom::Below;
    AddPicture(track, {.picture = Picture("icons/goal-flag"), .place = TopCenter({26, -76}, glm::vec2(110))});

    UIRectangle& way = AddGroup(track, {.place = Stretched(inset), .name = "Way"});
    // Both anchors sit at the bottom middle of the Way, so the marker keeps its size of 100 and
    // its height is counted from the start of the climb.
    ShapeImage& marker = AddPanel(way,
        {.color = white, .place = {.anchorMin = {0.5f, 0}, .anchorMax = {0.5f, 0}, .size = glm::vec2(100)}});
    marker.look.outline = Look::casing;
    marker.look.outlineColor = Look::ink;
    indicator.playerIndicator = marker.rectangle();
    UIImage& portrait = AddPicture(marker, {.picture = {}, .place = Stretched(6)});
    // The enum's value is the index into the array, so the pictures must stand in the order of
    // CharacterType, and a new type needs a picture here.
    hero.characterType.Subscribe(portrait, [&portrait](CharacterType type) {
        portrait.picture = Picture(
            std::array {"icons/toy-bunny", "icons/toy-monkey", "icons/toy-alicorn"}[std::size_t(type)]);
    });
    return indicator;
}

// In place of the picture that fills the screen in other games.
void ShowCameraInWindow(Canvas& canvas, ARGameCore& core) {
    // The window's handles are copied into the frame handler below, which runs for each captured
    // frame after this function has ended.
    const CameraWindow window = AddCameraWindow(canvas, BottomLeft({42, 214}, {316, 185}));
    core.videoBackground->object().SetActive(false);
    core.detectionManager->captureCameraFrame.Subscribe(*window.picture,
        [window](const FrameInformation& shown) { ShowCameraFrame(shown, *window.picture, *window.area); });
}

// Height and inner margin grow with the text: a size of 50 gives a pill 80 high with 35 inside.
// Both hints share one place, so they are meant to be seen one at a time.
SceneObject& AddHint(Canvas& canvas, const char* key, float size) {
    const Pill pill = AddPill(canvas,
        {.text = Localized(key),
            .size = size,
            .height = 1.6f * size,
            .inside = 0.7f * size,
            .place = Center({0, 190})});
    return pill.surface->object();
}

} // namespace

// The manager's playerStateController and arGameCore must be set before this call, because both
// are dereferenced here.
void AddBunnyHopHud(SceneObject& parent, BunnyHopGameManager& manager) {
    manager.cameraSpaceUI = parent.Add("CameraSpaceUI");
    Canvas& canvas = AddHudCanvas(*manager.cameraSpaceUI, hudOrder);

    manager.fruitScoreboard = AddFruitCount(canvas);
    // The hero's controller gets the same scoreboard as the manager, so both write to one fruit
    // count.
    manager.playerStateController->scoreboard = manager.fruitScoreboard;
    AddClock(canvas, manager);
    manager.goalIndicator = AddGoalBar(canvas, *manager.playerStateController);
    ShowCameraInWindow(canvas, *manager.arGameCore);

    SceneObject& startHint = AddHint(canvas, "bunny_hop_jump_to_start", Look::clockText);
    // The hint returns with each reset and goes once the state becomes Playing; other states leave
    // it as it is.
    manager.levelWasReset.Subscribe(startHint, [&startHint] { startHint.SetActive(true); });
    manager.gameState.Subscribe(startHint, [&startHint](GameState state) {
        if (state == GameState::Playing)
            startHint.SetActive(false);
    });
    manager.gameOverContainer = AddHint(canvas, "bunny_hop_time_is_up", Look::scoreText);
    // Hidden before the sound is added: the source plays when enabled, so showing the container
    // later is what sounds the end of the time.
    manager.gameOverContainer->SetActive(false);
    manager.gameOverContainer->Add<AudioSource>([](AudioSource& sound) {
        sound.SetClip(Sound("time-up"));
        sound.playsWhenEnabled = true;
    });
}

} // namespace BunnyHop
