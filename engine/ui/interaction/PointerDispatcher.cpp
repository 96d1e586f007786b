#include "engine/ui/interaction/PointerDispatcher.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Interface.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/interaction/Selection.h"

#include <algorithm>

// How far a pressed pointer may stray, in pixels, before it drags.
static constexpr float dragThreshold = 10;

static std::vector<Ref<PointerTarget>> TargetsOn(const SceneObject& object) {
    std::vector<Ref<PointerTarget>> targets;
    for (const std::unique_ptr<Component>& component : object.components())
        if (auto* target = dynamic_cast<PointerTarget*>(component.get()); target && target->IsEnabled())
            targets.push_back(*target);
    return targets;
}

void PointerDispatcher::Raise(
    const Ref<SceneObject>& object, PointerEvents events, const PointerEvent& event) {
    if (object)
        for (const Ref<PointerTarget>& target : TargetsOn(*object))
            if (target)
                ((*target).*events).Raise(event);
}

Ref<SceneObject> PointerDispatcher::Nearest(
    const Pointer& pointer, std::initializer_list<PointerEvents> events) {
    for (const Ref<SceneObject>& object : pointer.under)
        if (object)
            for (const Ref<PointerTarget>& target : TargetsOn(*object))
                for (const PointerEvents wanted : events)
                    if (((*target).*wanted).HasListeners())
                        return object;
    return {};
}

void PointerDispatcher::FindTargets(Pointer& pointer) {
    std::vector<Ref<SceneObject>> found;
    pointer.event.target = Interface::Current().ObjectAt(pointer.event.position);
    for (SceneObject* object = pointer.event.target ? &*pointer.event.target : nullptr; object;
         object = object->parent())
        if (!TargetsOn(*object).empty())
            found.push_back(*object);

    const std::vector<Ref<SceneObject>> before = std::exchange(pointer.under, found);
    const auto contains = [](const std::vector<Ref<SceneObject>>& objects, const Ref<SceneObject>& object) {
        return std::find(objects.begin(), objects.end(), object) != objects.end();
    };
    for (const Ref<SceneObject>& object : before)
        if (object && !contains(found, object))
            Raise(object, &PointerTarget::left, pointer.event);
    for (const Ref<SceneObject>& object : found)
        if (!contains(before, object))
            Raise(object, &PointerTarget::entered, pointer.event);
}

void PointerDispatcher::Move(int number, const glm::vec2& position) {
    Pointer& pointer = pointers_[number];
    pointer.event.pointer = number;
    pointer.event.movement = position - pointer.event.position;
    pointer.event.position = position;
    FindTargets(pointer);

    if (!pointer.isDown)
        return;
    if (!pointer.isDragging && glm::distance(position, pointer.event.pressPosition) > dragThreshold)
        BeginDrag(pointer);
    else if (pointer.isDragging)
        Raise(pointer.dragged, &PointerTarget::dragged, pointer.event);
}

// Whoever drags takes the press away from the button under the finger.
void PointerDispatcher::BeginDrag(Pointer& pointer) {
    pointer.isDragging = true;
    pointer.event.movement = pointer.event.position - pointer.event.pressPosition;
    if (!pointer.dragged)
        return;
    if (pointer.dragged != pointer.pressed)
        Raise(std::exchange(pointer.pressed, {}), &PointerTarget::released, pointer.event);
    Raise(pointer.dragged, &PointerTarget::dragBegan, pointer.event);
    Raise(pointer.dragged, &PointerTarget::dragged, pointer.event);
}

void PointerDispatcher::Press(int number, PointerButton button, const glm::vec2& position) {
    Move(number, position);
    Pointer& pointer = pointers_[number];
    if (pointer.isDown)
        return; // a second button changes nothing
    pointer.isDown = true;
    pointer.isDragging = false;
    pointer.event.button = button;
    pointer.event.pressPosition = position;
    pointer.pressed =
        Nearest(pointer, {&PointerTarget::pressed, &PointerTarget::released, &PointerTarget::tapped});
    pointer.dragged = Nearest(pointer, {&PointerTarget::dragged});

    const Ref<Selectable> selectable =
        pointer.pressed ? pointer.pressed->Find<Selectable>() : Ref<Selectable>();
    if (selectable && selectable->CanBeUsed()) // else keys go on where they were
        Select(*pointer.pressed);
    Raise(pointer.pressed, &PointerTarget::pressed, pointer.event);
}

void PointerDispatcher::Release(int number, PointerButton button, const glm::vec2& position) {
    Move(number, position);
    Pointer& pointer = pointers_[number];
    if (!pointer.isDown || button != pointer.event.button)
        return;
    pointer.isDown = false;
    const PointerEvent event = pointer.event; // handlers may load another scene
    const Ref<SceneObject> pressed = std::exchange(pointer.pressed, {});
    const Ref<SceneObject> dragged = std::exchange(pointer.dragged, {});
    const bool wasDragged = std::exchange(pointer.isDragging, false) && dragged;
    const bool isStillThere =
        std::find(pointer.under.begin(), pointer.under.end(), pressed) != pointer.under.end();

    Raise(pressed, &PointerTarget::released, event);
    if (pressed && isStillThere && !wasDragged)
        Raise(pressed, &PointerTarget::tapped, event);
    if (wasDragged)
        Raise(dragged, &PointerTarget::dragEnded, event);
}

void PointerDispatcher::Leave(int number) {
    Pointer& pointer = pointers_[number];
    for (const Ref<SceneObject>& object : std::exchange(pointer.under, {}))
        Raise(object, &PointerTarget::left, pointer.event);
}

void PointerDispatcher::Scroll(const glm::vec2& notches) {
    Pointer& pointer = pointers_[0];
    FindTargets(pointer);
    PointerEvent event = pointer.event;
    event.movement = notches;
    Raise(Nearest(pointer, {&PointerTarget::scrolled}), &PointerTarget::scrolled, event);
}

void PointerDispatcher::CancelAll() {
    for (auto& [number, pointer] : std::exchange(pointers_, {})) {
        if (pointer.isDown)
            Raise(pointer.pressed, &PointerTarget::released, pointer.event);
        if (pointer.isDragging)
            Raise(pointer.dragged, &PointerTarget::dragEnded, pointer.event);
        for (const Ref<SceneObject>& object : pointer.under)
            Raise(object, &PointerTarget::left, pointer.event);
    }
}
