/*
 * Turns arrow keys into moves through the rows that `rows` hands out. Each frame with keys first
 * brings `current` and the real selection together, and moves on only if an arrow went down. The
 * searches return an empty reference where a way ends, which MoveTo ignores, so the selection
 * stops there instead of starting over.
 */
#include "home/RowNavigation.h"

#include "engine/input/Keys.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/ScrollView.h"

#include <algorithm>

static Ref<Selectable> ButtonWithin(const Selectable& element) {
    const std::vector<Ref<Selectable>> all = element.object().FindAllInChildren<Selectable>();
    return all.size() > 1 ? all[1] : Ref<Selectable>(); // the first is the element itself
}

static bool AnyArrowWentDown() {
    constexpr Key arrows[] {Key::Up, Key::Down, Key::Left, Key::Right};
    return std::ranges::any_of(arrows, [](Key key) { return WentDown(key); });
}

void RowNavigation::OnFrame() {
    if (!HasKeys(*this))
        return;
    FollowSelection();
    if (!current || !AnyArrowWentDown())
        return;
    if (!IsInRow()) {
        ArrowNavigation::OnFrame();
        return;
    }
    // True while a button inside `current` is selected. Up then returns to `current` itself, and
    // Down goes on to the next row. It is read before any move, since MoveTo changes both sides of
    // the comparison.
    const bool isWithin = SelectedObject() != Ref<SceneObject>(current->object());
    if (WentDown(Key::Left))
        MoveTo(NextInReadingOrder(-1));
    if (WentDown(Key::Right))
        MoveTo(NextInReadingOrder(1));
    if (WentDown(Key::Up))
        MoveTo(isWithin ? current : NearestInRow(-1));
    if (!WentDown(Key::Down))
        return;
    if (const Ref<Selectable> inner = ButtonWithin(*current); inner && !isWithin)
        Select(inner->object());
    else
        MoveTo(NearestInRow(1));
}

void RowNavigation::FollowSelection() {
    const Ref<SceneObject> selected = SelectedObject();
    // A selected button inside `current` counts as `current`, so a tile isn't given up while its
    // download button is selected.
    if (current && selected && selected->IsWithin(current->object()))
        return;
    // Something else in this view was selected by other means and is taken over. A selection that
    // was lost or lies outside goes back to `current`.
    if (selected && selected->IsWithin(object()))
        current = selected->Find<Selectable>();
    else if (current)
        Select(current->object());
}

bool RowNavigation::IsInRow() const {
    return std::ranges::any_of(
        rows(), [this](const Row& row) { return std::ranges::count(row, current) > 0; });
}

Ref<Selectable> RowNavigation::NextInReadingOrder(int step) const {
    Row all;
    for (const Row& row : rows())
        all.insert(all.end(), row.begin(), row.end());
    // Counts through all rows as one. With two elements in the header and three tiles, a step
    // right from 1 leads to 2, the first tile, while -1 and 5 lead nowhere.
    const auto index = std::find(all.begin(), all.end(), current) - all.begin() + step;
    return index >= 0 && index < std::ssize(all) ? all[index] : Ref<Selectable>();
}

Ref<Selectable> RowNavigation::NearestInRow(int step) const {
    std::vector<Row> all = rows();
    // An empty row would use up a step and leave nothing to choose the nearest element from.
    std::erase(all, Row());
    const auto hasCurrent = [this](
                                const Row& row) { return std::count(row.begin(), row.end(), current) > 0; };
    const auto index = std::find_if(all.begin(), all.end(), hasCurrent) - all.begin() + step;
    if (index < 0 || index >= std::ssize(all))
        return {};
    const auto distance = [this](const Ref<Selectable>& element) {
        return std::abs(element->rectangle().screenCenter().x - current->rectangle().screenCenter().x);
    };
    // Of two elements equally far away, the earlier one wins: from 200, the one at 100 is taken
    // before the one at 300.
    return *std::min_element(
        all[index].begin(), all[index].end(), [&](const Ref<Selectable>& one, const Ref<Selectable>& other) {
            return distance(one) < distance(other);
        });
}

void RowNavigation::MoveTo(const Ref<Selectable>& element) {
    if (!element)
        return;
    current = element;
    Select(element->object());
    if (const Ref<ScrollView> view = element->object().FindInParents<ScrollView>())
        view->ScrollTo(element->rectangle(), scrollPadding);
}
