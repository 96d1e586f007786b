/*
 * Builds three showcase pages and registers each under a scene name. The page functions are
 * static, so RegisterElementScenes is the only way to them from outside. Each calls AddPage for a
 * canvas with navigation and background and then fills it at fixed places. The elements page goes
 * through the `states` table, one column for each entry, while the overlay page is put together
 * from the small HUD helpers.
 */
#include "app/showcase/ElementScenes.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/ArrowNavigation.h"
#include "engine/ui/Elements.h"

static constexpr Color wall = Color::Hex(0xCFC6B8); // of a living room

// One column of the elements page: its heading and the state its elements are held in.
struct ShownState {
    const char* name;
    std::optional<SelectableState> state; // none: what it is
};
// The order here is the order of the columns from left to right. The loop in AddElementsPage
// counts to 4, so table and loop have to change together.
static constexpr ShownState states[] {{"normal", std::nullopt}, {"focused", SelectableState::Selected},
    {"pressed", SelectableState::Pressed}, {"disabled", SelectableState::Disabled}};
static constexpr float columnWidth = 412;

// Navigation goes on the scene itself, the wall on the canvas. The wall comes first so that
// everything the caller adds follows it.
static Canvas& AddPage(SceneObject& scene, const Color& background) {
    scene.Add<ArrowNavigation>();
    Canvas& page = AddScreen(scene);
    AddPanel(page, {.color = background, .cornerRadius = 0, .name = "Wall"});
    return page;
}

static void AddElementsPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, wall);
    for (int i = 0; i < 4; ++i) {
        // Gives safeX, then steps of 412: the fourth column begins at safeX + 1236.
        const float x = Look::safeX + float(i) * columnWidth;
        // Used only within this pass of the loop, so capturing `i` by reference is enough. For the
        // first column it assigns an empty optional, which leaves the elements live.
        const auto show = [&](Selectable& element) { element.pinnedState = states[i].state; };
        const glm::vec2 fieldSize(340, 96);

        AddLabel(page,
            {.text = states[i].name, .size = Look::smallText, .color = Look::ink, .place = TopLeft({x, 40})});
        show(AddButton(page, {.label = "Play", .icon = "play", .place = TopLeft({x, 108})}));
        show(AddButton(page,
            {.label = "Share", .icon = "share", .kind = ButtonKind::Plain, .place = TopLeft({x, 286})}));
        show(AddButton(page,
            {.label = "Delete", .kind = ButtonKind::Danger, .isSmall = true, .place = TopLeft({x, 464})}));
        // On for i = 0 and 2, off for 1 and 3: "normal" and "pressed" show the toggle on,
        // "focused" and "disabled" show it off.
        show(AddToggle(
            page, {.label = "Sound", .isOn = i % 2 == 0, .color = Look::ink, .place = TopLeft({x, 610})}));
        show(AddSlider(page, {.value = 0.4f, .place = TopLeft({x, 730}, {fieldSize.x, 64})}));
        // The first column has a text of its own, the other three hold "Ada". The placeholder is
        // the same in all four.
        show(AddTextField(page,
            {.text = i == 0 ? "" : "Ada",
                .placeholder = "Your name",
                .place = TopLeft({x, 834}, fieldSize)}));
        // The lowest row ends at 962 + 96 = 1058.
        show(AddDropDown(
            page, {.options = {"7 days", "14 days", "30 days"}, .place = TopLeft({x, 962}, fieldSize)}));
    }
    AddRoundButton(page, {.icon = "help", .place = TopLeft({1720, 118})});
    // Not part of a column, so the state is pinned directly; "help" above stays live.
    AddRoundButton(page, {.icon = "close", .place = TopLeft({1720, 296})}).pinnedState =
        SelectableState::Selected;
}

static void AddDialogPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, Look::ink);
    // Six colours in three columns fill two rows. The dialog is added to the page afterwards,
    // outside this grid, so the grid doesn't lay it out as a tile.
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
    // Pinned to show where the focus is without any input.
    AddButton(buttons, {.label = "Cancel", .minWidth = 400}).pinnedState = SelectableState::Selected;
    AddButton(buttons, {.label = "Remove", .kind = ButtonKind::Danger, .minWidth = 400});
}

