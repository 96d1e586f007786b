#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"
#include "engine/ui/interaction/PointerDispatcher.h"

#include <vector>

class Canvas;
class Graphic;
class SceneObject;
struct InputEvent;

// What all screens of a world share: the canvases, the selection, who the pointer is busy with.
class Interface {
public:
    static Interface& Current();

    Interface();

    std::vector<Ref<Canvas>> canvases; // those that are shown
    Event<> beforeRendering;

    int dispatcherCount = 0; // see InputDispatcher
    int enabledDispatcherCount = 0;

    Ref<SceneObject> selected;
    bool isFocusVisible = true;
    bool isReturnHandled = false; // in this frame

    // Of all canvases, the front one first.
    Ref<Graphic> GraphicAt(const glm::vec2& screenPoint);
    // What the pointer meets there: a graphic, else the collider of an object that hears of pointers.
    Ref<SceneObject> ObjectAt(const glm::vec2& screenPoint);

    void LayOutCanvases();

private:
    void HandleInput(const InputEvent& event);
    void PressSelected();

    PointerDispatcher pointers_;
    Ref<SceneObject> selectedAtReturn_;
};
