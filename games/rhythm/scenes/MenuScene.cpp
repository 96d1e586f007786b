/*
 * Builds the menu: the welcome page, the choice between the two modes, the list of songs and the
 * credits, all on one screen. The functions here create the elements and hand them to page and
 * animation controllers, which do the work afterwards. Content supplies the modes and the
 * configuration, and the coordinator gets the finished pages, so it is added last. On a page, the
 * order of the calls is also the order of drawing: what is added later lies on top and gets
 * presses first.
 */
#include "games/rhythm/scenes/MenuScene.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Assets.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/text/Font.h"
#include "engine/scene/Template.h"
#include "engine/ui/ClipChildren.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/KeyboardController.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/art/Pool.h"
#include "games/rhythm/art/Rings.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/audio/BackgroundMusicController.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/menu/CreditsAnimationController.h"
#include "games/rhythm/menu/CreditsPageController.h"
#include "games/rhythm/menu/GameModeAnimationController.h"
#include "games/rhythm/menu/MainCoordinator.h"
#include "games/rhythm/menu/WelcomePageAnimationController.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/scenes/SongsScreen.h"
#include "games/rhythm/songs/MusicMenuPageController.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/ui/BlinkingAnimation.h"
#include "games/rhythm/ui/EventCaptureButton.h"

#include <filesystem>
#include <string>

