#include "engine/ui/ArrowNavigation.h"

#include "engine/input/Keys.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Selection.h"

static void Go(Direction direction, glm::ivec2 way) {
    const Ref<SceneObject> selected = SelectedObject();
    const Ref<Selectable> current = selected ? selected->Find<Selectable>() : Ref<Selectable>();
    if (current && current->HandleArrow(way))
        return;
    if (const Ref<Selectable> next = NextInDirection(direction))
        Select(next->object());
}

void ArrowNavigation::OnFrame() {
    if (WentDown(Key::Up))
        Go(Direction::Up, {0, 1});
    if (WentDown(Key::Down))
        Go(Direction::Down, {0, -1});
    if (WentDown(Key::Left))
        Go(Direction::Left, {-1, 0});
    if (WentDown(Key::Right))
        Go(Direction::Right, {1, 0});
}
