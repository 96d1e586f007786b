/*
 * Fills a scene with one of three pages: elements in four states, a dialog over coloured tiles, or
 * the parts that stand over the camera picture. Each page function is called with the scene to
 * fill, gets its canvas and background from AddPage and adds its elements at fixed places. The
 * state columns come from the `states` table, whose entries are pinned onto the elements.
 */
#include "app/showcase/ElementsPage.h"

#include "engine/ui/Elements.h"

static constexpr Color wall = Color::Hex(0xCFC6B8); // of a living room

struct ShownState {
    const char* name;
    std::optional<SelectableState> state; // none: what it is
};
// An entry's index is its column. AddElementsPage reads exactly four entries, so a new state needs
// a higher loop bound too.
static constexpr ShownState states[] {{"normal", std::nullopt}, {"focused", SelectableState::Selected},
    {"pressed", SelectableState::Pressed}, {"disabled", SelectableState::Disabled}};
// Has to stay larger than the 340 of the fields; the rest, 72, is the gap between columns.
static constexpr float columnWidth = 412;

static Canvas& AddPage(SceneObject& scene, const Color& background) {
    Canvas& page = AddScreen(scene);
    AddPanel(page, {.color = background, .cornerRadius = 0, .name = "Wall"});
    return page;
}

void AddElementsPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, wall);
    for (int i = 0; i < 4; ++i) {
        const float x = Look::safeX + float(i) * columnWidth;
        // Pins the element to the state of this column. The empty optional of the first one leaves
        // it unpinned.
        const auto show = [&](Selectable& element) { element.pinnedState = states[i].state; };
        const glm::vec2 fieldSize(340, 96);

        AddLabel(page,
            {.text = states[i].name, .size = Look::smallText, .color = Look::ink, .place = TopLeft({x, 40})});
        show(AddButton(page, {.label = "Play", .icon = "play", .place = TopLeft({x, 108})}));
        show(AddButton(page,
            {.label = "Share", .icon = "share", .kind = ButtonKind::Plain, .place = TopLeft({x, 286})}));
        show(AddButton(page,
            {.label = "Delete", .kind = ButtonKind::Danger, .isSmall = true, .place = TopLeft({x, 464})}));
        // The toggle is on in columns 0 and 2 and off in 1 and 3, so both settings appear next to
        // each other.
        show(AddToggle(
            page, {.label = "Sound", .isOn = i % 2 == 0, .color = Look::ink, .place = TopLeft({x, 610})}));
        show(AddSlider(page, {.value = 0.4f, .place = TopLeft({x, 730}, {fieldSize.x, 64})}));
        // Only the first column differs in its text; the others hold "Ada".
        show(AddTextField(page,
            {.text = i == 0 ? "" : "Ada",
                .placeholder = "Your name",
                .place = TopLeft({x, 834}, fieldSize)}));
        show(AddDropDown(
            page, {.options = {"7 days", "14 days", "30 days"}, .place = TopLeft({x, 962}, fieldSize)}));
    }
    AddRoundButton(page, {.icon = "help", .place = TopLeft({1720, 118})});
    AddRoundButton(page, {.icon = "close", .place = TopLeft({1720, 296})}).pinnedState =
        SelectableState::Selected;
}

void AddDialogPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, Look::ink);
    // Three columns for six colours make two rows of tiles, each 378 high.
    GridLayout& grid = AddGrid(
        page, {.cellSize = {558, 378}, .columns = 3, .place = Stretched(Look::safeX, 172, Look::safeX, 0)});
    for (const Color& floor : {Look::clay, Look::grass, Look::mat, Look::pool, Look::magenta, Look::clay})
        AddTile(grid, {.color = floor});

    LineLayout& dialog = AddDialog(page);
    AddLabel(dialog,
        {.text = "Remove this game\nfrom your device?", .size = Look::headingText, .color = Look::ink});
    AddLabel(dialog,
        {.text = "Your scores stay. You can download it again.",
            .weight = FontWeight::Bold,
            .color = Look::ink});
    LineLayout& buttons = AddRow(dialog, {.spacing = Look::buttonGap, .padding = {.top = 40}});
    // Held as selected so that the page shows a focused button without input. "Remove" isn't
    // pinned.
    AddButton(buttons, {.label = "Cancel", .minWidth = 400}).pinnedState = SelectableState::Selected;
    AddButton(buttons, {.label = "Remove", .kind = ButtonKind::Danger, .minWidth = 400});
}

static void AddHud(
    Canvas& page, glm::vec2 at, const char* text, float size, const Color& color, const Color& background) {
    // The row is given a height but no width of its own, and keeps 48 free at the left and right
    // of the text.
    LineLayout& panel =
        AddRow(page, {.padding = {.left = 48, .right = 48}, .place = TopLeft(at, {0, Look::hudHeight})});
    // The background is a child of the row like the label. Ignoring it in the layout keeps the row
    // from setting it beside the text as a second item. It is added before the label, which has to
    // appear in front of it.
    AddPanel(panel, {.color = background}).object().Add<LayoutElement>().isIgnored = true;
    AddLabel(panel, {.text = text, .size = size, .color = color});
}

void AddOverlayPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, wall);
    AddRoundButton(page, {.icon = "close", .place = TopLeft({Look::safeX, Look::safeY})});
    AddLabel(page,
        {.text = "Step back until your feet are in the box",
            .size = Look::headingText,
            .place = TopCenter({0, 72})});
    // The boxes span 250 to 910 and 1010 to 1670, with 100 between them. They end at 196 + 500 =
    // 696, which is 66 above the numbers.
    AddFrame(page, {.color = Look::sun, .place = TopLeft({250, 196}, {660, 500})});
    AddFrame(page, {.color = Look::magenta, .place = TopLeft({1010, 196}, {660, 500})});

    // Each number takes its own corner; the shared 762 keeps the four in one line.
    AddHud(page, {96, 762}, "46", Look::scoreText, Look::sun, Look::panel);
    AddHud(page, {372, 762}, "129", Look::scoreText, white, Look::record);
    AddHud(page, {736, 762}, "00:24", Look::clockText, white, Look::panel);
    AddHud(page, {1139, 762}, "00:09", Look::clockText, black, Look::lime);
    AddButton(page, {.label = "再玩一次", .place = TopLeft({1572, 768})});
}
