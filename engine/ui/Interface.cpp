/*
 * Hands input to the elements under the pointer and gets all canvases ready before rendering.
 * Pointer events go on to pointers_ at once, while Return is only noted in HandleInput. When the
 * world lays out, changes of the selection are reported first, then the noted Return presses its
 * element, and the layout comes last, so that it takes in what those handlers changed. GraphicAt
 * and ObjectAt find what is at a point of the screen, with elements before colliders.
 */
#include "engine/ui/Interface.h"

#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/ElementTree.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/interaction/Selection.h"

#include <algorithm>
#include <ranges>

Interface& Interface::Current() { return World::Current().services.Get<Interface>(); }

Interface::Interface() {
    World& world = World::Current();
    Input::Current().happened.Subscribe(
        world.lifetime(), [this](const InputEvent& event) { HandleInput(event); });
    world.layingOut.Subscribe(world.lifetime(), [this] {
        FollowSelection(); // the order of the screens may have changed
        PressSelected();
        LayOutCanvases();
    });
}

void Interface::LayOutCanvases() {
    beforeRendering.Raise();
    // Goes through a copy, so that canvases can come and go during the loop; refs that have become
    // empty are skipped.
    for (const Ref<Canvas>& canvas : std::vector(canvases)) {
        if (!canvas)
            continue;
        // The scale has to be set before the canvas is fitted to the screen.
        if (const Ref<CanvasScaler> scaler = canvas->object().Find<CanvasScaler>();
            scaler && scaler->IsEnabled())
            scaler->Apply();
        canvas->FitToScreen();
        if (canvas->IsRoot())
            LayOut(canvas->object());
    }
}

Ref<Graphic> Interface::GraphicAt(const glm::vec2& screenPoint) {
    std::vector<Ref<Canvas>> frontFirst = canvases;
    // The comparison below dereferences both refs, so empty ones must go first.
    std::erase_if(frontFirst, [](const Ref<Canvas>& canvas) { return !canvas; });
    std::sort(frontFirst.begin(), frontFirst.end(),
        [](const Ref<Canvas>& a, const Ref<Canvas>& b) { return b->IsBehind(*a); });
    const Ref<FocusScope> frontScreen = FocusScope::Front();
    // Turns true after the canvas of the front FocusScope. Canvases in front of it and that one
    // are tried as usual, and after it only those within it, so a screen behind a dialog is not
    // hit. Without a scope it stays false, and frontScreen is not dereferenced.
    bool isBehind = false;
    for (const Ref<Canvas>& canvas : frontFirst) {
        if (!isBehind || canvas->object().IsWithin(frontScreen->object()))
            if (Ref<Graphic> hit = ::GraphicAt(*canvas, screenPoint))
                return hit;
        isBehind |= frontScreen && &canvas->object() == &frontScreen->object();
    }
    return {};
}

Ref<SceneObject> Interface::ObjectAt(const glm::vec2& screenPoint) {
    if (const Ref<Graphic> graphic = GraphicAt(screenPoint))
        return graphic->object();
    const Ref<Camera> camera = Camera::Main();
    if (!camera)
        return {};
    const std::vector<Ref<Collider>> colliders =
        Physics::Current().FindAt(glm::vec2(camera->ToWorld(screenPoint)), camera->layers);
    for (const Ref<Collider>& collider : colliders | std::views::reverse) // the newest is in front
        if (collider->object().FindInParents<PointerTarget>())
            return collider->object();
    return {};
}

void Interface::HandleInput(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    // With no dispatcher at all, input goes through. With two, one of them enabled, it does too;
    // with one that is off, each event cancels the presses under way.
    if (dispatcherCount > 0 && enabledDispatcherCount == 0)
        return pointers_.CancelAll();
    if (event.kind == Kind::PointerDown || event.kind == Kind::TouchBegan)
        isFocusVisible = false;
    switch (event.kind) {
    case Kind::PointerMoved:
        return pointers_.Move(0, event.position);
    case Kind::PointerDown:
        return pointers_.Press(0, event.button, event.position);
    case Kind::PointerUp:
        return pointers_.Release(0, event.button, event.position);
    case Kind::Scrolled:
        return pointers_.Scroll(event.position);

    case Kind::TouchBegan:
        return pointers_.Press(event.finger, PointerButton::Left, event.position);
    case Kind::TouchMoved:
        return pointers_.Move(event.finger, event.position);
    case Kind::TouchEnded:
        pointers_.Release(event.finger, PointerButton::Left, event.position);
        // A lifted finger is no longer over anything, unlike the mouse, which stays where it is
        // after a release.
        return pointers_.Leave(event.finger);
    case Kind::TouchCancelled:
        return pointers_.CancelAll();

    case Kind::KeyDown:
        isFocusVisible = true;
        // Remembers what was selected at the key press; PressSelected does nothing if that has
        // changed by then.
        if (WentDown(Key::Return) || WentDown(Key::JoystickButton0))
            selectedAtReturn_ = SelectedObject();
        return;
    default:
        return;
    }
}

// The member pointer says which of the two events is raised. An empty ref or an object without a
// Selectable is passed over.
static void RaiseOn(const Ref<SceneObject>& object, Event<> Selectable::*event) {
    if (const Ref<Selectable> selectable = object ? object->Find<Selectable>() : Ref<Selectable>())
        ((*selectable).*event).Raise();
}

void Interface::FollowSelection() {
    const Ref<SceneObject> selected = SelectedObject();
    if (selected == knownSelected_)
        return;
    // knownSelected_ has its new value before any handler runs, so the same change is not reported
    // twice.
    RaiseOn(std::exchange(knownSelected_, selected), &Selectable::deselected);
    if (selected == knownSelected_) // unless a handler chose another
        RaiseOn(selected, &Selectable::selected);
}

// Return presses the selected element when the frame's other work is done: a component that has its own
// use for the key, or that has moved the selection meanwhile, comes first.
void Interface::PressSelected() {
    // Both notes are cleared on each call, so a Return that is not used now cannot press something
    // in a later frame. The exchange of isReturnHandled has to stand first in the condition, or ||
    // could skip it.
    const Ref<SceneObject> object = std::exchange(selectedAtReturn_, {});
    if (std::exchange(isReturnHandled, false) || !object || object != SelectedObject())
        return;
    if (const Ref<Selectable> selectable = object->Find<Selectable>(); selectable && selectable->CanBeUsed())
        selectable->PressByKey();
}
