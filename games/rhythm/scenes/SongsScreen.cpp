/*
 * Builds the page on which a song and its difficulty are chosen: a carousel of covers in the
 * middle, a head above it and a foot with texts, level and best score. The helpers hang their
 * parts from the page's root and store references in the page controller. Most parts get a sheet
 * of their own, whose frame goes to the animation controller so that it can move them separately.
 * The order of the helpers counts, since later ones draw over earlier ones and AddKeys refers to
 * buttons that the others made.
 */
#include "games/rhythm/scenes/SongsScreen.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Color.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/TextBlock.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ClipChildren.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollBar.h"
#include "foundation/ui/KeyboardController.h"
#include "games/rhythm/art/Covers.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/audio/BackgroundMusicController.h"
#include "games/rhythm/carousel/GalleryItemView.h"
#include "games/rhythm/carousel/GallerySelectionManager.h"
#include "games/rhythm/songs/DifficultySelector.h"
#include "games/rhythm/songs/MusicListController.h"
#include "games/rhythm/songs/MusicListItem.h"
#include "games/rhythm/songs/MusicMenuAnimationController.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/ui/EventCaptureButton.h"

namespace Rhythm {

namespace {

constexpr float coverSize = 512;
// Shared by the carousel's window and the arrows, which keeps them on one height.
constexpr float rowY = 430;
// The upper edge of the dark strip. Sheet coordinates grow downwards, so whatever belongs to the
// foot has a larger y.
constexpr float footY = 760;
constexpr int levelCount = 7;

// Needs the item's shapeRoot to be set. One opacity covers ring, disc and sign, so they appear and
// vanish together.
void AddPlayOverlay(MusicListItem& item) {
    UIRectangle& overlay = AddGroup(*item.shapeRoot, {.name = "Chosen"});
    item.normalOverlay = AddOpacity(overlay);
    ShapeImage& ring = AddPanel(overlay, {.color = transparent, .cornerRadius = 54, .name = "Ring"});
    ring.look.outline = Look::focusRingWidth;
    ring.look.outlineGap = 10;
    ring.look.gapColor = Look::ink;

    // With its center 160 from the middle and a radius of 68, the disc reaches 228, inside the
    // cover's half width of 256.
    ShapeImage& disc =
        AddPanel(overlay, {.color = Look::sun, .place = Center({160, -160}, {136, 136}), .name = "Play"});
    disc.look.outline = 8;
    disc.look.outlineColor = Look::ink;
    AddSign(disc, {.sign = "play", .size = 90, .color = Look::ink});
    // The button sits on the overlay and not on the disc, so a press anywhere on the chosen cover
    // starts the song.
    item.startButton = overlay.object().Add<EventCaptureButton>();
}

// Builds one entry of the carousel. Children added later lie on top, so the order is cover,
// darkening, veil, play overlay and last the flash, which covers them all.
MusicListItem& BuildItem(SceneObject& object) {
    Center({}, glm::vec2(coverSize)).ApplyTo(UIRectangle::On(object));
    auto& item = object.Add<MusicListItem>();
    item.galleryItemView = object.Add<GalleryItemView>();
    item.shapeRoot = AddGroup(object, {.name = "Shape"}).object();
    SceneObject& shape = *item.shapeRoot;
    item.image = AddCover(shape, Stretched());

    // The list darkens by up to a half, which is more than these covers bear.
    item.darkCover = AddPanel(shape, {.cornerRadius = 54, .name = "Dark"});
    // This opacity weakens whatever the list sets on the panel: a darkening of 0.5 comes out as
    // 0.5 * 0.6 = 0.3.
    AddOpacity(*item.darkCover, 0.6f);

    ShapeImage& veil = AddPanel(shape, {.cornerRadius = 54, .name = "NotAvailable"});
    item.notAvailableOverlay = veil.object();
    item.notAvailableText = AddLabel(veil, {.size = Look::tileText});
    AddPlayOverlay(item);
    item.flashCover = AddHiddenGroup(shape, "Flash");
    AddPanel(*item.flashCover, {.color = white.WithAlpha(0.6f), .cornerRadius = 54});
    return item;
}

void AddCarousel(MusicMenuPageController& page) {
    MusicMenuAnimationController& animation = *page.animationController;
    SceneObject& sheet = AddSheet(*page.pageRoot, "Songs");
    animation.musicList = FrameOf(sheet);
    // The covers further out would lie under the arrows.
    SceneObject& window = AddGroup(sheet, {.place = At({960, rowY}, {1500, 680}), .name = "Window"}).object();
    // The window spans x from 210 to 1710, and the arrows are centered at 148 and 1772. Its height
    // of 680 leaves 84 above and below a cover of 512, room for the ring that is drawn outside it.
    window.Add<ClipChildren>();
    GallerySelectionManager& gallery =
        AddGallery(window, Center({}, {1500, 560}), [](GallerySelectionManager& added) {
            added.itemsWidth = added.itemsHeight = coverSize;
            added.spaceBetweenItems = 50;
            added.hasScaleTransition = added.linearScale = true;
            added.freeSwipeColliderSize = true;
            added.normalAnimateSpeed = 14;
            added.moveThreshold = 10;
            added.indicatorType = GallerySelectionManager::IndicatorType::Scrollbar;
        });

    SceneObject& barSheet = AddSheet(*page.pageRoot, "Scrollbar");
    animation.musicListScrollbar = FrameOf(barSheet);
    // Gallery and bar refer to each other: the gallery keeps the bar, and the bar reports each
    // change back to the gallery. The handler holds a plain reference, so the gallery must live as
    // long as the bar.
    gallery.scrollbar = AddScrollBar(barSheet,
        {.handleShare = 0.25f,
            .trackColor = Look::ink,
            .place = At({960, 734}, {400, 16}),
            .onChange = [&gallery](float) { gallery.OnScrollbarValueChanged(); }});

    // One controller serves both the page and its animation. It sits on the page object, and
    // AddKeys reads it later.
    page.musicListController = animation.musicListController = page.object().Add<MusicListController>();
    page.musicListController->gallerySelectionManager = gallery;
    page.musicListController->musicListItemTemplate = {"Song", BuildItem};

    SceneObject& arrows = AddSheet(*page.pageRoot, "Arrows");
    page.paginationLeftArrow =
        AddRoundButton(arrows, {.icon = "back", .place = At({148, rowY}), .name = "Previous"});
    page.paginationRightArrow =
        AddRoundButton(arrows, {.icon = "next", .place = At({1772, rowY}), .name = "Next"});
    // The animation gets the opacities, while the page keeps the buttons themselves for clicks and
    // for the keyboard.
    animation.paginationLeftArrow = AddOpacity(*page.paginationLeftArrow);
    animation.paginationRightArrow = AddOpacity(*page.paginationRightArrow);
}

void AddHead(MusicMenuPageController& page) {
    SceneObject& back = AddSheet(*page.pageRoot, "Back", SheetEdge::Top);
    page.animationController->backButton = FrameOf(back);
    page.backButton = AddRoundButton(back, {.icon = "back", .place = At({148, 106}), .name = "BackToModes"});

    SceneObject& title = AddSheet(*page.pageRoot, "Title", SheetEdge::Top);
    page.animationController->pageTitle = FrameOf(title);
    page.pageTitleIcon = AddPicture(title, {.place = At({284, 106}, {92, 92})});
    // A label of 340 centered at 516 begins at 346, which leaves 16 after the icon, whose right
    // edge is at 330.
    page.pageTitle = AddLabel(title,
        {.size = Look::headingText,
            .alignment = HorizontalAlignment::Left,
            .place = At({516, 106}, {340, 100})});
}

// The strip behind all texts. It reaches past the edges of any screen.
void AddFoot(SceneObject& parent) {
    constexpr glm::vec2 size {4000, 1800};
    // Places go by their center, so half the height is added to put the upper edge on footY: 760 +
    // 900 = 1660.
    AddPanel(AddSheet(parent, "Foot"),
        {.color = Look::ink, .cornerRadius = 0, .place = At({960, footY + size.y / 2}, size)});
}

// A bar for each level, each higher than the one before. Those that are not lit leave a trace.
void AddLevelMeter(SceneObject& sheet, DifficultySelector& selector) {
    constexpr float baseline = 1020;
    constexpr float step = 40;
    for (int i = 0; i < levelCount; ++i) {
        // The heights run from 20 to 56. Half of each is taken off the baseline, so all bars stand
        // on y 1020 however high they are.
        const float height = 20 + 6 * float(i);
        const Place place = At({176 + step * float(i), baseline - height / 2}, {28, height});
        AddPanel(sheet, {.color = Look::line, .cornerRadius = 8, .place = place, .name = "Trace"});
        // Added after the trace and in the same place, so it hides the trace until it is switched
        // off itself. The selector gets the bars from the lowest level to the highest.
        selector.stars.push_back(AddPanel(sheet, {.cornerRadius = 8, .place = place, .name = "Level"}));
    }
}

// The strip belongs to the frame, so it moves along with the selector. The opacity is on the inner
// sheet only, so fading the selector leaves the strip behind the other texts.
void AddDifficultySelector(MusicMenuPageController& page) {
    SceneObject& frame = AddGroup(*page.pageRoot, {.name = "Difficulty"}).object();
    page.animationController->difficultySelector = frame;
    AddFoot(frame);
    SceneObject& sheet = AddSheet(frame, "Selector");
    auto& selector = page.object().Add<DifficultySelector>();
    page.difficultySelector = selector;
    selector.rootCanvasGroup = AddOpacity(sheet);
    // Copied from the page, which must have its audio source by now.
    selector.sfxAudioSource = page.sfxAudioSource;
    selector.clickSound = Sound("switch-on");

    selector.button = AddTile(sheet,
        {.color = white,
            .cornerRadius = Look::buttonHeight / 2,
            .place = At({296, 874}, {400, Look::buttonHeight}),
            .name = "Difficulty"});
    selector.buttonIcon =
        AddSign(*selector.button, {.sign = "replay", .color = Look::ink, .place = Center({-118, 0})})
            .object();
    selector.difficultyText = AddLabel(*selector.button,
        {.size = Look::buttonText, .color = Look::ink, .place = Center({24, 0}, {220, 80})});
    selector.spinDegrees = -360; // the way that its arrow points
    // Only the text counts as content here. The icon stays outside the mask, as it is the part
    // that spins.
    selector.contentMask = selector.difficultyText->object();
    selector.buttonFlashCover = AddHiddenGroup(*selector.button, "Flash");
    AddPanel(*selector.buttonFlashCover, {.color = Look::sun});

    AddLevelMeter(sheet, selector);
}

// Fills two references for the animation: moved is the frame of the line's sheet, wiped the label
// inside it. Long texts shrink to the width given in the options.
Label& AddFootLine(MusicMenuPageController& page, const LabelOptions& options, Ref<SceneObject>& moved,
    Ref<SceneObject>& wiped) {
    SceneObject& sheet = AddSheet(*page.pageRoot, options.name);
    Label& label = AddLabel(sheet, options);
    label.shrinksToFit = true;
    moved = FrameOf(sheet);
    wiped = label.object();
    return label;
}

void AddTexts(MusicMenuPageController& page) {
    MusicMenuAnimationController& animation = *page.animationController;
    // The title spans x from 570 to 1350, between the difficulty button, which ends at 496, and
    // the best score, which begins at 1356. A wider title would run into one of them.
    page.musicTitle =
        AddFootLine(page, {.size = 92, .place = At({960, 872}, {780, 120}), .name = "MusicTitle"},
            animation.musicTitle, animation.musicTitleMask);
    page.musicSubtitle =
        AddFootLine(page, {.weight = FontWeight::Bold, .place = At({960, 966}, {780, 60}), .name = "Artist"},
            animation.musicSubtitle, animation.musicSubtitleMask);
    // On the same row as the artist but 1700 wide, so it reaches from 110 to 1810 and crosses the
    // space of the level meter and the best score.
    page.musicDescription = AddFootLine(page,
        {.weight = FontWeight::Bold, .place = At({960, 966}, {1700, 60}), .name = "Description"},
        animation.musicDescription, animation.musicDescriptionMask);
}

void AddBestScore(MusicMenuPageController& page) {
    SceneObject& sheet = AddSheet(*page.pageRoot, "BestScore");
    SceneObject& section =
        AddGroup(sheet, {.place = At({1590, 896}, {468, 150}), .name = "Section"}).object();
    page.animationController->musicScoreSection = FrameOf(sheet);
    // The section is both what the page holds as its score and what the animation masks. The frame
    // around it is what moves.
    page.animationController->musicScoreSectionMask = page.scoreSection = section;

    AddLabel(section,
        {.text = MelodrixText("melodrix_best"),
            .size = Look::smallText,
            .weight = FontWeight::Bold,
            .place = MiddleRight({170, 46})});
    page.scoreText = AddLabel(section, {.size = 66, .color = Look::sun, .place = MiddleRight({170, -24})});
    ShapeImage& disc = AddPanel(section, {.color = Look::sun, .place = MiddleRight({}, {144, 144})});
    // A child of the disc, so the grade stays centered on it.
    page.gradeText = AddLabel(disc, {.size = 104, .color = Look::ink});
}

// No selection wanders: each key has its button.
void AddKeys(MusicMenuPageController& page) {
    // This button has no picture. It exists so that the Enter key has something to press, and it
    // needs the list controller that AddCarousel made.
    auto& start = page.pageRoot->Add("Start").Add<Button>();
    start.transition = Transition::None;
    // While the carousel still glides, the song whose title is shown is the one that is meant.
    start.clicked.Subscribe(page, [&list = *page.musicListController] {
        // Without a current song nothing is raised, so Enter does nothing on an empty list.
        if (const MusicInfoPtr song = list.CurrentQuickMusicInfo())
            list.ItemStartButtonClicked.Raise(song);
    });

    auto& keys = page.object().Add<KeyboardController>();
    // The keys start switched off, and nothing in this builder turns them on. The page reaches
    // them through keyboardController.
    keys.SetEnabled(false);
    keys.onLeftArrowButton = page.paginationLeftArrow;
    keys.onRightArrowButton = page.paginationRightArrow;
    // Both arrows press the one difficulty button, so up and down do the same.
    keys.onUpArrowButton = keys.onDownArrowButton = page.difficultySelector->button;
    keys.onEnterButton = start;
    keys.onEscapeButton = page.backButton;
    page.keyboardController = keys;
}

} // namespace

MusicMenuPageController& AddMusicMenuPage(Canvas& screen) {
    SceneObject& object = AddGroup(screen, {.name = "MusicMenuPage"}).object();
    auto& page = object.Add<MusicMenuPageController>();
    // Controllers and audio sources sit on the outer object and what is seen hangs from this root,
    // so the root can be hidden without touching them.
    page.pageRoot = AddGroup(object, {.name = "Root"}).object();
    page.animationController = object.Add<MusicMenuAnimationController>();
    page.sfxAudioSource = object.Add<AudioSource>();
    page.songScrollClip = Sound("button-focus");
    page.enterGameClip = Sound("ready");

    page.backgroundMusicController = object.Add<BackgroundMusicController>();
    BackgroundMusicController& preview = *page.backgroundMusicController;
    // A second source, apart from the one for effects, so that fading the preview leaves the
    // clicks at their own volume.
    preview.audioSource = object.Add<AudioSource>();
    preview.musicVolume = 0.8f;
    preview.musicFadeInDuration = preview.musicFadeOutDuration = 0.8f; // it is heard before its name is read

    // Added before all controls, so that it lies beneath them and they still get their input.
    AddInputBlocker(*page.pageRoot);
    page.animationController->flashBackground = AddHiddenGroup(*page.pageRoot, "Flash");
    AddPanel(
        *page.animationController->flashBackground, {.color = white.WithAlpha(0.25f), .cornerRadius = 0});

    // The strip comes with the selector, so this runs before the texts and the score, which would
    // otherwise be covered.
    AddDifficultySelector(page);
    AddCarousel(page);
    AddHead(page);
    AddTexts(page);
    AddBestScore(page);
    // Last, because it reads the arrows, the back button, the difficulty button and the list
    // controller.
    AddKeys(page);
    return page;
}

} // namespace Rhythm
