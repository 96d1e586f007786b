/*
 * Moves the selection with the arrow keys. Each key that goes down is first offered to the
 * selected element, and only if that has no use for it does the nearest neighbour become selected
 * and scroll into view.
 */
#include "engine/ui/interaction/ArrowNavigation.h"

#include "engine/input/Keys.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/ScrollView.h"

static void Go(NavigationDirection direction, glm::ivec2 way) {
    const Ref<SceneObject> selected = SelectedObject();
    const Ref<Selectable> current = selected ? selected->Find<Selectable>() : Ref<Selectable>();
    if (current && current->HandleArrow(way))
        return;
    const Ref<Selectable> next = NextInDirection(direction);
    if (!next)
        return;
    Select(next->object());
    if (const Ref<ScrollView> view = next->object().FindInParents<ScrollView>())
        view->ScrollTo(next->rectangle(), Look::gap);
}

void ArrowNavigation::OnFrame() {
    if (!HasKeys(*this))
        return;
    // Not a chain of else: two keys in one frame both act, the second from where the first has
    // led.
    if (WentDown(Key::Up))
        Go(NavigationDirection::Up, {0, 1});
    if (WentDown(Key::Down))
        Go(NavigationDirection::Down, {0, -1});
    if (WentDown(Key::Left))
        Go(NavigationDirection::Left, {-1, 0});
    if (WentDown(Key::Right))
        Go(NavigationDirection::Right, {1, 0});
}
