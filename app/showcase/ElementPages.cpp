/*
 * Builds five showcase pages. Each begins with AddPage, which puts arrow navigation on the scene
 * and returns the canvas that the rest of the function fills, mostly at fixed places. AddStates
 * repeats a set of elements in four columns and hands its callback a `show` function that pins an
 * element to the state of the column. The helpers of the widgets page also subscribe to clicks, so
 * their lambdas refer to scene components long after the page has been built.
 */
#include "app/showcase/ElementPages.h"

#include "engine/ui/Elements.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "foundation/ui/widgets/ApplyButtonTransition.h"
#include "foundation/ui/widgets/ExpandableInputField.h"
#include "foundation/ui/widgets/LoadingIndicator.h"
#include "foundation/ui/widgets/OffsetScrolling.h"
#include "foundation/ui/widgets/OnOffState.h"
#include "foundation/ui/widgets/TintMultipleSelectableTargetGraphic.h"
#include "foundation/ui/widgets/TitleLoadingButton.h"
#include "gameframework/kit/hud/Hud.h"

#include <functional>

static constexpr Color wall = Color::Hex(0xCFC6B8); // of a living room

// The background is the first thing on the canvas, ahead of all that the page adds later. With an
// alpha of 0 no panel is made, and the page has no wall of its own.
static Canvas& AddPage(SceneObject& scene, const Color& background) {
    scene.Add<ArrowNavigation>();
    Canvas& page = AddScreen(scene);
    if (background.alpha > 0)
        AddPanel(page, {.color = background, .cornerRadius = 0, .name = "Wall"});
    return page;
}

// Calls `add` for every state, with the place of its column.
static void AddStates(
    Canvas& page, const std::function<void(float x, const std::function<void(Selectable&)>& show)>& add) {
    // Only the first entry leaves its elements free to react to input; the other three hold them
    // in one look.
    const struct {
        const char* name;
        std::optional<SelectableState> state; // none: what it is
    } states[] {{"normal", std::nullopt}, {"focused", SelectableState::Selected},
        {"pressed", SelectableState::Pressed}, {"disabled", SelectableState::Disabled}};
    // Columns begin at safeX, safeX + 412, safeX + 824 and safeX + 1236, so whatever `add` places
    // has to be narrower than 412.
    float x = Look::safeX;
    for (const auto& [name, state] : states) {
        AddLabel(
            page, {.text = name, .size = Look::smallText, .color = Look::ink, .place = TopLeft({x, 40})});
        // The lambda keeps its own copy of `state` instead of referring to the loop's binding.
        // Assigning the empty optional leaves the element unpinned.
        add(x, [state = state](Selectable& element) { element.pinnedState = state; });
        x += 412;
    }
}

// ---- Buttons, and what stands over the camera picture ----------------------------------------------

static void AddNumber(
    Canvas& page, float x, const char* text, float size, const Color& color, const Color& background) {
    // All numbers share the top edge 762. The place gives no width, so callers must choose `x`
    // with enough room for the number before it.
    AddPill(page,
        {.text = text,
            .size = size,
            .color = color,
            .background = background,
            .height = Hud::height,
            .inside = Hud::inside,
            .place = TopLeft({x, 762})});
}

// Returns an empty row that the caller fills. The place fixes only the height, and `inside` is the
// room kept free at both ends.
static LineLayout& AddBar(Canvas& page, float x, float spacing, float inside) {
    return AddRow(page,
        {.background = Look::panel,
            .spacing = spacing,
            .padding = {.left = inside, .right = inside},
            .place = TopLeft({x, 918}, {0, Hud::height})});
}

// The name is added before the progress bar because the row sets its children out in that order,
// 24 apart.
static void AddLevelBar(Canvas& page, float x, const char* text, float amount, const Color& color) {
    LineLayout& bar = AddBar(page, x, 24, Hud::inside);
    AddLabel(bar, {.text = text, .size = Look::tileText});
    AddProgressBar(bar, {.amount = amount, .color = color});
}

