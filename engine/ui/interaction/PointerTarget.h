#pragma once

#include "engine/async/Event.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

class SceneObject;

struct PointerEvent {
    int pointer = 0; // 0 is the mouse or the first finger
    PointerButton button = PointerButton::Left;
    glm::vec2 position {0}; // in screen pixels, y up
    glm::vec2 pressPosition {0};
    glm::vec2 movement {0};  // since the last event; of a wheel: how far it turned
    Ref<SceneObject> target; // the object that the pointer met
};

// Hears what the pointer does to the graphics on this object and below, and in the world to colliders. Of
// several targets above one another in the tree, the nearest that listens to an event gets it; only entering
// and leaving concern all.
class PointerTarget : public Component {
public:
    Event<PointerEvent> entered;
    Event<PointerEvent> left;
    Event<PointerEvent> pressed;
    Event<PointerEvent> released; // wherever the pointer is by then
    Event<PointerEvent> tapped;   // released where it was pressed, without a drag
    Event<PointerEvent> dragBegan;
    Event<PointerEvent> dragged;
    Event<PointerEvent> dragEnded;
    Event<PointerEvent> scrolled;
};
