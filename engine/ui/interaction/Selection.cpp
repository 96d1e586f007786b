#include "engine/ui/interaction/Selection.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/input/Keys.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/NavigationCost.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/widgets/ScrollView.h"

#include <limits>

static Ref<SceneObject>& SelectedOn(const Ref<FocusScope>& screen) {
    return screen ? screen->selected : Interface::Current().selectedOnNoScreen;
}

// What can't be seen doesn't have the focus, but has it again when it is back.
Ref<SceneObject> SelectedObject() {
    const Ref<SceneObject> selected = SelectedOn(FocusScope::Front());
    return selected && selected->IsActiveInScene() ? selected : Ref<SceneObject>();
}

static bool IsMovedByArrow() {
    return WentDown(Key::Up) || WentDown(Key::Down) || WentDown(Key::Left) || WentDown(Key::Right);
}

void Select(SceneObject& object) {
    const Ref<SceneObject> before = SelectedObject();
    SelectedOn(object.FindInParents<FocusScope>()) = object;
    if (SelectedObject() != before && IsMovedByArrow())
        PlaySound(Sound(Look::focusSound));
    Interface::Current().FollowSelection();
}

void ClearSelection() {
    SelectedOn(FocusScope::Front()) = {};
    Interface::Current().FollowSelection();
}

void MarkReturnAsHandled() { Interface::Current().isReturnHandled = true; }

bool IsFocusVisible() { return Interface::Current().isFocusVisible; }

// What a person could tap at the moment: nothing that a dialog covers. Of what is scrolled out of sight,
// the view counts.
static bool IsReachable(Selectable& selectable) {
    glm::vec2 point = selectable.rectangle().screenCenter();
    const SceneObject* wanted = &selectable.object();
    if (const Ref<ScrollView> view = wanted->FindInParents<ScrollView>();
        view && !view->rectangle().ContainsScreenPoint(point)) {
        point = view->rectangle().screenCenter();
        wanted = &view->object();
    }
    const Ref<Graphic> front = Interface::Current().GraphicAt(point);
    return front && front->object().IsWithin(*wanted) && selectable.CanBeUsed();
}

Ref<Selectable> NextInDirection(NavigationDirection direction) {
    static constexpr glm::vec2 ways[] {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
    const Ref<SceneObject> selected = SelectedObject();
    const Ref<Selectable> from = selected ? selected->Find<Selectable>() : Ref<Selectable>();
    const glm::vec2 way = from ? ways[int(direction)] : glm::vec2(0, -1);
    const glm::vec2 start = from ? from->rectangle().screenCenter() : glm::vec2(0, 1e6f);

    Ref<Selectable> nearest;
    float smallestCost = std::numeric_limits<float>::max();
    for (const Ref<Selectable>& candidate : World::Current().scenes.root().FindAllInChildren<Selectable>()) {
        const float cost = NavigationCost(candidate->rectangle().screenCenter() - start, way);
        if (cost >= smallestCost || !IsReachable(*candidate))
            continue;
        smallestCost = cost;
        nearest = candidate;
    }
    return nearest;
}