namespace Rhythm {

namespace {

// The welcome page, the choice of mode and the credits share this length, so that one page leaves
// as fast as the next one comes.
constexpr float pageSeconds = 0.45f;
// The proportions are 16 to 9, as 720 / 16 = 45 and 45 * 9 = 405. A sheet of other proportions
// would be cut off or leave a gap when it is shrunk to this width.
constexpr glm::vec2 stillSize {720, 405};

// ---- Credits -------------------------------------------------------------------------------------------

Template<Label> CreditsRow(float size, FontWeight weight, const Color& color) {
    // Size, weight and colour are captured by copy, because the template makes its rows after this
    // function has returned.
    return {"Row", [=](SceneObject& object) -> Label& {
                Label& label = object.Add<Label>();
                UIRectangle::On(object);
                // The row keeps the width it is given instead of growing with its text, so a long
                // paragraph does not push past the page.
                object.Add<ContentSizeFitter>().horizontalFit = FitMode::Unconstrained;
                label.style.size = size;
                label.style.weight = weight;
                label.color = color;
                return label;
            }};
}

// Headings are looked up in the language in use when the menu is built. The names below them are
// not translated.
CreditsConfig Credits() {
    const auto text = [](const char* key) { return TableNameMethods::GetLocalizedString(key); };
    return {{{text("melodrix_credits_music"), {"Paper Boats, Kitchen Parade, Night Bikes", "Zumalo"}},
        {text("melodrix_credits_voice"), {"Festival, CMU ARCTIC (SLT)"}},
        {text("melodrix_credits_pictures"), {"Fluent Emoji, M PLUS 1, Noto Sans CJK"}}}};
}

// The controller sits on the outer object and only the root inside it is hidden, so the controller
// itself stays active while the page is out of sight.
CreditsPageController& AddCreditsPage(Canvas& screen) {
    SceneObject& object = AddGroup(screen, {.name = "CreditsPage"}).object();
    GroupOpacity& root = AddHiddenGroup(object, "Root");
    AddPanel(root, {.cornerRadius = 0});

    auto& page = object.Add<CreditsPageController>();
    page.pageRoot = root.object();
    page.creditsAnimationController = object.Add<CreditsAnimationController>();
    page.creditsAnimationController->allUICanvasGroup = root;
    page.creditsAnimationController->defaultAnimationDuration = pageSeconds;
    page.creditsConfig = Credits();
    // Rows are made inside the scroll view's content rather than the view itself, so they move
    // when the page is scrolled.
    page.creditsContentContainer =
        AddScrollView(root, {.spacing = 0, .place = Stretched(20, 50, 20, 10)}).content->object();
    // An empty object with nothing but a rectangle, which takes up room between the entries.
    page.spacingTemplate = {"Spacing", UIRectangle::On};
    page.titleTemplate = CreditsRow(26, FontWeight::Black, Look::sun);
    page.paragraphTemplate = CreditsRow(17, FontWeight::Bold, white);

    page.backButton = AddRoundButton(AddSheet(root, "Back", SheetEdge::Top),
        {.icon = "back", .kind = ButtonKind::Plain, .place = At({148, 106}), .name = "CloseCredits"});
    root.object().Add<KeyboardController>([&](KeyboardController& keys) {
        // With one button in the list, Return and Escape both lead back.
        keys.buttons = {{page.backButton, 0}};
        keys.onEscapeButton = page.backButton;
    });
    return page;
}

// ---- The two modes -------------------------------------------------------------------------------------

void PaintSlashStill(SceneObject& sheet) {
    // The scenery goes first, since the balls have to be drawn over it.
    Pool::AddScenery(sheet);
    // Places a ball by its lane and by the seconds until it arrives, using the projection of the
    // game itself, so the still looks like real play.
    const auto addBall = [&](float across, float secondsAhead, float degrees) {
        // Lifts the ball a little off the point that the pool gives, before the point is projected
        // onto the sheet.
        const glm::vec3 point = Pool::PointAt(across, secondsAhead) + glm::vec3(0, 0.3f, 0);
        AddPicture(sheet,
            {.picture = Picture("icons/melodrix-ball"),
                .place = Center(Pool::OnSheet(point), glm::vec2(2.2f * Pool::PixelsPerUnit(point)))})
            .transform()
            .SetLocalAngle(degrees);
    };
    // From the farthest to the nearest, 1.5 s, 0.7 s and 0.1 s ahead, so that a nearer ball covers
    // a farther one.
    addBall(1, 1.5f, 90);
    addBall(-1, 0.7f, 270);
    addBall(1, 0.1f, 0);
}

// Layers from back to front: the water, the person, the rings and at last the notes on them.
void PaintCatchStill(SceneObject& sheet) {
    AddPanel(sheet, {.color = MelodrixLook::lightWater, .cornerRadius = 0});
    AddPicture(
        sheet, {.picture = Picture("icons/person-raising-hand"), .place = At({880, 640}, {1000, 1000})});
    // Turns a ring's position from units into pixels and spreads the rings by a further fifth
    // sideways. A ring 100 pixels right of the middle lands at 120, while its height stays the
    // same.
    const auto addOnRing = [&](std::size_t ring, const std::string& icon, float size) {
        AddPicture(sheet,
            {.picture = Picture("icons/" + icon),
                .place = Center(Rings::all.at(ring).position / Rings::unitsPerPixel * glm::vec2(1.2f, 1),
                    glm::vec2(size))});
    };
    // Runs over the rings of both sides. Ring 0 is drawn as touched and gets the large note below,
    // so the two have to keep the same number.
    for (std::size_t ring = 0; ring < 2 * Rings::perSide; ++ring)
        addOnRing(ring, ring == 0 ? "melodrix-ring-touched" : "melodrix-ring", 290);
    addOnRing(0, "melodrix-note", 230);
    // The smaller note stands for one that is still growing on its ring.
    addOnRing(4, "melodrix-note", 150);
}

// The name given to the card is also the one by which the tests tap it, so it must not follow the
// translated title.
Button& AddModeCard(SceneObject& sheet, const GameModeInfo& mode) {
    const bool isSlash = mode.type == GameModeType::Slash;
    Button& card = AddTile(sheet,
        {.color = Look::ink,
            .cornerRadius = Look::dialogRadius,
            .place = Center({0, -40}, {768, 760}),
            .name = isSlash ? "Slash" : "Catch"});
    SceneObject& still = AddGroup(card, {.place = TopCenter({0, 24}, stillSize), .name = "Still"}).object();
    // The painted sheet has balls and rings that reach past its edge; clipping cuts them off and
    // rounds the corners.
    still.Add<ClipChildren>().cornerRadius = Look::fieldRadius;
    SceneObject& picture = AddGroup(still, {.place = Center({}, MelodrixLook::sheetSize)}).object();
    // The still is painted at full sheet size and shrunk as a whole. With a sheet 1920 wide the
    // scale would be 720 / 1920 = 0.375, and a ring of 290 would appear about 109 wide.
    picture.transform().SetLocalScale(glm::vec3(stillSize.x / MelodrixLook::sheetSize.x));
    if (isSlash)
        PaintSlashStill(picture);
    else
        PaintCatchStill(picture);

    LineLayout& name = AddRow(card, {.place = BottomCenter({0, 190})});
    AddPicture(name, {.picture = mode.bigIcon, .place = Center({}, {104, 104})});
    AddLabel(name, {.text = mode.gameModeName, .size = Look::clockText});
    AddLabel(card,
        {.text = MelodrixText(isSlash ? "melodrix_slash_rule" : "melodrix_catch_rule"),
            .weight = FontWeight::Bold,
            .place = BottomCenter({0, 40}, {700, 130})});
    return card;
}

// Fills in the half that belongs to the animation controller and returns the card as the button of
// this mode. The passed half has to be the controller's own, not a copy, or the animation would
// have nothing to move.
Button& AddModeHalf(SceneObject& root, const GameModeInfo& mode, GameModeAnimationController::Half& half) {
    using Sizes = GameModeAnimationController;
    half.cell = AddGroup(root, {.name = "Cell"}).object();
    // Both horizontal anchors are in the middle and the vertical ones at the ends, so the mask
    // starts as a strip one pixel wide and as tall as its cell.
    half.mask = AddGroup(*half.cell,
        {.place = {.anchorMin = {0.5f, 0}, .anchorMax = {0.5f, 1}, .size = {1, 0}}, .name = "Mask"})
                    .object();

    // Half an edge within the mask, so that the two floors meet in the middle of the screen.
    const float inset = Sizes::referenceModeMaskEdgeWidth / 2 / Sizes::referenceModeMaskWidth;
    // The inset is a share of the mask's width, so it scales along with the mask. With an edge of
    // 20 and a width of 1000 it would be 0.01, and the floor would reach from 0.01 to 0.99.
    UIRectangle& floor = AddGroup(
        *half.mask, {.place = {.anchorMin = {inset, 0}, .anchorMax = {1 - inset, 1}}, .name = "Floor"});
    AddPoolFloor(floor, mode.type);
    // The dimming lies over the floor and starts out invisible, with an opacity of 0.
    half.backgroundDim =
        AddOpacity(AddPanel(floor, {.color = MelodrixLook::deepWater, .cornerRadius = 0, .name = "Dim"}), 0);

    // Belongs to the cell and not to the mask, so the card is neither cut off by the mask nor
    // darkened by the dimming.
    half.centerInfo = AddOpacity(AddGroup(*half.cell, {.name = "CenterInfo"}));
    return AddModeCard(AddSheet(*half.centerInfo, "Card"), mode);
}

} // namespace

// Both halves are built by the same function and differ only in the mode they are given. Unlike on
// the welcome and credits pages, the page's root is the very object that carries the controllers.
GameModePageController& AddGameModePage(Canvas& screen) {
    SceneObject& root = AddGroup(screen, {.name = "GameModePage"}).object();
    auto& page = root.Add<GameModePageController>();
    auto& animation = root.Add<GameModeAnimationController>();
    animation.defaultAnimationDuration = pageSeconds;
    page.pageRoot = root;
    page.animationController = animation;
    page.sfxAudioSource = root.Add<AudioSource>();
    page.gameSelectClip = Sound("panel-open");
    page.backgroundMusicController = root.Add<BackgroundMusicController>();
    // The music gets an audio source of its own, apart from the one for effects, so that neither
    // has to interrupt the other.
    page.backgroundMusicController->audioSource = root.Add<AudioSource>();
    page.backgroundMusicController->curClip = Sound("play-garden");

    // Both modes have to be set before the halves are built, as the calls below dereference them.
    page.catchGameInfo = Content::Current().Mode(GameModeType::Catch);
    page.slashGameInfo = Content::Current().Mode(GameModeType::Slash);
    page.catchButton = AddModeHalf(root, *page.catchGameInfo, animation.catchHalf);
    page.slashButton = AddModeHalf(root, *page.slashGameInfo, animation.slashHalf);

    SceneObject& back = AddSheet(root, "Back", SheetEdge::Top);
    // The animation gets the frame around the button's sheet, so it can move the button without
    // touching its place on the sheet.
    animation.backButton = FrameOf(back);
    page.backButton =
        AddRoundButton(back, {.icon = "back", .place = At({148, 106}), .name = "BackToWelcome"});

    page.keyboardController = root.Add<KeyboardController>([&](KeyboardController& keys) {
        // The pages of the menu exist side by side, so these keys start switched off. Otherwise a
        // Return on the welcome page could also choose a mode here.
        keys.SetEnabled(false);
        // The numbers give the order from left to right: back, Catch, Slash. Position 0 is Catch,
        // which Return chooses first.
        keys.buttons = {{page.backButton, -1}, {page.catchButton, 0}, {page.slashButton, 1}};
        keys.onEscapeButton = page.backButton;
    });
    return page;
}

// A game in play, without its sound, behind a veil. None if the set-up has not recorded it.
static Ref<VideoPlayer> AddBackgroundVideo(SceneObject& page) {
    const std::filesystem::path file = AssetFile("videos/melodrix-slash.mp4");
    // An empty reference goes to the welcome page in this case, so whoever uses its video player
    // has to allow for none.
    if (!std::filesystem::exists(file))
        return {};
    // So large that combo and camera picture, in the upper quarter, lie outside.
    const Place zoomed {.anchorMin = {-1.0f / 6, 0}, .anchorMax = {7.0f / 6, 4.0f / 3}};
    // The place is 7/6 + 1/6 = 4/3 of the page wide and 4/3 high, so the proportions are kept. The
    // bottom edges meet, and the third of a page that sticks out on top is a quarter of the
    // picture.
    UIImage& picture = AddPicture(page, {.fit = ImageFit::Cover, .place = zoomed, .name = "Video"});
    VideoPlayer& video = picture.object().Add<VideoPlayer>();
    video.source = file;
    video.SetLooping(true);
    video.SetMuted(true);
    // The picture shows the video's own texture, so new frames appear without being copied over.
    picture.picture = PictureRef(video.texture());
    AddPanel(page, {.color = Look::pool.WithAlpha(0.7f), .cornerRadius = 0, .name = "Veil"});
    return video;
}

// The lower layers are the floor, the video and the emblem. Above them lies an area that takes a
// tap almost anywhere, and above that the buttons for home and credits.
WelcomePageController& AddWelcomePage(Canvas& screen) {
    SceneObject& object = AddGroup(screen, {.name = "WelcomePage"}).object();
    SceneObject& root = AddGroup(object, {.name = "Root"}).object();
    auto& page = object.Add<WelcomePageController>();
    auto& animation = object.Add<WelcomePageAnimationController>();
    animation.defaultAnimationDuration = pageSeconds;
    page.pageRoot = root;
    page.animationController = animation;
    page.sfxAudioSource = object.Add<AudioSource>();
    page.startButtonClip = Sound("whoosh-short");
    // Added even though the video covers it, because it is the background when there is no video.
    AddPoolFloor(root, GameModeType::Slash);
    page.backgroundVideoPlayer = AddBackgroundVideo(root);

    SceneObject& center = AddSheet(root, "Center");
    animation.centerCanvasGroup = AddOpacity(center);
    AddPanel(center, {.color = Look::ink, .place = At({960, 340}, {440, 440})});
    AddPicture(center, {.picture = Picture("icons/headphone"), .place = At({960, 334}, {330, 330})});
    AddPicture(center, {.picture = Picture("icons/melodrix-note"), .place = At({560, 300}, {170, 170})})
        .transform()
        .SetLocalAngle(14);
    AddPicture(center, {.picture = Picture("icons/melodrix-ball"), .place = At({1360, 400}, {180, 180})})
        .transform()
        .SetLocalAngle(-14);
    AddLabel(center,
        {.text = "Melodrix", .size = Look::titleText, .outline = Look::textOutline, .place = At({960, 690})});

    SceneObject& tapArea = AddGroup(root, {.name = "TapToStart"}).object();
    // Lets the whole area receive presses, including the places where nothing is drawn.
    AddInputBlocker(tapArea);
    page.tapToStartButton = tapArea.Add<EventCaptureButton>();
    // A click on the button is raised again as a click on the area around it, so both ways of
    // starting run through the same event.
    Button& start = AddButton(AddSheet(tapArea, "Start"),
        {.label = MelodrixText("melodrix_press_to_start"),
            .place = At({960, 900}),
            .name = "Start",
            .onClick = [&page] { page.tapToStartButton->PointerClicked.Raise({}, 0); }});
    // The button lies above the tap area and takes the press for itself. Unless press and release
    // were passed on, holding the button down would never count as a long press on the area.
    const auto passOn = [&](Event<PointerEvent> PointerTarget::*event) { // for the long press
        (start.*event).Subscribe(start, [&page, event](const PointerEvent& press) {
            ((*page.tapToStartButton).*event).Raise(press);
        });
    };
    passOn(&PointerTarget::pressed);
    passOn(&PointerTarget::released);
    // The blinking needs an opacity to change, and it is put on the label alone so that the
    // button's surface stays steady.
    AddOpacity(*start.label);
    start.label->object().Add<BlinkingAnimation>().endAlpha = 0.4f;

    // Added after the tap area and so above it; the other way round, a press on home or credits
    // would start the game.
    SceneObject& controls = AddSheet(root, "Controls", SheetEdge::Top);
    animation.controlsCanvasGroup = AddOpacity(controls);
    page.backButton = AddRoundButton(controls, {.icon = "home", .place = At({148, 106}), .name = "Home"});
    page.creditsButton =
        AddRoundButton(controls, {.icon = "information", .place = At({1772, 106}), .name = "Credits"});
    tapArea.Add<KeyboardController>([&](KeyboardController& keys) {
        // Start has the middle position 0, with home on its left and credits on its right, as on
        // the screen.
        keys.buttons = {{page.backButton, -1}, {start, 0}, {page.creditsButton, 1}};
        keys.onEscapeButton = page.backButton;
    });
    return page;
}

// The pages share one screen, while the transition cover is a separate part of the scene.
void BuildMenuScene(SceneObject& scene) {
    AddSingletons(scene);
    Canvas& screen = AddMenuScreen(scene);
    WelcomePageController& welcome = AddWelcomePage(screen);
    GameModePageController& modes = AddGameModePage(screen);
    MusicMenuPageController& songs = AddMusicMenuPage(screen);
    CreditsPageController& credits = AddCreditsPage(screen);
    // Added before the coordinator, as in the game scenes, so that the cover is there when the
    // coordinator starts.
    SceneTransitionController& cover = AddTransitionCover(scene);

    auto& coordinator = scene.Add("Coordinator").Add<MainCoordinator>();
    coordinator.zuConfig = Content::Current().zuConfig;
    coordinator.welcomePageController = welcome;
    coordinator.gameModePageController = modes;
    coordinator.musicMenuPageController = songs;
    coordinator.creditsPageController = credits;
    coordinator.sceneTransitionController = cover;
}

} // namespace Rhythm
