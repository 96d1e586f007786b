#pragma once

#include "engine/ui/interaction/PointerTarget.h"

#include <map>
#include <vector>

class Graphic;

// Turns what the pointers do into events of the elements under them.
class PointerDispatcher {
public:
    void Move(int pointer, const glm::vec2& position);
    void Press(int pointer, PointerButton button, const glm::vec2& position);
    void Release(int pointer, PointerButton button, const glm::vec2& position);
    void Leave(int pointer); // a finger that is gone
    void Scroll(const glm::vec2& notches);
    void CancelAll(); // nothing is tapped by a pointer that is down now

private:
    using PointerEvents = Event<PointerEvent> PointerTarget::*;

    struct Pointer {
        PointerEvent event;
        std::vector<Ref<SceneObject>> under; // the targets under it, the nearest first
        bool isDown = false;
        Ref<SceneObject> pressed;
        Ref<SceneObject> dragged; // who gets the drag, once there is one
        bool isDragging = false;
    };

    void FindTargets(Pointer& pointer);
    void BeginDrag(Pointer& pointer);
    static void Raise(const Ref<SceneObject>& object, PointerEvents events, const PointerEvent& event);
    static Ref<SceneObject> Nearest(const Pointer& pointer, std::initializer_list<PointerEvents> events);

    std::map<int, Pointer> pointers_;
};
