#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"
#include "engine/ui/interaction/PointerDispatcher.h"

#include <vector>

class Canvas;
class FocusScope;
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

    std::vector<Ref<FocusScope>> screens; // see there
    Ref<SceneObject> selectedOnNoScreen;
    bool isFocusVisible = true;
    bool isReturnHandled = false; // in this frame

    // Tells elements that they have become, or are no longer, the selection.
    void FollowSelection();

    // Of all canvases, the front one first, down to the front screen.
    Ref<Graphic> GraphicAt(const glm::vec2& screenPoint);
    // What the pointer meets there: a graphic, else the collider of an object that hears of pointers.
    Ref<SceneObject> ObjectAt(const glm::vec2& screenPoint);

    void LayOutCanvases();

private:
    void HandleInput(const InputEvent& event);
    void PressSelected();

    PointerDispatcher pointers_;
    Ref<SceneObject> knownSelected_;
    Ref<SceneObject> selectedAtReturn_;
};
