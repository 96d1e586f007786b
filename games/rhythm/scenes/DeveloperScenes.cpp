/*
 * Builds the scenes that only developers open: an index, a previewer for beatmaps, the developer
 * menu, sound tests, and single pages of the game on their own. Each scene has a build function
 * that creates the objects and hands them to a controller or test driver, which does the work.
 * DeveloperScenes lists the scenes with their functions, and both the index's buttons and the
 * registration in the catalogue are made from that list. Each listed scene has a button that leads
 * back to the index.
 */
#include "games/rhythm/scenes/DeveloperScenes.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/BeatListener.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/TextBlock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "engine/ui/widgets/Button.h"
#include "gameframework/GameCatalogue.h"
#include "games/rhythm/app/AppOutsideTesting.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/beat/AudioBeatBasedSetColorChanger.h"
#include "games/rhythm/beat/AudioBeatDetector.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/dev/AudioVisualizerTesting.h"
#include "games/rhythm/dev/DevAudioPanelController.h"
#include "games/rhythm/dev/DevDataPanelController.h"
#include "games/rhythm/dev/DevMenuController.h"
#include "games/rhythm/dev/DevMusicPanelController.h"
#include "games/rhythm/dev/PageHarnesses.h"
#include "games/rhythm/dev/PreviewerDriver.h"
#include "games/rhythm/dev/SoundCalibrationController.h"
#include "games/rhythm/menu/GameModePageController.h"
#include "games/rhythm/menu/WelcomePageController.h"
#include "games/rhythm/play/SummaryPageController.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/scenes/GameScenes.h"
#include "games/rhythm/scenes/MenuScene.h"
#include "games/rhythm/scenes/SongsScreen.h"
#include "games/rhythm/scenes/SummaryScreen.h"
#include "games/rhythm/songs/MusicMenuPageController.h"
#include "games/rhythm/ui/BlinkingAnimation.h"

#include <string>
#include <vector>