void AddParts(SceneObject& scene) {
    Canvas& page = AddPage(scene, transparent);
    // Runs once for each column and so makes eight buttons. `show` takes a Selectable, which every
    // element handed to it has to be.
    AddStates(page, [&](float x, const auto& show) {
        show(AddButton(page, {.label = "Play", .icon = "play", .place = TopLeft({x, 108})}));
        show(AddButton(page,
            {.label = "Share", .icon = "share", .kind = ButtonKind::Plain, .place = TopLeft({x, 286})}));
    });
    // These two stand outside the columns. "help" stays live, while "close" is pinned by hand, as
    // `show` exists only within AddStates.
    AddRoundButton(page, {.icon = "help", .place = TopLeft({1720, 118})});
    AddRoundButton(page, {.icon = "close", .place = TopLeft({1720, 296})}).pinnedState =
        SelectableState::Selected;
    // An equal left edge and a fixed width of 252 keep both buttons in line, however long their
    // texts are.
    AddButton(page, {.label = "再玩一次", .place = TopLeft({1572, 768}, {252, 0})});
    AddButton(
        page, {.label = "躲开炸弹", .kind = ButtonKind::Quiet, .place = TopLeft({1572, 924}, {252, 0})});

    AddNumber(page, 96, "46", Look::scoreText, Look::sun, Look::panel);
    AddNumber(page, 372, "129", Look::scoreText, white, Look::record);
    AddNumber(page, 736, "00:24", Look::clockText, white, Look::panel);
    AddNumber(page, 1139, "00:09", Look::clockText, black, Look::lime);
    // The bars use the first and the fourth level colour, so Look::levels needs at least four
    // entries.
    AddLevelBar(page, 96, "LV1", 0.3f, Look::levels[0]);
    AddLevelBar(page, 620, "MAX", 1, Look::levels[3]);

    LineLayout& hearts = AddBar(page, 1160, 14, 36);
    // One place for all three hearts gives them the same size before scaling.
    const Place heart = Center({}, glm::vec2(Hud::heartSize));
    for (int i = 0; i < 2; ++i)
        AddPicture(hearts, {.picture = Picture("icons/red-heart"), .place = heart});
    // The third heart is a white sign at 18 % opacity. Its place is as large as the others', and
    // the transform then shrinks it to 0.8 of that.
    AddPicture(hearts, {.picture = Picture("signs/heart"), .color = white.WithAlpha(0.18f), .place = heart})
        .transform()
        .SetLocalScale(glm::vec3(0.8f));
}

// ---- The other elements ----------------------------------------------------------------------------

void AddFieldsPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, wall);
    // Seven rows in four columns make 28 elements. Fields 340 wide in steps of 412 leave 72
    // between columns. The last row ends at 934 + 96 = 1030, so another one of that height would
    // pass 1080.
    AddStates(page, [&](float x, const auto& show) {
        const glm::vec2 fieldSize(340, 96);
        show(AddButton(page,
            {.label = "Delete", .kind = ButtonKind::Danger, .isSmall = true, .place = TopLeft({x, 108})}));
        show(AddToggle(page, {.label = "Sound", .color = Look::ink, .place = TopLeft({x, 256})}));
        show(AddToggle(
            page, {.label = "Music", .isOn = true, .color = Look::ink, .place = TopLeft({x, 386})}));
        show(AddSlider(page, {.value = 0.4f, .place = TopLeft({x, 516}, {fieldSize.x, 64})}));
        show(AddTextField(page, {.placeholder = "Your name", .place = TopLeft({x, 634}, fieldSize)}));
        show(AddTextField(page, {.text = "Ada", .place = TopLeft({x, 784}, fieldSize)}));
        show(AddDropDown(
            page, {.options = {"7 days", "14 days", "30 days"}, .place = TopLeft({x, 934}, fieldSize)}));
    });
}

// ---- The application's own -------------------------------------------------------------------------

