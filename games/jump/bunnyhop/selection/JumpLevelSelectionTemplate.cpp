/*
 * Builds the level selection screen. StandardTemplate hands the series of levels to BuildView,
 * which adds the view model, then the view, and fills in the map, the control selection, the debug
 * buttons and the details. Each level becomes a tile with a view model of its own, and a line
 * leads from it to the next place. Buttons mostly just publish to the view model or call it. The
 * order of building matters: parts added later lie over earlier ones, and the keyboard controllers
 * must exist before buttons are registered with them.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Rect.h"
#include "engine/motion/Easing.h"
#include "engine/motion/EffectSequence.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Drawing.h"
#include "engine/render/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "foundation/configuration/Utils.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "gameframework/toys/Toy.h"
#include "gameframework/toys/ToyImage.h"
#include "gameframework/toys/ToyPose.h"
#include "games/jump/AddMotion.h"
#include "games/jump/bunnyhop/art/Effects.h"
#include "games/jump/bunnyhop/art/Scenery.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"
#include "games/jump/bunnyhop/platforms/ParallaxScrollEffect.h"
#include "games/jump/bunnyhop/selection/BunnyHopControlSelectionView.h"
#include "games/jump/bunnyhop/selection/JumpLevelSelctionLine.h"
#include "games/jump/bunnyhop/selection/JumpLevelSelectionView.h"
#include "games/jump/bunnyhop/selection/JumpLevelSelectionViewModel.h"
#include "games/jump/bunnyhop/selection/JumpLevelTile.h"
#include "games/jump/bunnyhop/selection/LevelNameLabel.h"
#include "games/jump/bunnyhop/stars/JumpMetricsView.h"
#include "games/jump/bunnyhop/stars/StarsController.h"

#include <glm/gtc/matrix_transform.hpp>

#include <map>
#include <string>
#include <vector>

namespace BunnyHop {

// How the level selection looks.

namespace {

constexpr float discSize = 192;
constexpr float levelSpacing = 320;
constexpr float mapMargin = 230; // from its ends to the middle of a level
constexpr float lineWidth = 22;
constexpr float hillsParallax = 0.3f;

// From the left edge of the map and its middle height.
glm::vec2 LevelPosition(std::size_t index) {
    // The heights repeat after six levels: index 7 gives x = 230 + 7 * 320 = 2470 and the second
    // height, -20. An index past the last level is fine, and the last line and the width of the
    // map rely on that.
    static constexpr float heights[] {-160, -20, -150, 20, -120, 50};
    return {mapMargin + float(index) * levelSpacing, heights[index % std::size(heights)]};
}

// Both anchors are the same point, so the size stays fixed however wide the map is.
Place OnMap(glm::vec2 position, glm::vec2 size) {
    return {.anchorMin = {0, 0.5f}, .anchorMax = {0, 0.5f}, .position = position, .size = size};
}

// A ledge as levels have them, as wide as its rectangle and hanging from its upper edge.
class LedgeImage : public Graphic {
public:
    LedgeImage() { takesInput = false; }

    void Draw(Drawing& drawing, const glm::mat4& transform) override {
        using Look::pixelsPerUnit;
        const Rect area = rectangle().localArea();
        // The tile draws in units, not pixels. Dividing the area and scaling the transform by the
        // same factor cancel out, so the ledge fills its rectangle while its details keep the
        // proportions they have in a level.
        const Rect cell {area.min / pixelsPerUnit, area.max / pixelsPerUnit};
        ThemeOf(ThemeId::Basic)
            ->staticPlatformRuleTile->draw(
                drawing, glm::scale(transform, glm::vec3(pixelsPerUnit)), cell, {});
    }
};

// Shows that a level has the keys: a sun disc with the bunny on top.
class LevelFocus : public Component {
public:
    Ref<Graphic> disc;
    Ref<SceneObject> bunny;
    Ref<JumpLevelTileViewModel> model;

protected:
    void OnLateFrame() override {
        // Compared in each frame, so no event is needed when the selection moves. The component
        // has to sit on the object that gets selected, which is the disc with the button.
        const bool isFocused = SelectedObject() == Ref<SceneObject>(object());
        const Color open = isFocused ? Look::sun : white;
        // A locked level keeps its dull disc even when focused; only the bunny then shows where
        // the keys are.
        disc->color = model->locked.value() ? Look::line : open;
        bunny->SetActive(isFocused);
    }
};

// ---- The map -----------------------------------------------------------------------------------------

JumpLevelSelctionLine& AddLine(ElementParent map, glm::vec2 from, glm::vec2 to) {
    constexpr int dotCount = 7;
    // The group is as long as the way, lies at its middle and is turned along it. From the first
    // level at (230, -160) to the second at (550, -20) the way is (320, 140): a length of about
    // 349, centred at (390, -90) and turned by about 24 degrees.
    const glm::vec2 way = to - from;
    SceneObject& object =
        AddGroup(map, {.place = OnMap((from + to) / 2.0f, {glm::length(way), lineWidth}), .name = "Line"})
            .object();
    object.transform().SetLocalAngle(glm::degrees(std::atan2(way.y, way.x)));

    JumpLevelSelctionLine& line = object.Add<JumpLevelSelctionLine>();
    ShapeImage& solid = AddPanel(object, {.color = Look::sun});
    solid.look.outline = Look::casing;
    solid.look.outlineColor = Look::ink;
    line.solidLine = solid.object();
    line.nonSolidLine = AddPanel(object, {.color = white.WithAlpha(0.6f)}).object();
    line.dottedLine = AddGroup(object).object();
    // The dots are 22 wide and 44 apart, so the last is placed at 264, within the shortest way
    // between neighbours, which is about 345.
    for (int i = 0; i < dotCount; ++i)
        AddPanel(*line.dottedLine,
            {.color = white, .place = MiddleLeft({float(i) * 2 * lineWidth, 0}, glm::vec2(lineWidth))});
    return line;
}

SceneObject& AddWavingBunny(ElementParent disc) {
    ToyImage& bunny = AddToyImage(disc,
        {.model = "bunny",
            .pose = ToyPoses::Wave(),
            .place = Center({0, discSize / 2 + 130}, glm::vec2(230))});
    // Just a decoration, so it takes no taps. Its middle is 226 above the disc's and it reaches
    // down to 111, clear of the disc's edge at 96.
    bunny.takesInput = false;
    bunny.toy->shadowRadius = 0;
    // The second pose is the first with the right arm turned by a further 35, so swinging between
    // the two moves nothing but that arm.
    const ToyPose waved = ToyPoses::Wave() + ToyPose {{{"armRight", {0, 0, 35}}}};
    Animate(PoseOf(*bunny.toy), waved,
        {.seconds = 0.3f,
            .easing = Easing::InOutSine,
            .loops = TweenOptions::endless,
            .loop = Loop::BackAndForth});
    return bunny.object();
}

void AddLock(ElementParent lockedView, const std::string& levelName) {
    // Goes by the name of a level, not its index, so a level called 3 shows the mushroom wherever
    // it stands in a series. Other names get the lock alone.
    static const std::map<std::string, std::string> newPickups {
        {"3", "mushroom"}, {"5", "golden-carrot"}, {"6", "jetpack"}};
    AddPicture(lockedView, {.picture = Picture("icons/locked"), .place = Center({0, 2}, glm::vec2(104))})
        .takesInput = false;
    if (newPickups.contains(levelName))
        AddPicture(lockedView,
            {.picture = Picture("icons/" + newPickups.at(levelName)),
                .place = Center(glm::vec2(discSize / 2), glm::vec2(110))})
            .transform()
            .SetLocalAngle(-12);
}

EffectSequence& AddRefusal(JumpLevelTile& tile) {
    EffectSequence& feedbacks = AddFeedbacks(tile.object());
    // Whether the level is locked is asked when the effect plays, not when it is built, because a
    // level can be unlocked while the screen is up. For an open level nothing happens.
    AddCall(feedbacks, 0, [&tile] {
        constexpr float seconds = 0.4f;
        if (!tile.viewModel->locked.value())
            return;
        PlaySound(Sound("error"));
        // A tap in the middle of an earlier shake would otherwise start the new one from a tilted
        // lock.
        tile.lockedView->transform().SetLocalAngle(0);
        Animate(LocalAngleOf(*tile.lockedView), 20, {.seconds = seconds, .easing = Punch(seconds)});
    });
    return feedbacks;
}

Button& AddLevel(ElementParent map, const LevelRef& level, std::size_t index, JumpLevelSelctionLine& line) {
    SceneObject& object =
        AddGroup(map, {.place = OnMap(LevelPosition(index), glm::vec2(discSize)), .name = "Tile"}).object();
    JumpLevelTileViewModel& model = object.Add<JumpLevelTileViewModel>();
    model.config.Set(level);
    // Until something else sets it, only the first level of a series is open.
    model.locked.Set(index > 0);
    JumpLevelTile& tile = object.Add<JumpLevelTile>();
    tile.viewModel = model;
    tile.line = line;

    AddGroup(object, {.place = Center({0, -discSize / 2 - 30}, {264, 76}), .name = "Ledge"})
        .object()
        .Add<LedgeImage>();
    ShapeImage& disc = AddPanel(object, {.color = white, .name = "Level " + level->name});
    disc.look.outline = 6;
    disc.look.outlineColor = Look::ink;
    // The button goes on the disc rather than on the tile, so the ledge, the bunny and the stars
    // are not part of it.
    Button& button = disc.object().Add<Button>();
    button.clicked.Subscribe(tile, [&tile] { tile.OnTapTile(); });
    LevelFocus& focus = disc.object().Add<LevelFocus>();
    focus.disc = disc;
    focus.model = model;
    focus.bunny = AddWavingBunny(object);

    // Both the open and the locked look are built for each level, since its state can change
    // later.
    tile.unlockedView = AddGroup(object, {.name = "Open"}).object();
    tile.tmpText = AddLabel(
        *tile.unlockedView, {.text = "", .size = Look::scoreText, .color = Look::ink, .name = "Name"});
    tile.tmpText->takesInput = false;
    tile.starsController = AddStars(*tile.unlockedView, {.size = 76, .position = {0, -152}});
    tile.lockedView = AddGroup(object, {.name = "Locked"}).object();
    AddLock(*tile.lockedView, level->name);
    tile.tapFeedbacks = AddRefusal(tile);
    return button;
}

void AddMap(JumpLevelSelectionView& view, ScrollView& scroll, const JumpLevelSeries& series) {
    UIRectangle& map = AddGroup(*view.levelMapContainer, {.name = series.seriesName});
    std::vector<Ref<JumpLevelSelctionLine>> lines; // below all levels
    // There are as many lines as levels: the last one leads from the last level to the empty place
    // after it. They get a loop of their own because a line added after a tile would cover it.
    for (std::size_t i = 0; i < series.levels.size(); ++i)
        lines.push_back(AddLine(map, LevelPosition(i), LevelPosition(i + 1)));

    KeyboardController& keys = *view.viewModel->listViewKeyboardController;
    for (std::size_t i = 0; i < series.levels.size(); ++i) {
        Button& button = AddLevel(map, series.levels[i], i, *lines[i]);
        // The number of buttons so far serves as the index, so counting goes on from one series to
        // the next: after a series of six levels, the next one starts at 6.
        keys.RegisterButton({button, int(keys.buttons.size())});
        button.selected.Subscribe(scroll, [&scroll, &button] {
            // A level may be selected before the scroll view has been laid out; without this,
            // scrolling would go by outdated positions.
            LayOut(scroll.object());
            scroll.ScrollTo(button.rectangle(), levelSpacing);
        });
    }
}

UIRectangle& AddScenery(ElementParent parent, SceneryImage::Layer layer, const Place& place) {
    UIRectangle& rectangle = AddGroup(parent, {.place = place, .name = "Scenery"});
    SceneryImage& image = rectangle.object().Add<SceneryImage>();
    image.colors = ThemeOf(ThemeId::Basic)->colors;
    image.layer = layer;
    return rectangle;
}

void AddMaps(JumpLevelSelectionView& view, const std::vector<JumpLevelSeries>& maps) {
    std::size_t longest = 0;
    for (const JumpLevelSeries& series : maps)
        longest = std::max(longest, series.levels.size());
    // The map ends at the place after the last level of the longest series, where that series'
    // last line ends too. Six levels give 230 + 6 * 320 = 2150.
    const float width = LevelPosition(longest).x;

    AddScenery(view, SceneryImage::Layer::Sky, Stretched());
    // Negative insets let the hills reach beyond the screen: by 320 on one side and by the map's
    // width times the parallax on the other, 645 for a width of 2150. The hills shift by no more
    // than that while the map scrolls through its width, so their end stays out of sight.
    UIRectangle& hills =
        AddScenery(view, SceneryImage::Layer::Hills, Stretched(-levelSpacing, 0, -width * hillsParallax, 0));
    ScrollView& scroll = AddScrollView(view, {.isHorizontal = true, .padding = {}});
    // The hills are a child of the view, not of the scrolled content, which would carry them along
    // at full speed.
    scroll.object().Add<ParallaxScrollEffect>().targets = {{hills, hillsParallax}};
    // AddMap hangs its group below this container, so it must be set before the loop.
    view.levelMapContainer =
        AddGroup(*scroll.content, {.place = Center({}, {width, 1080}), .name = "Maps"}).object();
    for (const JumpLevelSeries& series : maps)
        AddMap(view, scroll, series);
}

// ---- What lies over it -------------------------------------------------------------------------------

void AddDetails(JumpLevelSelectionView& view) {
    JumpLevelSelectionViewModel& model = *view.viewModel;
    view.levelDetailsView = AddGroup(view, {.name = "Details"}).object();
    // Built hidden, so the screen opens with the map.
    view.levelDetailsView->SetActive(false);
    LineLayout& dialog = AddDialog(*view.levelDetailsView, {.width = 960});
    view.levelNameLocalizedString = ShowLevelName(
        AddLabel(dialog, {.text = "", .size = Look::clockText, .color = Look::ink, .name = "Name"}),
        "bunny_hop_level");
    view.bestRecordStarsController = AddStars(dialog, {});
    view.bestRecordMetricView = AddMetrics(dialog, {.color = Look::ink});
    view.nextLevelMetricView =
        AddMetrics(dialog, {.isGoal = true, .size = Look::bodyText, .color = Look::line});
    view.rule = AddLabel(dialog,
        {.text = Localized("game_bunny_hop_rule"),
            .weight = FontWeight::Bold,
            .color = Look::ink,
            .place = Center({}, {770, 0})}) // a line for each sentence
                    .object();
    Button& play = AddButton(AddRow(dialog, {.padding = {.top = Look::gap}}),
        {.label = Localized("play_button"), .icon = "play", .name = "PlayLevel", .onClick = [&model] {
             model.onTapLevelPlayButton.Publish();
         }});
    AddLabel(dialog, {.text = Localized("setup_instruction_then_step_back"), .color = Look::ink});
    // The details have a controller of their own, so that while it is in charge the keys reach
    // only this button and the back button, not the levels behind the dialog.
    model.levelDetailsViewKeyboardController->RegisterButton({play, 0});

    view.showDetailsViewFeedbacks = AddFeedbacks(view.object(), "panel-open");
    // The dialog grows from 0.8 to its full size, and OutBack carries it a little beyond before it
    // settles.
    AddMotion(*view.showDetailsViewFeedbacks, LocalScaleOf(dialog.object()), glm::vec3(0.8f), glm::vec3(1),
        Look::screenFadeSeconds, Easing::OutBack);
}

void AddDebugButtons(JumpLevelSelectionView& view) {
    JumpLevelSelectionViewModel& model = *view.viewModel;
    LineLayout& row =
        AddRow(view, {.place = BottomRight({Look::safeX, Look::safeY}), .name = "DebugButtons"});
    view.debugButtons = row.object();
    // Keeps the label instead of the button, so that the text can change with the state.
    view.testingLevelButtonText = AddButton(
        row, {.label = "Map", .kind = ButtonKind::Quiet, .isSmall = true, .onClick = [&model] {
                  model.OnTapToggleLevelButton();
              }}).label;
    AddButton(row, {.label = "Unlock all", .kind = ButtonKind::Quiet, .isSmall = true, .onClick = [&model] {
                        model.forceUnlockAllLevels.Set(!model.forceUnlockAllLevels.value());
                    }});
    // The row is built in production too; this flag is what tells that it should not be shown
    // there.
    model.showDebugButtons.Set(!Utils::isProduction());
}

KeyboardController& AddKeys(SceneObject& object) {
    // Switched off while being added, so that the controllers of the map and the details don't
    // both answer the same key from the start.
    return object.Add("Keys").Add<KeyboardController>(
        [](KeyboardController& keys) { keys.SetEnabled(false); });
}

JumpLevelSelectionView& BuildView(SceneObject& object, const std::vector<JumpLevelSeries>& maps) {
    MakeScreen(object, {.name = "LevelSelection"});
    object.Add<WholeScreenScaler>([](auto& scaler) { scaler.portrait = {1080, 1080}; });
    JumpLevelSelectionViewModel& model = object.Add<JumpLevelSelectionViewModel>(); // starts before the view
    JumpLevelSelectionView& view = object.Add<JumpLevelSelectionView>();
    view.viewModel = model;
    // Must come before AddMaps and AddDetails, which reach these controllers through the view's
    // model to register their buttons.
    model.listViewKeyboardController = AddKeys(object);
    model.levelDetailsViewKeyboardController = AddKeys(object);

    AddMaps(view, maps);
    model.levelMapContainer = view.levelMapContainer;
    Label& title = AddLabel(view,
        {.text = Localized("bunny_hop_pick_a_level"),
            .size = Look::clockText,
            .outline = Look::textOutline,
            .place = TopLeft({300, Look::safeY})});
    view.initialTransitionFeedbacks = AddFeedbacks(object);
    AddMotion(*view.initialTransitionFeedbacks, LocalScaleOf(title.object()), glm::vec3(0.8f), glm::vec3(1),
        Look::screenFadeSeconds, Easing::OutBack);
    view.controlSelectionView = BunnyHopControlSelectionView::AddTo(view, BottomCenter({0, Look::safeY}));
    AddDebugButtons(view);
    // Added after the map, the control selection and the debug buttons so as to cover them. The
    // back button follows later and stays within reach above the open dialog.
    AddDetails(view);

    Button& back = AddRoundButton(view,
        {.icon = "back", .place = TopLeft({Look::safeX, Look::safeY}), .name = "Back", .onClick = [&model] {
             model.onTapBackButton.Publish();
         }});
    for (const auto& keys : {model.listViewKeyboardController, model.levelDetailsViewKeyboardController}) {
        // Stands before the other buttons, whose indices start at 0. Registering it only now also
        // keeps it out of the count from which AddMap takes the indices of the levels.
        keys->RegisterButton({back, -1});
        // Escape does the same as the back button, on the map and in the details alike.
        keys->onEscapeButton = back;
    }
    return view;
}

} // namespace

Template<JumpLevelSelectionView> JumpLevelSelectionView::StandardTemplate(std::vector<JumpLevelSeries> maps) {
    // The function keeps its own copy of the series, so the screen can be built long after the
    // caller's list is gone.
    return {"LevelSelection",
        [maps](SceneObject& object) -> JumpLevelSelectionView& { return BuildView(object, maps); }};
}

} // namespace BunnyHop