static void AddHud(
    Canvas& page, float x, const char* text, float size, const Color& color, const Color& background) {
    // The top edge is always 762 and no width is given, so callers leave room between one `x` and
    // the next.
    AddPill(page,
        {.text = text,
            .size = size,
            .color = color,
            .background = background,
            .height = Look::hudHeight,
            .inside = Look::hudInside,
            .place = TopLeft({x, 762})});
}

// The row comes back empty and the caller adds the content. Its place fixes the height alone, with
// hudInside kept free on both sides.
static LineLayout& AddHudRow(Canvas& page, float x, float spacing) {
    return AddRow(page,
        {.background = Look::panel,
            .spacing = spacing,
            .padding = {.left = Look::hudInside, .right = Look::hudInside},
            .place = TopLeft({x, 918}, {0, Look::hudHeight})});
}

// Name first, then the bar: the row follows the order in which they are added.
static void AddLevelBar(Canvas& page, float x, const char* text, float amount, const Color& color) {
    LineLayout& row = AddHudRow(page, x, 24);
    AddLabel(row, {.text = text, .size = Look::tileText});
    AddProgressBar(row, {.amount = amount, .color = color});
}

static void AddOverlayPage(SceneObject& scene) {
    Canvas& page = AddPage(scene, wall);
    // The dimmed strip covers the upper 730 of the wall. The numbers below begin at 762 and so
    // stay clear of it by 32.
    AddPanel(page, {.color = Look::ink.WithAlpha(Look::setupDim), .cornerRadius = 0, .place = TopStrip(730)});
    AddRoundButton(page, {.icon = "close", .place = TopLeft({Look::safeX, Look::safeY})});
    AddLabel(page,
        {.text = "Step back until your feet are in the box",
            .size = Look::headingText,
            .place = TopCenter({0, 72})});
    // The two boxes span 269 to 891 and 1029 to 1651, and end at 215 + 460 = 675, still within the
    // strip.
    AddFrame(page, {.color = Look::sun, .place = TopLeft({269, 215}, {622, 460})});
    AddFrame(page, {.color = Look::magenta, .place = TopLeft({1029, 215}, {622, 460})});
    // Centred across the first box: 402 + 356 / 2 = 580, and 269 + 622 / 2 = 580.
    AddFrame(page, {.width = 9, .cornerRadius = 18, .place = TopLeft({402, 300}, {356, 300})});
    AddLabel(page,
        {.text = "+12",
            .size = Look::popScoreText,
            .outline = Look::textOutline,
            .place = TopLeft({1130, 380})});
    // The red text gets a white outline, while "+12" keeps the default outline colour. Both begin
    // inside the second box.
    AddLabel(page,
        {.text = "−3",
            .size = Look::popScoreText,
            .color = Look::red,
            .outline = Look::textOutline,
            .outlineColor = white,
            .place = TopLeft({1420, 380})});

    AddHud(page, 96, "46", Look::scoreText, Look::sun, Look::panel);
    AddHud(page, 372, "129", Look::scoreText, white, Look::record);
    AddHud(page, 736, "00:24", Look::clockText, white, Look::panel);
    AddHud(page, 1139, "00:09", Look::clockText, black, Look::lime);
    AddLevelBar(page, 96, "LV1", 0.3f, Look::levels[0]);
    // Uses the fourth level colour, so Look::levels must have at least four entries.
    AddLevelBar(page, 620, "MAX", 1, Look::levels[3]);
    LineLayout& hearts = AddHudRow(page, 1160, 14);
    for (int i = 0; i < 3; ++i)
        AddPicture(
            hearts, {.picture = Picture("icons/red-heart"), .place = Center({}, glm::vec2(Look::heartSize))});
    // Both buttons are 252 wide and end at 1824. On a page 1920 wide that leaves 96 at the right,
    // as much as the first number has at the left.
    AddButton(page, {.label = "再玩一次", .place = TopLeft({1572, 768}, {252, 0})});
    AddButton(
        page, {.label = "躲开炸弹", .kind = ButtonKind::Quiet, .place = TopLeft({1572, 924}, {252, 0})});
}

// Hands over the functions under their names; PageTurner loads scenes by such names, so a renamed
// scene has to be renamed there as well.
void RegisterElementScenes(Scenes& scenes) {
    scenes.Register("ShowcaseElements", AddElementsPage);
    scenes.Register("ShowcaseDialog", AddDialogPage);
    scenes.Register("ShowcaseOverlay", AddOverlayPage);
}
