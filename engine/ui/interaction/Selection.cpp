#include "engine/ui/interaction/Selection.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/input/Keys.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/NavigationCost.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/widgets/ScrollView.h"

#include <limits>

static void RaiseOn(const Ref<SceneObject>& object, Event<> Selectable::*event) {
    if (const Ref<Selectable> selectable = object ? object->Find<Selectable>() : Ref<Selectable>())
        ((*selectable).*event).Raise();
}

Ref<SceneObject> SelectedObject() { return Interface::Current().selected; }

static bool IsMovedByArrow() {
    return WentDown(Key::Up) || WentDown(Key::Down) || WentDown(Key::Left) || WentDown(Key::Right);
}

void Select(SceneObject& object) {
    const Ref<SceneObject> wanted(object);
    Ref<SceneObject>& selected = Interface::Current().selected;
    if (wanted == selected)
        return;
    if (IsMovedByArrow())
        PlaySound(Sound(Look::focusSound));
    RaiseOn(std::exchange(selected, wanted), &Selectable::deselected);
    if (selected == wanted) // unless a handler chose another
        RaiseOn(wanted, &Selectable::selected);
}

void ClearSelection() { RaiseOn(std::exchange(Interface::Current().selected, {}), &Selectable::deselected); }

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