// A tap takes three seconds.
static void AddLoadingButtons(Canvas& page) {
    TitleLoadingButton& button =
        AddTitleLoadingButton(page, {.label = "Submit", .place = TopLeft({96, 108})});
    // Both lambdas run after this function has returned. Capturing by reference works because
    // `button` refers to the component in the scene and not to a local object; that component must
    // still exist when they run.
    button.button->clicked.Subscribe(button, [&button] {
        button.SetLoading(true);
        button.CallAfter(3, [&button] { button.SetLoading(false); });
    });
    // Nothing here ends the loading of this button, so it shows that state for as long as the page
    // is open.
    AddTitleLoadingButton(page, {.label = "Submit", .icon = "share", .place = TopLeft({508, 108})})
        .SetLoading(true);
    AddTitleLoadingButton(page, {.label = "Submit", .kind = ButtonKind::Plain, .place = TopLeft({920, 108})})
        .SetDisabled(true);
    AddLoadingIndicator(page, {.color = Look::ink, .place = TopLeft({1480, 90})});
}

// The sign changes when it is tapped.
static void AddSwitchedSign(Canvas& page) {
    // A radius of half the side turns the square tile into a circle.
    Button& button = AddTile(page,
        {.color = Look::panel,
            .cornerRadius = Look::roundButtonSize / 2,
            .place = TopLeft({96, 300}, glm::vec2(Look::roundButtonSize)),
            .name = "Sound"});
    // Both signs sit at the centre of the button, one on top of the other, and are handed over as
    // the objects for on and off.
    OnOffState& state = button.object().Add<OnOffState>([&](OnOffState& added) {
        added.onObject = AddSign(button, {.sign = "sound", .place = Center()}).object();
        added.offObject = AddSign(button, {.sign = "sound-off", .place = Center()}).object();
    });
    // The component is the only holder of the value: each click reads it and sets the opposite.
    button.clicked.Subscribe(state, [&state] { state.SetIsOn(!state.isOn()); });
}

// Picture and name are tinted with the button.
static void AddTintedButton(Canvas& page) {
    constexpr Color pressed(0.6f, 0.6f, 0.6f);
    // Only the picture colours are filled in, to go with TintPreset::Picture below: lime when
    // highlighted, a 60 % grey when pressed, white when selected.
    const auto config = std::make_shared<ButtonConfig>();
    config->pictureHighlightColors = {.highlighted = Look::lime, .pressed = pressed, .selected = white};
    Button& tile = AddTile(page, {.place = TopLeft({508, 300}, {352, 240})});
    UIImage& figure =
        AddPicture(tile, {.picture = Picture("icons/zumalo"), .place = Center({0, 30}, {150, 150})});
    Label& name = AddLabel(tile, {.text = "Tinted", .place = BottomCenter({0, 20})});
    tile.object().Add<ApplyButtonTransition>([&](ApplyButtonTransition& transition) {
        transition.tintPreset = TintPreset::Picture;
        transition.buttonConfig = config;
    });
    // A graphic added to the tile later has to be listed here too if it is to change along with
    // these.
    tile.object().Add<TintMultipleSelectableTargetGraphic>().targetGraphics = {figure, name};
}

void AddWidgetsPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, wall);
    AddLoadingButtons(page);
    AddSwitchedSign(page);
    AddTintedButton(page);
    AddExpandableInputField(page,
        {.text = "This field grows with its text.\nReturn begins a new line.",
            .place = TopLeft({96, 620}, {764, 110})});
    UIImage& pattern = AddPicture(page,
        {.picture = Picture("icons/zumalo"), .cornerRadius = 48, .place = TopLeft({920, 300}, {904, 240})});
    pattern.fit = ImageFit::Stretch;
    // With the other corner at 0, the picture runs over 904 / 240 ≈ 3.77 units across and 1 down.
    // One unit is then 240 by 240, so the figure isn't pulled wide. This ratio must follow the
    // size given in the place above.
    pattern.picture.bottomRight = {904.0f / 240, 1};
    pattern.object().Add<OffsetScrolling>().offsetSpeed = {0.5f, 0};
}

void AddDialogPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, Look::ink);
    // Six tiles in three columns give two rows.
    GridLayout& grid = AddGrid(
        page, {.cellSize = {558, 378}, .columns = 3, .place = Stretched(Look::safeX, 172, Look::safeX, 0)});
    for (const Color& floor : {Look::clay, Look::grass, Look::mat, Look::pool, Look::magenta, Look::clay})
        AddTile(grid, {.color = floor});

    // The dialog belongs to the page and not to the grid, which would otherwise lay it out as a
    // seventh tile.
    LineLayout& dialog = AddDialog(page);
    AddLabel(dialog,
        {.text = "Remove this game\nfrom your device?", .size = Look::headingText, .color = Look::ink});
    AddLabel(dialog,
        {.text = "Your scores stay. You can download it again.",
            .weight = FontWeight::Bold,
            .color = Look::ink});
    LineLayout& buttons = AddRow(dialog, {.spacing = Look::buttonGap, .padding = {.top = 40}});
    // Pinned so that the focus shows on "Cancel" without any input; "Remove" stays live.
    AddButton(buttons, {.label = "Cancel", .minWidth = 400}).pinnedState = SelectableState::Selected;
    AddButton(buttons, {.label = "Remove", .kind = ButtonKind::Danger, .minWidth = 400});
}

void AddSetupPage(SceneObject& scene) {
    // The dimming is mixed into the wall colour itself. The boxes below are filled with the plain
    // `wall` and therefore stand out as undimmed.
    Canvas& page = AddPage(scene, Mix(wall, Look::ink, Look::setupDim));
    AddRoundButton(page, {.icon = "close", .place = TopLeft({Look::safeX, Look::safeY})});
    AddLabel(page,
        {.text = "Step back until your feet are in the box",
            .size = Look::headingText,
            .place = TopCenter({0, 72})});

    // The return type is written out because the lambda would otherwise return a copy of the
    // rectangle instead of the one in the scene.
    const auto addBox = [&](float x, const char* number, const Color& color,
                            const Color& numberColor) -> UIRectangle& {
        constexpr float edge = Look::boxLineWidth / 2 + Look::casing; // the line's middle is the box
        // The panel moves in by `edge` and loses twice that in size, so it stays centred in the
        // 660 by 830 box. With an edge of 10, the box at 250, 196 would get a panel at 260, 206 of
        // 640 by 810. The radius shrinks by the same amount to keep the corners parallel.
        ShapeImage& box = AddPanel(page,
            {.color = wall,
                .cornerRadius = Look::dialogRadius - edge,
                .place = TopLeft({x + edge, 196 + edge}, glm::vec2(660, 830) - 2 * edge)});
        AddFrame(box, {.color = color, .cornerRadius = Look::dialogRadius - edge});
        // Places in the panel count from its own corner, already moved in by `edge`. Taking `edge`
        // off again puts the number 26 from the corner of the box.
        AddPill(box,
            {.text = number,
                .size = 74,
                .color = numberColor,
                .background = color,
                .height = Look::roundButtonSize,
                .place = TopLeft(glm::vec2(26 - edge), {Look::roundButtonSize, 0})});
        return box.rectangle();
    };
    // The boxes span 250 to 910 and 1010 to 1670, which leaves 100 between them.
    UIRectangle& first = addBox(250, "1", Look::sun, Look::ink);
    UIRectangle& second = addBox(1010, "2", Look::magenta, white);
    const glm::vec2 body(367, 695);
    // Both body frames have the same size. The second is red and shifted vertically the opposite
    // way from the first.
    AddFrame(first, {.width = 9, .cornerRadius = 14, .place = BottomCenter({10, 10}, body)});
    AddFrame(
        second, {.color = Look::red, .width = 9, .cornerRadius = 14, .place = BottomCenter({30, -30}, body)});
}
