/*
 * Builds the frame that settings screens share. Add puts floor, header and scroll list into a view
 * and returns the layout inside the list, to which callers add their content, such as the grids
 * from AddCells. Where PlaceBy takes two places, the second is for upright screens.
 */
#include "home/settings/SettingsPage.h"

#include "engine/ui/interaction/ArrowNavigation.h"
#include "foundation/ui/View.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "foundation/ui/widgets/CourtFloor.h"

namespace SettingsPage {

static constexpr float headerHeight = 170, uprightHeaderHeight = 220;

LineLayout& Add(View& view, const TextSource& title, std::function<void()> onClose) {
    view.object().Add<WholeScreenScaler>();
    view.object().Add<ArrowNavigation>();
    AddCourtFloor(view);

    LineLayout& header = AddRow(view, {.spacing = 36, .name = "Header"});
    PlaceBy(header, TopLeft({Look::safeX, Look::safeY}), TopLeft({Look::safeX, 100}));
    Button& close = AddRoundButton(header, {.icon = "back", .name = "Close", .onClick = std::move(onClose)});
    close.object().Find<ShapeImage>()->color = Look::line;
    AddLabel(header, {.text = title, .size = Look::headingText, .name = "Title"});

    ScrollView& list =
        AddScrollView(view, {.padding = {.top = Look::gap, .bottom = Look::safeY}, .name = "List"});
    // The list begins below the header, at 170 or, on an upright screen, at 220, so the header
    // stays put while the list scrolls.
    PlaceBy(list, Stretched(0, headerHeight, 0, 0), Stretched(0, uprightHeaderHeight, 0, 0));
    LineLayout& content = *list.content->object().Find<LineLayout>();
    content.stretchesChildren = false;
    content.horizontalAlignment = HorizontalAlignment::Center;
    return content;
}

GridLayout& AddCells(ElementParent list, glm::vec2 cellSize, const std::string& name) {
    GridLayout& grid = AddGrid(list, {.cellSize = cellSize, .place = Center(), .name = name});
    grid.horizontalAlignment = HorizontalAlignment::Center;
    // The width sets the number of columns: 2 * 850 plus the gap holds two cards side by side, 850
    // holds one.
    PlaceBy(grid, Center({}, {2 * cardWidth + Look::gap, 0}), Center({}, {cardWidth, 0}));
    return grid;
}

} // namespace SettingsPage