namespace Rhythm {

namespace {

constexpr int toolsOrder = 150; // above all pages

Button& AddToolButton(ElementParent parent, const std::string& label) {
    return AddButton(parent, {.label = label, .kind = ButtonKind::Plain, .isSmall = true, .name = label});
}

// An ink screen that the arrow keys can work.
Canvas& AddToolScreen(SceneObject& scene) {
    // The singletons are part of this screen, so a scene that uses it must not add them again.
    // BuildPreviewer and BuildSongsAlone start from other screens and add them themselves.
    AddSingletons(scene);
    scene.Add("Camera").Add<Camera>([](Camera& camera) { camera.background = Look::ink; });
    Canvas& screen = AddScreen(scene);
    screen.object().Add<ArrowNavigation>();
    return screen;
}

// The scene's name is both the label and what gets loaded, so it must be spelled exactly as in the
// catalogue.
Button& AddSceneButton(ElementParent parent, const std::string& sceneName, const Place& place = {}) {
    Button& button =
        AddButton(parent, {.label = sceneName, .kind = ButtonKind::Plain, .isSmall = true, .place = place});
    button.object().Add<SceneLoadingButton>([&](SceneLoadingButton& loading) {
        loading.button = button;
        loading.sceneName = sceneName;
    });
    return button;
}

// The button shows the name of the index scene, but its object is called "Back", like the one in
// the index that leads to the menu.
void AddWayToIndex(Canvas& screen) {
    AddSceneButton(screen, SceneNames::sceneIndex, BottomRight({Look::safeX, Look::safeY})).object().name =
        "Back";
}

// ---- The previewer -------------------------------------------------------------------------------------

void BuildPreviewer(SceneObject& scene) {
    // The welcome page lies at the bottom as a backdrop, with its start button and controls
    // switched off. The tools have a screen of order 1 above it, with a nearly opaque panel behind
    // them. Apart from "Browse", no control gets a handler here: they are all just handed to the
    // driver.
    AddSingletons(scene);
    auto& driver = scene.Add("Previewer").Add<PreviewerDriver>();
    driver.globalEventSystem = scene.Add<InputDispatcher>();
    driver.welcomePageController = AddWelcomePage(AddMenuScreen(scene));
    driver.welcomePageController->tapToStartButton->object().SetActive(false); // it is only the background
    // Both modes must be set before the buttons at the end of the column, which take their labels
    // from them.
    driver.slashGameModeInfo = Content::Current().Mode(GameModeType::Slash);
    driver.catchGameModeInfo = Content::Current().Mode(GameModeType::Catch);
    driver.welcomePageController->animationController->controlsCanvasGroup->object().SetActive(false);

    Canvas& screen = AddScreen(scene, {.name = "Tools", .order = 1});
    screen.object().Add<ArrowNavigation>();
    // Added first, so that it lies behind the column.
    AddPanel(screen, {.color = Look::ink.WithAlpha(0.94f), .cornerRadius = 0});
    LineLayout& column = AddColumn(screen, {.spacing = 40});

    LineLayout& file = AddRow(column);
    driver.selectedPath =
        AddTextField(file, {.placeholder = "A beatmap, or drop one here", .place = Center({}, {1400, 110})});
    // The capture refers to the driver component, which outlives this function, and not to the
    // local name.
    AddToolButton(file, "Browse").clicked.Subscribe(driver, [&driver] { driver.BrowseBeatmap(); });
    driver.infoTextArea = AddLabel(column,
        {.weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left,
            .place = Center({}, {1600, 340})});
    driver.infoTextArea->style.marks = TextMarks::Shown;
    // The field has a fixed height of 340, so the number of lines is limited as well.
    driver.infoTextArea->style.maximumLines = 6;

    // The starting time can be given in two ways, with the slider or as text, and both controls go
    // to the driver.
    LineLayout& time = AddRow(column);
    driver.skipTimePlayButton = AddRoundButton(time, {.icon = "play", .kind = ButtonKind::Plain});
    driver.skipTimeSlider = AddSlider(time, {.place = Center({}, {1200, 64})});
    driver.skipTimeLabel =
        AddTextField(time, {.text = "00:00", .place = Center({}, {240, 110}), .name = "SkipTime"});

    LineLayout& modes = AddRow(column, {.spacing = Look::buttonGap});
    driver.slashButton = AddButton(modes, {.label = driver.slashGameModeInfo->gameModeName, .icon = "play"});
    driver.catchButton = AddButton(modes, {.label = driver.catchGameModeInfo->gameModeName, .icon = "play"});

    // Stands outside the column, so that showing or hiding it does not shift the other controls.
    Label& loading = AddLabel(
        screen, {.text = "Loading", .color = Look::sun, .place = BottomLeft({Look::safeX, Look::safeY})});
    AddOpacity(loading);
    loading.object().Add<BlinkingAnimation>().duration = 0.3f;
    driver.loadingAnimation = loading.object();
    AddWayToIndex(screen);
}

// ---- The developer menu --------------------------------------------------------------------------------

void AddAudioPanel(SceneObject& panel) {
    panel.Add<DevAudioPanelController>().toggleNativeAudioButton = AddToolButton(panel, "Native Audio");
}

// The text sits in a scroll view, since a dump of all records can be longer than the panel. The
// 130 leaves room for the row of buttons.
void AddDataPanel(SceneObject& panel) {
    auto& data = panel.Add<DevDataPanelController>();
    LineLayout& buttons = AddRow(panel, {.place = TopCenter()});
    data.loadButton = AddToolButton(buttons, "Load");
    data.printAllButton = AddToolButton(buttons, "Print all");
    data.clearButton = AddToolButton(buttons, "Clear");
    data.saveDumpButton = AddToolButton(buttons, "Save dump");
    data.debugText = AddLabel(*AddScrollView(panel, {.place = Stretched(0, 130, 0, 0)}).content,
        {.size = Look::smallText, .weight = FontWeight::Bold, .alignment = HorizontalAlignment::Left});
}

// Used as a template: the music panel's controller gets this function and can make as many items
// as there are collections. The object needs a size of its own, as the items are stacked in a
// column.
DevCollectionItem& BuildCollectionItem(SceneObject& object) {
    UIRectangle::On(object).SetSize({640, Look::smallButtonHeight});
    auto& item = object.Add<DevCollectionItem>();
    item.button = AddToolButton(object, "Collection");
    return item;
}

void AddMusicPanel(SceneObject& panel) {
    // Gives back the column's object as the container for the items. The title is already in it,
    // so items added later come below.
    const auto addColumn = [&](const char* title, float x) -> SceneObject& {
        LineLayout& column = AddColumn(panel, {.place = TopCenter({x, 0})});
        AddLabel(column, {.text = title, .size = Look::headingText});
        return column.object();
    };
    auto& music = panel.Add<DevMusicPanelController>();
    // Both modes offer the same two collections; the chained assignment fills Slash first and
    // copies that to Catch.
    music.catchCollections =
        music.slashCollections = {Content::Current().allSongs, Content::Current().songsWithoutTutorial};
    music.catchCollectionContainer = addColumn("Catch", -400);
    music.slashCollectionContainer = addColumn("Slash", 400);
    music.collectionItemTemplate = {"Item", BuildCollectionItem};
}

void BuildDevMenu(SceneObject& scene) {
    Canvas& screen = AddToolScreen(scene);
    auto& menu = screen.object().Add<DevMenuController>();
    menu.zuConfig = Content::Current().zuConfig;
    menu.sceneTransitionController = AddTransitionCover(scene);
    menu.sceneTransitionController->shouldAutoPlayEnterAnimation = true;

    LineLayout& tabs = AddRow(screen, {.place = TopCenter({0, Look::safeY})});
    // The name serves three times: for the tab's label, for the panel's object, as in
    // "AudioPanel", and for telling the panels apart here. A new panel needs only an entry in this
    // table and a function to fill it.
    const std::pair<std::string, SceneObject::Fill> panels[] {
        {"Audio", AddAudioPanel}, {"Data", AddDataPanel}, {"Music", AddMusicPanel}};
    for (const auto& [name, fill] : panels) {
        SceneObject& content =
            AddGroup(screen, {.place = Stretched(Look::safeX, 220, Look::safeX, 170), .name = name + "Panel"})
                .object();
        fill(content);
        // The list is empty only in the first round, so "Audio" starts visible and the others
        // hidden. This must stay before the push_back, or no panel would be visible.
        content.SetActive(menu.allPanels.empty());
        menu.allPanels.push_back({AddToolButton(tabs, name), content});
    }
    // Added after the loop, so that it comes last in the row of tabs.
    menu.closeButton = AddButton(tabs, {.label = "Close", .isSmall = true});
    AddWayToIndex(screen);
}

// ---- Sound ---------------------------------------------------------------------------------------------

void BuildSoundCalibration(SceneObject& scene) {
    Canvas& screen = AddToolScreen(scene);
    // Has to come before the label and the buttons, so that it lies behind them and does not take
    // their presses.
    AddInputBlocker(screen);
    auto& calibration = screen.object().Add<SoundCalibrationController>();
    // The controller gets both a single source and a pool of them, as the three start buttons
    // below try different ways of playing the same click.
    calibration.audioSource = scene.Add<AudioSource>();
    calibration.audioSourceCollection = scene.Add("Pool").Add<AudioSourceCollection>();
    calibration.testSound = Sound("click");
    calibration.displayText = AddLabel(screen, {.size = Look::headingText});
    AddLabel(screen,
        {.text = "Tap the screen whenever you hear the click",
            .weight = FontWeight::Bold,
            .place = Center({0, -240})});

    LineLayout& buttons = AddRow(screen, {.place = TopCenter({0, Look::safeY})});
    calibration.startNormalButton = AddToolButton(buttons, "Normal");
    calibration.startScheduledButton = AddToolButton(buttons, "Scheduled");
    calibration.startNativeAudioButton = AddToolButton(buttons, "Native audio");
    calibration.stopButton = AddToolButton(buttons, "Stop");
    AddWayToIndex(screen);
}

// Four lights that change their colour with the music, one for each kind of changer.
void AddBeatLights(SceneObject& scene, Canvas& screen) {
    constexpr float size = 120;
    // The detector gets its beats from the listener, and the four lights below all ask this one
    // detector.
    AudioBeatDetector& detector = scene.Add<AudioBeatDetector>();
    detector.audioEventListener = scene.Add<BeatListener>();
    // Takes the common base class, so one function can set up all four kinds. They get the same
    // detector, colours and times, and differ only in what they colour.
    const auto listen = [&detector](AudioBeatBasedSetColorChanger& light) {
        light.audioBeatDetector = detector;
        light.beatColors = {Look::sun, Look::lime, Look::magenta};
        light.restColor = white;
        light.timeToBeat = 0.05f;
        light.restSmoothTime = 3;
    };

    LineLayout& row = AddRow(screen, {.place = BottomCenter({0, Look::safeY})});
    const auto addDisc = [&row]() -> ShapeImage& {
        return AddPanel(row, {.color = white, .place = Center({}, glm::vec2(size))});
    };
    // This changer and the next sit on the scene and are given a list of what to colour.
    scene.Add<AudioBeatBasedImageSetColorChanger>(listen).images = {
        AddSign(row, {.sign = "play", .size = size})};
    scene.Add<AudioBeatBasedMpImageSetColorChanger>(listen).mpImages = {addDisc()};
    // This one has no list: it sits on the disc's own object.
    addDisc().object().Add<AudioBeatBasedColorChanger>(listen);

    // The line is drawn in the world and not on the screen's canvas, so its points are in world
    // units: 3 wide, and 0.6 below the middle.
    LineRenderer& line = scene.Add("BeatLine").Add<LineRenderer>();
    line.points = {{-1.5f, -0.6f, 0}, {1.5f, -0.6f, 0}};
    scene.Add<AudioBeatBasedLineRendererSetColorChanger>(listen).lineRenderers = {line};
}

// Loading a song and the menu, the spectrum, lights, and the ready effect.
void BuildOddsAndEnds(SceneObject& scene) {
    // Several small tests share this scene. They do not depend on each other, and each gets its
    // buttons in the same row at the top.
    Canvas& screen = AddToolScreen(scene);
    LineLayout& buttons = AddRow(screen, {.place = TopCenter({0, Look::safeY})});

    auto& assets = scene.Add<AddressableAssetTesting>();
    assets.audioSource = scene.Add<AudioSource>();
    assets.loadButton = AddToolButton(buttons, "Song");
    // The same address that the content makes from the song's id, so it must change along with the
    // id "night-bikes".
    assets.address = "melodrix/night-bikes.ogg";

    auto& setup = scene.Add<SetupTesting>();
    setup.setupReadyEffectController = AddReadyEffect(screen);
    setup.button = AddToolButton(buttons, "Ready");

    auto& loading = scene.Add<AppOutsideTesting>();
    // Three ways of loading, to be compared by the time that they take and by whether the picture
    // stands still.
    loading.startSyncButton = AddToolButton(buttons, "Start sync");
    loading.loadAsyncButton = AddToolButton(buttons, "Load async");
    loading.startAsyncButton = AddToolButton(buttons, "Start async");
    loading.loadingProgressText = AddLabel(screen, {.place = TopCenter({0, 200})});
    loading.preload = [] { Picture("icons/person-raising-hand"); }; // the songs have come with the singletons

    // The container is moved and the area is scaled, so they are separate objects; scaling the
    // container would stretch the lines in it as well.
    auto& spectrum = scene.Add<AudioVisualizerTesting>();
    spectrum.itemsContainer = scene.Add("Spectrum");
    spectrum.itemsContainer->transform().SetLocalPosition({0, 0, 1});
    spectrum.itemBackground = scene.Add("SpectrumArea");
    spectrum.itemBackground->transform().SetLocalScale({4, 7, 1});
    // The return type has to be written out. Without it the lambda would return a copy of the
    // renderer and not the one on the object.
    spectrum.itemTemplate = {
        "Line", [](SceneObject& object) -> LineRenderer& { return object.Add<LineRenderer>(); }};
    AddBeatLights(scene, screen);
    AddWayToIndex(screen);
}

// ---- Single pages --------------------------------------------------------------------------------------

void AddWayToIndexAbovePage(SceneObject& scene) {
    // The page has a screen of its own, so the way back needs another one with a higher order, or
    // the page could cover it.
    AddWayToIndex(AddScreen(scene, {.name = "Tools", .order = toolsOrder}));
}

// The page is made by the same function that BuildPreviewer uses, so a change to it shows here
// too. The driver in "Testing" takes the place of the menu's own controller and gets the page and
// the cover.
void BuildWelcomeAlone(SceneObject& scene) {
    WelcomePageController& page = AddWelcomePage(AddMenuScreen(scene));
    SceneTransitionController& cover = AddTransitionCover(scene);
    auto& testing = scene.Add("Testing").Add<WelcomePageTesting>();
    testing.welcomePageController = page;
    testing.sceneTransitionController = cover;
    AddWayToIndexAbovePage(scene);
}

// Needs no cover: the driver gets the page alone.
void BuildModesAlone(SceneObject& scene) {
    GameModePageController& page = AddGameModePage(AddMenuScreen(scene));
    scene.Add("Testing").Add<GameModePageTesting>().gameModePageController = page;
    AddWayToIndexAbovePage(scene);
}

// Unlike the two scenes above, this one adds the singletons itself. The driver gets what a player
// would have chosen before reaching this page: a mode, here Slash, and the collection, here with
// the tutorial.
void BuildSongsAlone(SceneObject& scene) {
    AddSingletons(scene);
    MusicMenuPageController& page = AddMusicMenuPage(AddMenuScreen(scene));
    auto& testing = scene.Add("Testing").Add<MusicMenuPageTesting>();
    testing.musicMenuPageController = page;
    testing.gameModeInfo = Content::Current().Mode(GameModeType::Slash);
    testing.musicCollection = Content::Current().allSongs;
    AddWayToIndexAbovePage(scene);
}

void BuildSummaryAlone(SceneObject& scene) {
    SummaryPageController& page = AddSummaryPage(scene);
    auto& testing = scene.Add("Testing").Add<SummaryPageTesting>();
    testing.summaryPageController = page;
    // The last song, as the tutorial comes first in this collection. The collection must not be
    // empty, or back() would be undefined.
    testing.musicInfo = Content::Current().allSongs->musicInfos.back();
    testing.gameModeInfo = Content::Current().Mode(GameModeType::Catch);
    AddWayToIndexAbovePage(scene);
}

// The one list of these scenes: an entry here both registers a scene and gives it a button in the
// index. It is built at the first call and lasts until the program ends, so the reference stays
// valid.
const std::vector<GameCatalogue::Scene>& DeveloperScenes() {
    static const std::vector<GameCatalogue::Scene> scenes {{SceneNames::previewer, BuildPreviewer},
        {SceneNames::devMenu, BuildDevMenu}, {"SoundCalibration", BuildSoundCalibration},
        {"MelodrixOddsAndEnds", BuildOddsAndEnds}, {"MelodrixWelcome", BuildWelcomeAlone},
        {"MelodrixModes", BuildModesAlone}, {"MelodrixSongs", BuildSongsAlone},
        {"MelodrixSummary", BuildSummaryAlone}};
    return scenes;
}

void BuildIndex(SceneObject& scene) {
    // The tool screen adds the singletons, so this has to come before the data passer is looked
    // up.
    LineLayout& column = AddColumn(AddToolScreen(scene), {.spacing = 14});
    if (const auto passer = SceneTransitionDataPasser::Instance()) // it may have been left in a song
        passer->lastType = SceneTransitionType::DevToMain;
    // Leads to the game's menu and stands above the scenes. It is not in the list, as the menu is
    // not a developer scene.
    AddSceneButton(column, SceneNames::menu).object().name = "Back";
    for (const GameCatalogue::Scene& listed : DeveloperScenes())
        AddSceneButton(column, listed.name);
}

} // namespace

// The index is registered on its own and is not in the list, so it has no button to itself.
void AddDeveloperScenes(GameCatalogue& games) {
    games.AddScene(SceneNames::sceneIndex, BuildIndex);
    for (const GameCatalogue::Scene& scene : DeveloperScenes())
        games.AddScene(scene.name, scene.build);
}

} // namespace Rhythm
